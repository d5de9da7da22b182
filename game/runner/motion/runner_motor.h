#pragma once
#include <algorithm>
#include <array>
#include <functional>
#include <limits>
#include <memory>

#include "engine/data/event.h"
#include "engine/physics/character_capsule.h"
#include "framework/values/global_game_values.h"
#include "game/runner/motion/collider_sensor.h"
#include "game/runner/motion/lane_change.h"
#include "game/runner/motion/runner_motor_settings.h"
#include "game/track/runner/runner_motor_interface.h"

namespace Ostrel::Nembra::RunnerMode {

enum class RunnerMotorMode {
  Move,  // runs along the road
  Halt,  // only falls
  Elevator  // climbs straight up
};

// Moves the runner: along the lane, over to the next one, up and down. The runner's states queue jumps, drops
// and lane changes, and the next Move carries them out.
class RunnerMotor final : public IRunnerMotor {
 public:
  // The transform is at the feet, the capsule around the body. All three must outlive the motor.
  RunnerMotor(RunnerMotorSettings& settings, CharacterCapsule& capsule, SceneObject& transform);

  void Move(float deltaTime);  // once a frame
  void SwitchMode(RunnerMotorMode mode);

  // ---- the runner's place on the road ----
  SceneObject& Transform() const override { return *transform_; }
  float TotalXZDistanceMoved() const override { return totalDistance_; }
  Vec3 GetRelativeCenterLaneOffset() const override;
  Vec3 GetOffsetToMiddleOfRoad() const;  // metres
  ITrackLaneFollower* TrackLaneFollower() const { return follower_.get(); }  // null before the run is set up
  void SetTrackLaneFollower(std::shared_ptr<ITrackLaneFollower> follower) override;
  void MoveToStartOfCurrentLane();
  bool HasReachedEndOfLane() const { return hasReachedEndOfLane_; }  // true until the next SetTrackLaneFollower
  float DistanceRanUpdateMultiplier = 1;  // metres counted for each metre run

  // ---- speed ahead, metres a second ----
  float ForwardSpeed() const;
  float GetNaturalRunnerSpeed() const { return acceleratingSpeed_; }  // speed without the effect of powers
  void SetNaturalRunnerSpeed(float targetRunnerSpeed);  // clamped to the acceleration curve
  int AccelerationBracket() const;  // equals the number of brackets at the final speed
  float GetRunnerPercentToMaxSpeedWithBoost() const;  // 0 to 1
  Ref<AccelerationSettingsAsset> AccelerationConfig;  // null: the default of the motor's settings
  bool IsSliding = false;  // a sliding runner does not accelerate

  // ---- up and down ----
  RunnerMode::GroundInfo GroundInfo() const override { return groundInfo_; }
  bool IsGrounded() const override { return capsule_->Grounded(); }
  float MetresLeftToRise() const override;
  bool IsFalling() const { return !IsGrounded() && verticalSpeed_ < 0; }
  bool IsInUnrecoverableFall() const { return isInUnrecoverableFall_; }
  float VerticalSpeed() const { return verticalSpeed_; }  // metres a second, upwards
  void ResetVerticalSpeed() { verticalSpeed_ = 0; }
  float GravityScale() const { return gravityScale_.Value(); }
  float MaxJumpHeight() const { return maxJumpHeight_.Value(); }
  float FastFallSpeed() const { return fastFallSpeed_.Value(); }

  void QueueJump(float jumpHeight);  // metres
  bool HasJumpQueued() const { return jumpQueued_; }
  bool CanQueueAdditionalJump() const;
  void QueueAdditionalJump(float jumpHeight);
  // Number of extra jumps since the runner has left the ground.
  int ConsumedAdditionalJumps() const { return consumedAdditionalJumps_; }
  void ResetAdditionalJumpsCount() { consumedAdditionalJumps_ = 0; }
  void QueueFastFall() { fastFallQueued_ = true; }

  // Height in the world of the last obstacle touched and of what stands on it, in metres.
  float TopOfTouchedStack() const;
  // The next climb ends at TopOfTouchedStack. Its speed is this multiple of ForwardSpeed.
  void SetupElevatorModeInfo(float climbSpeedFactor) { climbSpeedFactor_ = climbSpeedFactor; }
  Event<> ElevatorMoveCompleted;

  // ---- changing lanes ----
  void QueueLaneChange(LaneChangeDirection direction, LayerMask moveMask,
                       std::function<bool(const Hit&)> isValidLaneBlocker);
  // During a lane change only one in the opposite direction is possible, which takes it back.
  bool CanQueueLaneChange(LaneChangeDirection direction) const;
  bool CanQueueLaneChangeToExpandingLane(LaneChangeDirection direction) const;
  bool CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const;
  bool IsLaneChanging() const { return isLaneChanging_; }
  void CompleteLaneChange();
  Event<LaneChangeDirection> LaneChangeStarted;
  Event<LaneChangeDirection> InvalidLaneChangeRejected;  // raised if there is no lane on that side
  Event<const LaneBlockerInfo&> LaneChangeRejected;  // raised if an obstacle blocks the way
  Event<> LaneChangeCompleted;
  bool IsPawnCoveredInIce = false;  // a frozen runner slips on every lane

  // Returns the change of height during a lane change, so that blockers are searched for along the real way. The
  // runner's current state answers with one of the three functions below.
  std::function<Vec3(Vec3 laneChangeDelta, const ForwardBlockerInfo&)> CalculateLaneChangeGravityDeltaFrom =
      [](Vec3, const ForwardBlockerInfo&) { return Vec3(0); };
  Vec3 CalculateGroundedLaneChangeGravityDelta(Vec3 laneChangeDelta, const ForwardBlockerInfo& info) const;
  Vec3 CalculateFallingLaneChangeGravityDelta(Vec3 laneChangeDelta, const ForwardBlockerInfo& info) const;
  Vec3 CalculateJumpingLaneChangeGravityDelta(Vec3 laneChangeDelta) const;
  bool IsOverGroundAtOffset(Vec3 moveDelta, float maxDistance, RunnerMode::GroundInfo& overGroundInfo) const;

  // ---- what the runner touches ----
  std::function<MotorCollisionResponse(const MotorCollisionInfo&)> ColliderEnteredListener =
      [](const MotorCollisionInfo&) { return MotorCollisionResponse(); };
  Event<Collider&> ColliderStayed, ColliderExited;
  const MotorCollisionInfo& LastCollisionInfo() const { return lastCollisionInfo_; }
  RunnerMode::ColliderSensor& ColliderSensor() { return sensor_; }
  float GetScaledMoveSensorHeight() const;
  Vec3 GetScaledMoveSensorCenter() const;  // relative to the transform
  void UpdateMoveSensorPosition();
  void SetCharacterColliderScale(float scaleFactor);  // relative to the current height; the feet stay in place
  const CharacterCapsule& Capsule() const { return *capsule_; }
  const RunnerMotorSettings& Settings() const { return *settings_; }

  // ---- for developers: moves in place of running ----
  void DebugOverrideMove(Vec3 amount);
  void EndDebugOverrideMove() { debugOverridesMove_ = false; }
  static void LogMotorInfo(const std::string& message);  // only builds with VERBOSE_MOTOR_LOGGING write it

 private:
  // A number that powers change, read through the game variable of that name.
  class RunnerAttribute {
   public:
    explicit RunnerAttribute(std::string_view variable, float baseValue = 0,
                             float minValue = std::numeric_limits<float>::lowest());
    RunnerAttribute(std::string_view variable, const ModifiableAttributeConfiguration& start)
        : RunnerAttribute(variable, start.BaseValue, start.MinValue) {}
    float Value() const { return ApplyMods(gameVariable_.GetBaseValue()); }
    float ApplyMods(float baseValue) const { return std::max(gameVariable_.ModifyValue(baseValue), minValue_); }

   private:
    GameVariable<float>& gameVariable_;
    float minValue_;
  };

  void Run(float deltaTime);
  void Climb(float deltaTime);
  void MoveByHand();

  const AccelerationSettings& Curve() const;
  void UpdateAcceleration(float deltaTime);
  Vec3 RoadForward() const;
  Vec3 WayAlongLane(float distance, float deltaTime) const;
  void OrientMotor();
  Vec3 ApplyMovement(Vec3 moveDelta);
  float StepDown(float distance) const;
  bool OverSolidGround() const;
  SensorCollisionResponse PositionSensorOnHit(const SensorCollisionInfo& collisionInfo);

  float GetFallingSpeedMultiplier() const;
  float GetScaledGravity() const;
  void UpdateGroundInfo(Vec3 moveDelta);
  float CalculateVerticalDelta(float deltaTime);
  float Fly(float deltaTime);
  void CheckIfInUnrecoverableFall();

  void ProcessPendingLaneChange(float deltaTime);
  void TryLaneChange(LaneChangeDirection direction, float deltaTime);
  void BeginLaneChange(LaneChangeDirection direction, int laneCount, float deltaTime);
  void EndLaneChange();
  void UndoIncompleteLaneChanges();
  float HeightToSlope(Vec3 move, const ForwardBlockerInfo& forwardBlocker, float probeLength) const;
  LaneBlockerInfo GetLaneBlockerInfoLaneChanging(Vec3 moveDelta);
  float CalculateAirborneHeightChange(Vec3 laneChangeDelta) const;

  Ref<RunnerMotorSettings> settings_;
  Ref<CharacterCapsule> capsule_;
  Ref<SceneObject> transform_;
  RunnerMotorMode mode_ = RunnerMotorMode::Move;
  std::shared_ptr<ITrackLaneFollower> follower_;
  bool hasReachedEndOfLane_ = false;
  float totalDistance_ = 0;

  RunnerAttribute bonusSpeed_, gravityScale_, maxJumpHeight_, additionalJumpsCount_, fastFallSpeed_,
      fallingSpeedOverride_;
  float acceleratingSpeed_ = 0;
  int accelerationTier_ = 0;  // the last AccelerationBracket that was reported

  RunnerMode::GroundInfo groundInfo_;
  float verticalSpeed_ = 0;
  bool jumpQueued_ = false, fastFallQueued_ = false, isInUnrecoverableFall_ = false;
  float queuedJumpHeight_ = 0;
  int consumedAdditionalJumps_ = 0;
  float climbSpeedFactor_ = 1, climbEndHeight_ = 0;

  LaneChange activeLaneChange_;
  LaneChangeRequest laneChangeRequest_;
  bool laneChangeQueued_ = false, isLaneChanging_ = false;
  std::array<Hit, RunnerMode::ColliderSensor::MaxHits> sweepHits_;

  CapsuleColliderSensor sensor_;
  MotorCollisionInfo lastCollisionInfo_;
  MotorCollisionResponse collisionSinceLastMove_;

  Vec3 queuedDebugMove_{0};
  bool debugOverridesMove_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
