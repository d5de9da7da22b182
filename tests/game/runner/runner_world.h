#pragma once
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/physics/colliders.h"
#include "engine/routines/waiter.h"
#include "framework/gestures/gesture_recognizer.h"
#include "game/damage/health_publisher.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/runner/motion/runner_motor.h"
#include "game/runner/runner_pawn_actions.h"
#include "game/runner/runner_pawn_interface.h"
#include "runner/straight_road.h"

namespace Ostrel::Nembra::RunnerMode {

// Stand-in until the runner itself stands: the real motor and actions, but hardly any states, no body, and each hit
// costs a heart.
class TestRunner final : public Pawn, public IRunnerPawn, public IReadOnlyHealth {
 public:
  RunnerMotor& Motor() const { return *motor_; }
  Vec3 Position() const { return Owner().Position(); }  // of the feet

  void OnCreate() override;
  void OnUpdate() override;

  int HitPointsRemaining() const override { return hearts_; }
  int MaxHitPoints() const override { return 3; }
  const IReadOnlyHealth& Health() const override { return *this; }
  Vec3 Center() const override { return Position() + motor_->Capsule().Centre(); }
  Vec3 CenterLastUpdate() const override { return centerLastUpdate_; }
  Quat Rotation() const override { return Owner().Rotation(); }
  float ForwardSpeed() const override { return motor_->ForwardSpeed(); }
  float TotalDistanceRan() const override { return motor_->TotalXZDistanceMoved(); }
  struct CountdownStats CountdownStats() const override { return {Time::Delta(), ForwardSpeed() * Time::Delta()}; }
  const IReadOnlyState* CurrentState() const override;
  void TakeDamage(Damage damage) override { hearts_ -= static_cast<int>(damage.ModifiedValue); }
  class ActivePowers* ActivePowers() const override { return nullptr; }
  void ActivatePower(std::shared_ptr<Power>) override {}
  SceneObject& Transform() const override { return Owner(); }
  struct GroundInfo GroundInfo() const override { return motor_->GroundInfo(); }
  Ref<TrackSegment> GetCurrentTrackSegment() const override { return nullptr; }
  RunnerPawnCoinMagnetizer* CoinMagnetizer() const override { return nullptr; }
  void SetTrackLaneFollower(std::shared_ptr<ITrackLaneFollower> follower) override {
    motor_->SetTrackLaneFollower(std::move(follower));
  }
  void OnObstacleCollisionEntered(const ObstacleCollision& collision, const MotorCollisionInfo&) override;
  void OnObstacleCollisionStay(const ObstacleCollision&) override {}
  void CollectPowerPickup(PowerPickup&) override {}
  void ForceJump(float height) override { motor_->QueueJump(height); }
  void Cleanup() override {}

 private:
  void Act(BasePawnActions& actions) override;
  BasePawnActions& ConsolidateActions(const std::vector<BasePawnActions*>& actionsList) override;
  BasePawnActions& GetDefaultActions() override { return defaultActions_; }
  MotorCollisionResponse HandleColliderEntered(const MotorCollisionInfo& info);

  std::unique_ptr<RunnerMotor> motor_;
  RunnerPawnActions defaultActions_, consolidatedActions_;
  Vec3 centerLastUpdate_{0};
  int hearts_ = 3;
  float slideTime_ = 0;  // seconds left
};

struct RunnerWorldOptions {
  bool Ground = true;  // a strip of road, three lanes wide; without it the runner falls
  double FrameRate = 60;  // frames a second
  Vec3 Heading = Forward;
};

// A strip of road, a runner on it, and a player who does what the test says.
//   RunnerWorld world;
//   world.PutBox({0, 1, 20}, {3, 2, 1});
//   world.Do(StandardRunnerAction::Jump);
//   world.Step(Seconds{0.5});
//   EXPECT_GT(world.runner().Position().y, 2);
class RunnerWorld {
 public:
  explicit RunnerWorld(RunnerWorldOptions options = {});
  ~RunnerWorld();

  void Do(StandardRunnerAction action);  // in the next frame, once
  void Play(std::string_view script);  // fingers and keys from now on: "0.1 swipe left", see InputScript
  void Step(Seconds time);
  void Frames(int count);

  // Places are metres on the road: to the right of its middle, up, and along.
  BoxCollider& PutBox(Vec3 centre, Vec3 size, int layer = Layer::Default, bool trigger = false);
  Vec3 RunnerOnRoad() const;

  TestRunner& runner() const { return *runner_; }
  RunnerMotor& motor() const { return runner_->Motor(); }
  const RunnerMotorSettings& settings() const { return motor().Settings(); }
  StraightRoad& road() const { return *road_; }
  RunnerInputActions& inputActions() const { return *inputActions_; }
  GestureRecognizer& gestures() const { return *gestures_; }

  TestGame game;

 private:
  RunnerWorldOptions options_;
  std::shared_ptr<StraightRoad> road_;
  TestRunner* runner_;
  Owned<RunnerInputActions> inputActions_;
  GestureRecognizer* gestures_;
  InputScript script_;
};

}  // namespace Ostrel::Nembra::RunnerMode
