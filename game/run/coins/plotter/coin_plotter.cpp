/*
 * Simulates a runner in fixed time steps and keeps the position of each step as a point for a
 * coin. A step applies gravity, moves the point, puts it on the ground, tests it for obstacles and
 * then lets the distance actions change it or the velocity. The result is the start of the next
 * step, so changes carry on along the path. PlotPoints and PlotPointsAsync run the same steps, the
 * latter spread over frames, and both begin with Reset.
 */
#include "game/run/coins/plotter/coin_plotter.h"

#include <array>
#include <cmath>
#include <limits>

#include "engine/physics/collider.h"
#include "engine/routines/waiter.h"

namespace Ostrel::Nembra::RunnerMode {

constexpr float Nudge = 0.2f;  // metres above a point from which its surroundings are examined

// The axes read Settings because the parameter has been moved from by then, and rely on Settings
// being declared before them.
CoinPlotter::CoinPlotter(CoinPlotterSettings settings)
    : Settings(std::move(settings)),
      WorldForward(Settings.WorldForward),
      WorldRight(Cross(Up, WorldForward)),
      WorldUp(Cross(WorldForward, WorldRight)) {}

const std::vector<CoinPlotterPoint>& CoinPlotter::PlotPoints() {
  Reset();
  while (PlotNextPoint()) {
  }
  return points_;
}

Routine CoinPlotter::PlotPointsAsync(std::shared_ptr<CoinPlotter> plotter) {
  plotter->Reset();
  while (plotter->PlotNextPoint()) co_await NextFrame();
}

void CoinPlotter::Reset() {
  previous_ = {.Position = Settings.WorldStart, .IsAlive = true, .IsGrounded = false};
  ground_ = Plane::Through(Settings.WorldStart, Normalized(WorldUp));
  velocity_ = Settings.StartingVelocity;
  SetForwardVelocity(velocity_.z);
  points_.clear();
  for (const auto& action : Settings.DistanceActions) action->ResetAction();
}

bool CoinPlotter::PlotNextPoint() {
  // This is the distance of the previous point, so the last point lies at or beyond the end, and a
  // ForwardTravelDistance of 0 gives no points.
  const float distance = std::abs(Dot(previous_.Position - Settings.WorldStart, WorldForward));
  if (distance >= Settings.ForwardTravelDistance) return false;
  velocity_ += Settings.Gravity * DeltaTimeStep();
  SetForwardVelocity(velocity_.z);  // a point that stands still would never reach the end
  const Vec3 velocity = WorldRight * velocity_.x + WorldUp * velocity_.y + WorldForward * velocity_.z;
  CoinPlotterPoint point{previous_.Position + velocity * DeltaTimeStep(), previous_.IsAlive, false};
  CheckFloor(point);
  CheckCollisions(point);
  for (const auto& action : Settings.DistanceActions) {
    // An action joins in once the previous point lies beyond its start, and is then called in each
    // later step, so it must itself know when it is done.
    if (action->StartDistance() >= distance) continue;
    action->SetupAction(*this, distance, point);
    action->PlotterAction()(*this, distance, point);
  }
  Time += DeltaTimeStep();
  previous_ = points_.emplace_back(point);
  return true;
}

// Without ground below, the point can still land on the plane of the last ground.
void CoinPlotter::CheckFloor(CoinPlotterPoint& point) {
  constexpr float Depth = 999;  // metres
  // The ray starts above the point so that it still meets a floor into which the step has sunk,
  // such as by 0.1 m.
  const Hit below = RayCast(point.Position + WorldUp * Nudge, -WorldUp, Depth, Settings.GroundMask);
  const auto isFloor = [&] {
    return Settings.ValidateFloor ? Settings.ValidateFloor(below)
                                  : Angle(WorldUp, below.Normal) < Settings.ObstacleAngle;
  };
  if (below.Collider && isFloor()) {
    ground_ = Plane::Through(below.Point, Normalized(WorldUp));
    lastFloor_ = below.Collider;
  }
  const float height = ground_.DistanceTo(point.Position);
  if (height > 0) return;
  point.IsGrounded = true;
  point.Position -= ground_.Normal * height;
  // Drops the speed of the fall, which gravity would otherwise build up on the ground, but keeps
  // an upward speed so that a jump can leave it.
  velocity_.y = std::max(velocity_.y, 0.f);
}

void CoinPlotter::CheckCollisions(CoinPlotterPoint& point) {
  const Vec3 centre = point.Position + WorldUp * Nudge;
  std::array<ColliderRef, 10> buffer;
  for (const ColliderRef& touched : OverlapSphere(centre, Settings.CollisionRadius, buffer, Settings.ObstacleMask)) {
    // With the default radius of 0.4 m the sphere reaches 0.2 m below the point and so touches the
    // floor itself, which must not count.
    if (touched == lastFloor_ || !IsObstacle(*touched, centre)) continue;
    if (Settings.CollisionAction) {
      Settings.CollisionAction(*this, *touched, point);
    } else {
      point.IsAlive = false;
    }
    break;
  }
  if (!Settings.PredictiveAction) return;
  const Hit ahead = RayCast(centre, WorldForward, std::numeric_limits<float>::infinity(), Settings.PredictiveMask);
  if (ahead.Collider) Settings.PredictiveAction(*this, ahead, point);
}

bool CoinPlotter::IsObstacle(const Collider& touched, Vec3 centre) const {
  if (Settings.ValidateCollision) return Settings.ValidateCollision(touched);
  const Vec3 away = Normalized(centre - touched.ClosestPoint(centre));
  // A wall square to the way gives a vector straight back, at 90 degrees to the ground's normal,
  // and is an obstacle; a surface right below gives 0 degrees and is not.
  return Dot(away, WorldForward) < 0 && Angle(away, ground_.Normal) > Settings.ObstacleAngle;
}

}  // namespace Ostrel::Nembra::RunnerMode
