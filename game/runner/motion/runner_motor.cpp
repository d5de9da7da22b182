/*
 * Carries the runner along his lane and moves him up and down by gravity, queued jumps and climbs.
 * While he runs, the lane follower gives the way, the sensor shortens it at obstacles, and the
 * capsule carries out the rest against ground and walls. The follower advances only if the runner
 * kept up with it. Jumps and fast falls wait as flags until CalculateVerticalDelta uses them up,
 * and the ground found by UpdateGroundInfo decides how far he may drop, so it must be looked up
 * before he moves.
 */
#include "game/runner/motion/runner_motor.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "framework/events/game_events_helper.h"
#include "framework/values/math_utility.h"
#include "game/game_events.h"
#include "game/layer_masks.h"
#include "game/runner/motion/kinematics.h"
#include "game/runner/motion/runner_debug_blackboard.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/lanes/track_space.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

Vec3 Level(Vec3 v) { return {v.x, 0, v.z}; }

}  // namespace

// The minimum applies after the powers: with a minimum of 0, a modified value of -2 reads as 0.
RunnerMotor::RunnerAttribute::RunnerAttribute(std::string_view variable, float baseValue, float minValue)
    : gameVariable_(GlobalGameValues::Create<float>(variable, baseValue)), minValue_(minValue) {}

// The sensor's first place and height are computed from settings_ and capsule_, so both must stay
// declared before sensor_ in the class.
RunnerMotor::RunnerMotor(RunnerMotorSettings& settings, CharacterCapsule& capsule, SceneObject& transform)
    : settings_(&settings),
      capsule_(&capsule),
      transform_(&transform),
      bonusSpeed_("RunnerSpeedTempBuffs"),
      gravityScale_("GravityScale", settings.StartingGravityScale()),
      maxJumpHeight_("MaxJumpHeight", settings.StartingMaxJumpHeight()),
      additionalJumpsCount_("ExtraJumpCount", settings.StartingAdditionalJumpsCount()),
      fastFallSpeed_("FastFallSpeed", settings.StartingFastFallSpeed()),
      fallingSpeedOverride_("FallSpeed", settings.StartingFallingSpeedOverride()),
      sensor_(transform.Position() + GetScaledMoveSensorCenter(), capsule.Radius(), GetScaledMoveSensorHeight(),
              settings.MotorMoveMaskValue(), capsule) {
  // The listeners keep this motor's address, so it has to stay where it was built.
  sensor_.ColliderEnteredListener = [this](const SensorCollisionInfo& info) { return PositionSensorOnHit(info); };
  sensor_.ColliderStayed.Add([this](Collider& collider) { ColliderStayed(collider); });
  sensor_.ColliderExited.Add([this](Collider& collider) { ColliderExited(collider); });
}

// ---- modes ----

void RunnerMotor::Move(float deltaTime) {
  switch (mode_) {
    case RunnerMotorMode::Move: return Run(deltaTime);
    case RunnerMotorMode::Halt: ApplyMovement(Up * CalculateVerticalDelta(deltaTime)); return;
    case RunnerMotorMode::Elevator: return Climb(deltaTime);
  }
}

void RunnerMotor::SwitchMode(RunnerMotorMode mode) {
  // The mode changes before the events are raised, so their listeners already see the new one.
  const RunnerMotorMode former = std::exchange(mode_, mode);
  if (former == RunnerMotorMode::Move) EndLaneChange();
  if (former == RunnerMotorMode::Elevator) ElevatorMoveCompleted();
  // Measured once, at the start, because whatever is touched on the way up replaces
  // lastCollisionInfo_.
  if (mode == RunnerMotorMode::Elevator) climbEndHeight_ = TopOfTouchedStack();
}

float RunnerMotor::TopOfTouchedStack() const {
  return MathUtility::GetColliderStackMaxY(lastCollisionInfo_.CollisionCollider().Get(), LayerMasks::Ground);
}

void RunnerMotor::Run(float deltaTime) {
  if (!follower_) return;
  if (debugOverridesMove_) return MoveByHand();
  ProcessPendingLaneChange(deltaTime);
  // A finished change has to end before the way is measured, or WayAlongLane would still add its
  // offset.
  if (isLaneChanging_ && activeLaneChange_.IsComplete()) CompleteLaneChange();
  UpdateAcceleration(deltaTime);

  // At 20 metres a second, a frame of 0.1 seconds asks for 2 metres. With 0.6 metres of lane left,
  // halving gives 1 and then 0.5, which fits. If even a step of 0.05 metres or less does not fit,
  // the lane has ended.
  float distance = ForwardSpeed() * deltaTime;
  constexpr float Shortest = 0.05f;  // metres: in a long frame, too, the runner must reach the wall at the lane's end
  while (!follower_->LeadsOn(distance) && distance > Shortest) distance /= 2;
  const bool laneGoesOn = follower_->LeadsOn(distance);
  const Vec3 way = laneGoesOn ? WayAlongLane(distance, deltaTime) : Vec3(0);
  RunnerDebugBlackboard::LogPositionDeltaChange(way, "the lane leads there");
  if (!laneGoesOn) {
    hasReachedEndOfLane_ = true;
    RunnerDebugBlackboard::LogLogicResult("end of lane");
  }
  OrientMotor();
  // Looks at the ground where the level step will end. CalculateVerticalDelta and StepDown read
  // the result, so this comes before the movement.
  UpdateGroundInfo(way);

  // Cleared so that it tells only of what this movement touches.
  collisionSinceLastMove_ = {};
  const Vec3 gone = ApplyMovement(way + Up * CalculateVerticalDelta(deltaTime));

  // The lane follower waits while an obstacle holds the runner up, or the runner would leap after it later. Low
  // obstacles such as a step do not stop it.
  const float height = lastCollisionInfo_.Hit.Point.y - transform_->Position().y;
  // With a sensor 1.6 metres high, a hit 0.3 metres above the feet lets the follower go on, and
  // one at 0.5 metres holds it.
  const bool blocked = collisionSinceLastMove_.Type == MotorCollisionResponse::ResponseType::Stop &&
                       height >= GetScaledMoveSensorHeight() / 4;
  // More than one step is missing. With a step of 0.3 metres and a way of 0.5, having gone only
  // 0.1 leaves 0.4, so the follower waits.
  const bool fallsBehind = Dot(way - gone, RoadForward()) > distance;
  if (blocked) RunnerDebugBlackboard::LogLogicResult("blocked");
  if (fallsBehind) RunnerDebugBlackboard::LogLogicResult("falls behind");
  if (laneGoesOn && !blocked && !fallsBehind) follower_->TravelForward(distance);
  CheckIfInUnrecoverableFall();
}

void RunnerMotor::Climb(float deltaTime) {
  ApplyMovement(Up * (ForwardSpeed() * climbSpeedFactor_ * deltaTime));
  // The last step may end a little above the top. Leaving the mode raises ElevatorMoveCompleted.
  if (transform_->Position().y >= climbEndHeight_) SwitchMode(RunnerMotorMode::Move);
}

void RunnerMotor::DebugOverrideMove(Vec3 amount) {
  // Calls between two frames add up. The first call after running drops what an earlier override
  // left in the queue.
  queuedDebugMove_ = (debugOverridesMove_ ? queuedDebugMove_ : Vec3(0)) + amount;
  debugOverridesMove_ = true;
}

void RunnerMotor::MoveByHand() {
  // The queue is emptied, so the runner stands still, without gravity, until the next
  // DebugOverrideMove.
  ApplyMovement(std::exchange(queuedDebugMove_, Vec3(0)));
  if (auto* follower = dynamic_cast<TrackLaneFollower2*>(follower_.get())) {
    follower->ChangeToLaneClosestTo(transform_->Position());
  }
}

// ---- the runner's place on the road ----

Vec3 RunnerMotor::GetRelativeCenterLaneOffset() const {
  return follower_ ? follower_->GetNearestCenterLaneWorldPosition(true) - transform_->Position() : Vec3(0);
}

Vec3 RunnerMotor::GetOffsetToMiddleOfRoad() const {
  return follower_ ? follower_->GetMiddleOfRoad() - transform_->Position() : Vec3(0);
}

// With null the runner stops running. Otherwise he is put on the follower's place first, since
// turning him and finding the ground depend on it.
void RunnerMotor::SetTrackLaneFollower(std::shared_ptr<ITrackLaneFollower> follower) {
  EndLaneChange();
  follower_ = std::move(follower);
  hasReachedEndOfLane_ = false;
  if (!follower_) return;
  transform_->SetPosition(follower_->Position());
  OrientMotor();
  capsule_->Move(Vec3(0));  // finds the ground, so that the first frame does not count as a fall
  UpdateGroundInfo(Vec3(0));  // the camera looks at it even while the runner halts
}

void RunnerMotor::MoveToStartOfCurrentLane() {
  follower_->MoveToStart();
  transform_->SetPosition(follower_->Position());
  // In running mode, a frame of no length turns the runner and finds the ground, while queued
  // jumps stay queued. It can also report the end of the lane, so the flag is cleared afterwards.
  Move(0);
  hasReachedEndOfLane_ = false;
}

Vec3 RunnerMotor::RoadForward() const { return Normalized(Level(follower_->Tangent())); }

// The step to the lane's next point, or beside it during a lane change. After a push or a turn the runner comes back to
// his lane no faster than in a lane change.
Vec3 RunnerMotor::WayAlongLane(float distance, float deltaTime) const {
  // Measured from the runner and not from the follower, so that any drift between them is made up.
  const Vec3 way = Level(follower_->GetPositionOffsetFromCurrentPosition(distance) - transform_->Position());
  const Vec3 forward = RoadForward();
  const float ahead = Dot(way, forward);
  Vec3 aside = way - forward * ahead;
  const float seconds = settings_->MinLaneChangeTime();
  // If a lane were 2 metres wide and a change took 0.25 seconds, a frame of 0.02 seconds would
  // allow 0.16 metres. A time of 0 sets no limit.
  const float most = seconds > 0 ? VoxelMetrics::LaneWidth / seconds * deltaTime : std::numeric_limits<float>::max();
  if (isLaneChanging_) {
    // No limit here: the runner must stay exactly at the offset of the change.
    aside += Cross(Up, forward) * activeLaneChange_.Offset();
  } else {
    aside = MoveTowards(Vec3(0), aside, most);
  }
  // He never steps back, and he catches up by at most the same limit: a step of 0.3 metres may
  // grow to 0.46.
  return aside + forward * std::clamp(ahead, 0.f, distance + most);
}

void RunnerMotor::OrientMotor() {
  const Vec3 forward = RoadForward();
  // A lane that leads straight up has no level direction. The runner then faces along its tangent,
  // and TrackForward keeps its last value.
  transform_->SetRotation(LookRotation(forward == Vec3(0) ? follower_->Tangent() : forward));
  if (forward != Vec3(0)) TrackSpace::TrackForward = forward;
}

// Gives the level part of the way that the runner really went.
Vec3 RunnerMotor::ApplyMovement(Vec3 moveDelta) {
  // The transform may have been moved since the last sweep, which has to start at the runner.
  UpdateMoveSensorPosition();
  RunnerDebugBlackboard::LogPositionDeltaChange(moveDelta, "the runner rises or falls");
  const Vec3 motion = sensor_.Move(moveDelta);
  RunnerDebugBlackboard::LogPositionDeltaChange(motion, "obstacles are in the way");
  const Vec3 before = transform_->Position();  // a touched object may have moved the runner
  if (IsGrounded() && motion.y <= 0) {
    capsule_->Move(Level(motion));
    // The drop comes after the level step, so it is made at the new place. The longer one counts:
    // with gravity at -0.01 and the ground 0.2 metres below, he goes down 0.2.
    capsule_->Move(Up * std::min(motion.y, -StepDown(Length(Level(motion)))));
  } else {
    capsule_->Move(motion);
  }
  const Vec3 moved = transform_->Position() - before;
  RunnerDebugBlackboard::LogPositionDeltaChange(moved, "the ground or a wall is there");
  const Vec3 gone = Level(moved);
  // Steps aside do not count, but steps back count like steps ahead.
  if (follower_) totalDistance_ += std::abs(Dot(gone, RoadForward())) * DistanceRanUpdateMultiplier;
  return gone;
}

// Metres down to the ground for a runner who runs over a small step or the edge of a slope: his feet stay on it.
float RunnerMotor::StepDown(float distance) const {
  constexpr float HighestStep = 0.45f;  // metres
  if (!OverSolidGround()) return 0;
  const Vec3 normal = groundInfo_.GroundSurfaceNormal;
  // Metres the ground falls for each metre ahead, 0 uphill. A normal with 0.8 upwards and 0.6
  // ahead gives 0.75, so a step of 0.4 metres allows 0.3 more than HighestStep.
  const float slope = normal.y > 0 ? std::max(Dot(normal, transform_->Forward()) / normal.y, 0.f) : 0;
  const float down = transform_->Position().y - groundInfo_.HitLocation.y;
  // A deeper drop gives 0, and the runner leaves the edge in a fall.
  return down > 0 && down <= HighestStep + slope * distance ? down : 0;
}

bool RunnerMotor::OverSolidGround() const {
  return groundInfo_.GroundCollider && !groundInfo_.GroundCollider->IsTrigger();
}

SensorCollisionResponse RunnerMotor::PositionSensorOnHit(const SensorCollisionInfo& collisionInfo) {
  using enum MotorCollisionResponse::ResponseType;
  // Stored before the listener is asked, so that it can already read LastCollisionInfo and
  // TopOfTouchedStack. If one movement touches several colliders, the last answer remains.
  lastCollisionInfo_ = {collisionInfo.Hit, collisionInfo.MoveDelta};
  collisionSinceLastMove_ = ColliderEnteredListener(lastCollisionInfo_);
  const auto type = collisionSinceLastMove_.Type;
  switch (type) {
    case Stop: return {collisionInfo.SensorPositionRestingOnCollider, type};
    case Ignore: return {collisionInfo.DesiredEndPosition, type};
  }
  throw NotImplemented(
      Format("No case exists in RunnerMotor for entry {0}. Make sure a case is provided for each ResponseType entry",
             static_cast<int>(type)));
}

// ---- the sensor: as high as the runner's head, but a little above the ground ----

float RunnerMotor::GetScaledMoveSensorHeight() const { return capsule_->Height() * settings_->MoveSensorScale(); }

Vec3 RunnerMotor::GetScaledMoveSensorCenter() const {
  const float height = GetScaledMoveSensorHeight();
  // Keeps the tops level: in a capsule of 2 metres, a sensor of 1.6 is raised by 0.2 and leaves
  // 0.4 free below. With a height of 0 only a ball remains, which is raised to the head.
  const float raised = height > 0 ? (capsule_->Height() - height) / 2 : capsule_->Height() / 2 - capsule_->Radius();
  return capsule_->Centre() + Up * raised;
}

void RunnerMotor::UpdateMoveSensorPosition() {
  sensor_.SetPosition(transform_->Position() + GetScaledMoveSensorCenter());
}

void RunnerMotor::SetCharacterColliderScale(float scaleFactor) {
  // Centre and height shrink together, or the feet would leave the ground: 2 metres around a
  // centre at 1 become 1 metre around 0.5. A factor of 0.5 is undone by 2.
  capsule_->SetCentre(capsule_->Centre() * scaleFactor);
  capsule_->SetHeight(capsule_->Height() * scaleFactor);
  sensor_.CapsuleHeight = GetScaledMoveSensorHeight();
  UpdateMoveSensorPosition();
}

// ---- speed ahead ----

const AccelerationSettings& RunnerMotor::Curve() const {
  return (AccelerationConfig ? AccelerationConfig : settings_->DefaultAccelerationSettings)->Settings();
}

float RunnerMotor::ForwardSpeed() const {
  // The bonus changes only the result and not the natural speed. The maximum is applied last, so
  // it wins over a higher minimum.
  const float speed = std::max(bonusSpeed_.Value() + acceleratingSpeed_, settings_->MinSpeedWithModifiers());
  return std::min(speed, settings_->MaxSpeedWithModifiers());
}

void RunnerMotor::SetNaturalRunnerSpeed(float targetRunnerSpeed) {
  acceleratingSpeed_ = std::min(std::max(targetRunnerSpeed, Curve().StartingSpeed), Curve().FinalSpeed);
}

int RunnerMotor::AccelerationBracket() const {
  const int index = Curve().GetBracketIndex(acceleratingSpeed_);
  // A negative index means that no bracket holds the speed, which then counts as past the last
  // one.
  return index < 0 ? Curve().MaxBracket() : index;
}

float RunnerMotor::GetRunnerPercentToMaxSpeedWithBoost() const {
  return std::clamp(ForwardSpeed() / settings_->MaxSpeedWithModifiers(), 0.f, 1.f);
}

void RunnerMotor::UpdateAcceleration(float deltaTime) {
  // In the air and in a slide the speed stays as it is, and a new bracket is reported only
  // afterwards.
  if (!IsGrounded() || IsSliding) return;
  const int bracket = AccelerationBracket();
  if (bracket != accelerationTier_) {
    // Going from bracket 2 to 4 reports a change of 2, and falling back to 1 a change of -3.
    const int change = bracket - std::exchange(accelerationTier_, bracket);
    GameEventsHelper::Report(GenericGameEventData(Vantor::GameEvents::RunSpeedTierChanged, static_cast<float>(change),
                                                  static_cast<float>(bracket)));
  }
  SetNaturalRunnerSpeed(acceleratingSpeed_ +
                        Curve().GetAccelerationForceMetersPerSecondSquared(acceleratingSpeed_) * deltaTime);
}

// ---- up and down ----

void RunnerMotor::QueueJump(float jumpHeight) {
  // A second jump queued before the next Move replaces the first one's height.
  jumpQueued_ = true;
  queuedJumpHeight_ = jumpHeight;
}

bool RunnerMotor::CanQueueAdditionalJump() const {
  // Only whole jumps count: a value of 1.9 allows one.
  return static_cast<float>(consumedAdditionalJumps_) < std::floor(additionalJumpsCount_.Value());
}

void RunnerMotor::QueueAdditionalJump(float jumpHeight) {
  QueueJump(jumpHeight);
  // Counted when queued, so that CanQueueAdditionalJump knows of it before the next Move.
  ++consumedAdditionalJumps_;
}

float RunnerMotor::GetFallingSpeedMultiplier() const {
  const float multiplier = fallingSpeedOverride_.Value();
  // 0 and the configured minimum both mean that nothing overrides the falling speed.
  return multiplier == 0 || multiplier == settings_->StartingFallingSpeedOverride().MinValue ? 1 : multiplier;
}

float RunnerMotor::MetresLeftToRise() const {
  const float gravity = -GetScaledGravity();
  // Speed squared over twice the gravity: 10 metres a second against 20 leaves 2.5 metres.
  return verticalSpeed_ > 0 && gravity > 0 ? verticalSpeed_ * verticalSpeed_ / (2 * gravity) : 0;
}

// Negative, as it points down; MetresLeftToRise turns the sign round.
float RunnerMotor::GetScaledGravity() const { return GetFallingSpeedMultiplier() * GravityScale() * Gravity.y; }

void RunnerMotor::UpdateGroundInfo(Vec3 moveDelta) {
  // The ray starts inside the body, so that ground slightly above the feet is found too.
  const Vec3 from = transform_->Position() + capsule_->Centre() + moveDelta;
  const Hit hit = RayCast(from, -Up, std::numeric_limits<float>::infinity(), settings_->GroundHitMaskValue());
  groundInfo_ = {static_cast<bool>(hit.Collider), hit.Point, hit.Normal, hit.Collider};
}

float RunnerMotor::CalculateVerticalDelta(float deltaTime) {
  if (deltaTime <= 0) return 0;  // queued moves wait until the end of a pause
  // A jump comes before a fast fall. If both are queued, the fast fall waits for the next frame.
  if (jumpQueued_) {
    jumpQueued_ = false;
    RunnerDebugBlackboard::LogLogicResult("jump");
    // Replaces the former speed, so a jump out of a fall rises as high as one from the ground.
    verticalSpeed_ = Kinematics::CalculateJumpVerticalVelocity(GetScaledGravity(), queuedJumpHeight_);
    return Fly(deltaTime);
  }
  if (fastFallQueued_) {
    fastFallQueued_ = false;
    RunnerDebugBlackboard::LogLogicResult("fast fall");
    verticalSpeed_ = -FastFallSpeed() * GetFallingSpeedMultiplier();
    return Fly(deltaTime);
  }
  RunnerDebugBlackboard::LogLogicResult(IsGrounded() ? "grounded" : "in the air");
  if (!IsGrounded()) return Fly(deltaTime);

  // Standing on something the ray does not find as solid, the runner gets one frame's pull. It is
  // set anew each time and does not add up.
  verticalSpeed_ = OverSolidGround() ? 0 : GetScaledGravity() * deltaTime;
  return verticalSpeed_ * deltaTime;
}

// The mean speed makes the same curve at every frame rate.
float RunnerMotor::Fly(float deltaTime) {
  const float before = verticalSpeed_;
  verticalSpeed_ += GetScaledGravity() * deltaTime;
  // Falling is limited to twice the fast fall speed, but a frame that begins with a rise is not.
  if (before <= 0) verticalSpeed_ = std::max(verticalSpeed_, -2 * FastFallSpeed() * GetFallingSpeedMultiplier());
  // With a gravity of -20, a speed of 10 drops to 9.6 in 0.02 seconds, and the mean of 9.8 gives
  // 0.196 metres.
  const float height = (before + verticalSpeed_) / 2 * deltaTime;

  // A fall ends on the ground: further down the sensor would run into it and lose the way ahead.
  const float toGround = groundInfo_.HitLocation.y - transform_->Position().y;
  // With the ground 0.1 metres below, a fall of 0.3 is cut to 0.1. Ground above the feet sets no
  // limit, or it would lift him.
  return OverSolidGround() && toGround <= 0 ? std::max(height, toGround) : height;
}

void RunnerMotor::CheckIfInUnrecoverableFall() {
  // Decided anew in each running frame, so a runner who lands or rises again is no longer lost.
  isInUnrecoverableFall_ = false;
  if (!IsFalling()) return;
  const Vec3 position = transform_->Position();
  const ITrackLane* lane = follower_->Lane();
  const Vec3 road = lane ? lane->FindPositionNearest(position) : follower_->Position();
  // With the road at 4, the runner at -7 and a distance of 10, the gap of 11 is too deep.
  isInUnrecoverableFall_ = road.y - position.y > settings_->RecoverableFallDistance();
}

void RunnerMotor::LogMotorInfo([[maybe_unused]] const std::string& message) {
#ifdef VERBOSE_MOTOR_LOGGING
  engine::Log(message);
#endif
}

}  // namespace Ostrel::Nembra::RunnerMode
