/*
 * Moves an obstacle to and fro between its place and a point one voxel away, with a rest at both
 * ends. FinishSetup records the ends and clears the state of an earlier use. OnUpdate fixes a
 * trigger distance once the runner moves and, when he is nearer than that, runs Wait or Move. Wait
 * chooses the next end, and Move goes back to resting on arrival.
 */
#include "game/track/obstacles/ping_pong_obstacle.h"

#include <cmath>
#include <limits>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/tweens/tween.h"
#include "framework/random/system_random.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/runner/find_runner.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<StartMoveDirection> NamesOf(StartMoveDirection) {
  using enum StartMoveDirection;
  static constexpr std::pair<std::string_view, StartMoveDirection> names[] = {
      {"Right", Right}, {"Left", Left}, {"Up", Up}, {"Down", Down}};
  return names;
}

void PingPongObstaclePartTemplate::Describe(TypeBuilder<PingPongObstaclePartTemplate>& type) {
  type.Base<ObstaclePartTemplate>()
      .Field("StartMoveDirection", &PingPongObstaclePartTemplate::StartMoveDirection_)
      .Field("MoveDurationInSeconds", &PingPongObstaclePartTemplate::MoveDurationInSeconds_)
      .Field("WaitDurationInSeconds", &PingPongObstaclePartTemplate::WaitDurationInSeconds_);
}

void PingPongObstaclePartTemplate::SetUpObstacleData(SceneObject& look, const PartInstance& part) const {
  // The base goes first, so that the obstacle has its traits and damage sender. A look without a
  // PingPongObstacle still hurts but stays where it is.
  ObstaclePartTemplate::SetUpObstacleData(look, part);
  if (auto* const moving = look.FindInChildren<PingPongObstacle>()) moving->FinishSetup(*this);
}

void PingPongObstacle::Describe(TypeBuilder<PingPongObstacle>& type) {
  type.Field("Bell", &PingPongObstacle::Bell_).Field("Rings", &PingPongObstacle::Rings);
}

static Vec3 WayTo(StartMoveDirection direction) {
  constexpr Vec3 Cell = VoxelMetrics::SurfaceVoxelSizeInMeters;
  switch (direction) {
    case StartMoveDirection::Right: return Right * Cell.x;
    case StartMoveDirection::Left: return -Right * Cell.x;
    case StartMoveDirection::Up: return Up * Cell.y;
    case StartMoveDirection::Down: return -Up * Cell.y;
  }
  return Zero;
}

Vec3 PingPongObstaclePartTemplate::FarthestMove() const { return WayTo(StartMoveDirection_); }

void PingPongObstacle::FinishSetup(const PingPongObstaclePartTemplate& settings) {
  settings_ = &settings;
  // The present position becomes the start, so the obstacle must stand at its own place when this
  // is called.
  startPosition_ = Owner().LocalPosition();
  const Vec3 way = WayTo(settings.StartMoveDirection());
  const SceneObject* const parent = Owner().Parent();
  // Left and right turn with the obstacle, up and down stay vertical.
  const Quat turn = way.y == 0 ? Owner().LocalRotation() : parent ? glm::inverse(parent->Rotation()) : NoRotation;
  // The ends are in the parent's space. For a vertical way, the inverse of the parent's rotation
  // cancels the parent's own turn.
  targetPosition_ = startPosition_ + turn * way;
  moveTimeElapsed_ = 0;
  triggerDistance_.reset();
  Rest();
}

void PingPongObstacle::Rest() {
  Log("PPO: enter idle");
  waitTimeElapsed_ = 0;
  isMoving_ = false;
}

// The distance at which the obstacle starts to move: the runner then reaches it after whole cycles and up to half a
// pause, so while it rests where it began.
float PingPongObstacle::CalculateTriggerDistance(float speed) const {
  // There and back takes two pauses and two moves: with the default durations, 2 * (0.8 + 1.2) = 4
  // s.
  const float cycle = 2 * (settings_->WaitDurationInSeconds() + settings_->MoveDurationInSeconds());
  // At 10 m/s a cycle of 4 s covers 40 m, so an obstacle 100 m ahead gets 2 whole cycles. With a
  // rest of 0 to 0.4 s it starts at 80 to 84 m.
  const float cycles = cycle > 0 ? std::floor(DistanceAhead() / (speed * cycle)) : 0;
  const float rest = SystemRandomRandomNumberGenerator().ValueFrom0To(settings_->WaitDurationInSeconds() / 2);
  return speed * (rest + cycle * cycles);
}

float PingPongObstacle::DistanceAhead() const {
  const IRunnerPawn* const runner = FindRunner();
  if (!runner) return std::numeric_limits<float>::infinity();
  // The projection on the forward axis ignores sideways distance, so a move to the next lane does
  // not change the result.
  return Dot(Owner().Forward(), Owner().Position() - runner->Center());
}

void PingPongObstacle::OnUpdate() {
  const IRunnerPawn* const runner = FindRunner();
  if (!settings_ || !runner) return;
  // The first stretches are built before the runner moves, and the distance depends on his speed.
  if (!triggerDistance_ && runner->ForwardSpeed() > 0) {
    triggerDistance_ = CalculateTriggerDistance(runner->ForwardSpeed());
  }
  // Until the trigger distance is known, 0 stands in for it and an obstacle ahead of the runner
  // keeps still.
  if (DistanceAhead() >= triggerDistance_.value_or(0)) return;
  isMoving_ ? Move(Time::Delta()) : Wait(Time::Delta());
}

void PingPongObstacle::Wait(float deltaTime) {
  constexpr float FreezeDistance = 1, RingingTime = 0.5f;  // metres, seconds
  // Also true once the runner has passed, so a resting obstacle stays at rest. A move already
  // begun is finished.
  if (DistanceAhead() < FreezeDistance) return;
  const float left = settings_->WaitDurationInSeconds() - waitTimeElapsed_;
  waitTimeElapsed_ += deltaTime;
  // True in the one frame that crosses the mark, for instance with 0.55 s left and a frame of 0.1
  // s. A pause of 0.5 s or less does not ring.
  if (left > RingingTime && left - deltaTime <= RingingTime) {
    if (Bell_) ShakeRotation(*Bell_, {0, 0, 35}, RingingTime, 6);
    Rings();
  }
  if (left > deltaTime) return;
  isMoving_ = true;
  comparePosition_ = IsAt(targetPosition_) ? startPosition_ : targetPosition_;
}

void PingPongObstacle::Move(float deltaTime) {
  moveTimeElapsed_ += deltaTime;
  // A move shorter than the frame is stretched to one frame, so that no end is skipped.
  const float passes = moveTimeElapsed_ / std::max(settings_->MoveDurationInSeconds(), deltaTime);
  // With moves of 1.2 s, 0.6 s gives a share of 0.5, 1.2 s gives 1 and 1.8 s gives 0.5 on the way
  // back.
  const float share = 1 - std::abs(std::fmod(passes, 2.0f) - 1);  // 0, 1, and back to 0
  Owner().SetLocalPosition(startPosition_ + (targetPosition_ - startPosition_) * share);
  // The obstacle may stop slightly before or after the exact end. As moveTimeElapsed_ is kept, the
  // next move continues from there without a jump.
  if (IsAt(comparePosition_)) Rest();
}

bool PingPongObstacle::IsAt(Vec3 end) const {
  constexpr float Near = 0.1f;  // metres
  return Distance(Owner().LocalPosition(), end) <= Near;
}

}  // namespace Ostrel::Nembra::RunnerMode
