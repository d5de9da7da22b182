#pragma once
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

enum class StartMoveDirection { Right, Left, Up, Down };
EnumNames<StartMoveDirection> NamesOf(StartMoveDirection);

// An obstacle that moves to the lane beside it and back, or up and down.
class PingPongObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<PingPongObstaclePartTemplate>& type);

  RunnerMode::StartMoveDirection StartMoveDirection() const { return StartMoveDirection_; }
  float MoveDurationInSeconds() const { return MoveDurationInSeconds_; }
  float WaitDurationInSeconds() const { return WaitDurationInSeconds_; }

 private:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;

  RunnerMode::StartMoveDirection StartMoveDirection_ = RunnerMode::StartMoveDirection::Right;
  float MoveDurationInSeconds_ = 1.2f;  // from one end to the other
  float WaitDurationInSeconds_ = 0.8f;  // at each end
};

// Its look has it on the part that moves. It stands still once the runner is right before it: nobody is hit by what
// starts at the last moment.
class PingPongObstacle final : public Obstacle {
 public:
  static void Describe(TypeBuilder<PingPongObstacle>& type);
  void FinishSetup(const PingPongObstaclePartTemplate& settings);
  void OnUpdate() override;

  Event<> Rings;  // it moves soon

 private:
  float DistanceAhead() const;  // metres from the runner; below 0 behind, endless without one
  float CalculateTriggerDistance(float speed) const;  // metres
  void Wait(float deltaTime);
  void Move(float deltaTime);
  bool IsAt(Vec3 end) const;

  Ref<SceneObject> Bell_;  // swings before it moves; may be null
  Ref<const PingPongObstaclePartTemplate> settings_;
  Vec3 startPosition_{0}, targetPosition_{0}, comparePosition_{0};  // in its parent; the last is where it goes
  float waitTimeElapsed_ = 0, moveTimeElapsed_ = 0;  // seconds; the latter of all moves together
  std::optional<float> triggerDistance_;  // metres ahead of the runner at which it begins
  bool isMoving_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
