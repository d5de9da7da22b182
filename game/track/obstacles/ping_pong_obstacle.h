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
  Vec3 FarthestMove() const override;

 private:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;

  RunnerMode::StartMoveDirection StartMoveDirection_ = RunnerMode::StartMoveDirection::Right;
  float MoveDurationInSeconds_ = 1.2f;  // seconds from one end to the other
  float WaitDurationInSeconds_ = 0.8f;  // seconds at each end
};

// Belongs on the moving part of the look. It no longer starts to move once the runner is within 1 m, so that it hits
// no runner at the last moment.
class PingPongObstacle final : public Obstacle {
 public:
  static void Describe(TypeBuilder<PingPongObstacle>& type);
  void FinishSetup(const PingPongObstaclePartTemplate& settings);
  void OnUpdate() override;

  Event<> Rings;  // raised half a second before the obstacle moves

 private:
  float DistanceAhead() const;  // metres from the runner; negative behind him, infinite if there is no runner
  float CalculateTriggerDistance(float speed) const;  // metres
  void Rest();
  void Wait(float deltaTime);
  void Move(float deltaTime);
  bool IsAt(Vec3 end) const;

  Ref<SceneObject> Bell_;  // swings when Rings is raised; may be null
  Ref<const PingPongObstaclePartTemplate> settings_;
  // Relative to the parent; comparePosition_ is the end that it moves to.
  Vec3 startPosition_{0}, targetPosition_{0}, comparePosition_{0};
  float waitTimeElapsed_ = 0, moveTimeElapsed_ = 0;  // seconds; moveTimeElapsed_ sums up all moves
  std::optional<float> triggerDistance_;  // metres ahead of the runner at which it starts; empty until the runner moves
  bool isMoving_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
