/*
 * Flies a point through the scene in fixed time steps and records it after each one. A step
 * applies gravity, moves the point, sets it on the floor, looks for obstacles and then runs the
 * distance actions. Actions and callbacks steer the flight by writing the plotter's Velocity or
 * the point itself, and both carry over into the next step.
 */
#include "tools/coins/coin_plotter.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "game/track/obstacles/obstacle.h"
#include "tools/coins/coin_plotter_actions.h"

namespace tools {

using namespace engine;

static constexpr Vec3 Nudge{0, 0.2f, 0};  // metres; rays begin a little above the point, whose feet touch the floor

// plot_ must stay declared before right_ and up_, which are computed from it. Without the lower
// bounds a step could gain no distance, and the loop in PlotPoints would not end.
CoinPlotter::CoinPlotter(CoinPlot plot)
    : plot_(std::move(plot)), right_(Cross(Up, plot_.WorldForward)), up_(Cross(plot_.WorldForward, right_)) {
  plot_.StartingVelocity.z = std::max(plot_.StartingVelocity.z, 1.f);
  plot_.DeltaTimeStep = std::max(plot_.DeltaTimeStep, 0.0001f);
}

// The result refers to points_, which the next call clears. The start itself is not in it, and the
// last point can lie beyond ForwardTravelDistance.
const std::vector<CoinPlotterPoint>& CoinPlotter::PlotPoints() {
  points_.clear();
  ground_ = Plane::Through(plot_.WorldStart, Normalized(up_));
  Velocity = plot_.StartingVelocity;
  for (const auto& action : plot_.DistanceActions) action->hasSetup_ = false;
  CoinPlotterPoint point{plot_.WorldStart, true, false};
  const float seconds = plot_.DeltaTimeStep;
  for (float distance = 0; distance < plot_.ForwardTravelDistance;) {
    Velocity += plot_.Gravity * seconds;
    point.Position += (plot_.WorldForward * Velocity.z + up_ * Velocity.y + right_ * Velocity.x) * seconds;
    point.IsGrounded = false;
    // The floor comes first, because the obstacle check uses the ground_ and floor_ found here.
    CheckFloor(point);
    CheckCollisions(point);
    for (const auto& action : plot_.DistanceActions) {
      // distance is what the steps before have reached. At 17 metres a second and 1/60 second a
      // step gains 0.283 metres, so a StartDistance of 2 is first exceeded after 8 steps, at 2.27.
      if (action->StartDistance >= distance) continue;
      if (!std::exchange(action->hasSetup_, true)) action->Setup(*this, distance, point);
      action->Action(*this, distance, point);
    }
    Velocity.z = std::max(Velocity.z, 1.f);  // metres a second; at 0 the plot would never end
    distance = Dot(point.Position - plot_.WorldStart, plot_.WorldForward);
    Time += seconds;
    points_.push_back(point);
  }
  return points_;
}

// When the ray meets no floor, the plane of the last one goes on and still carries the point.
void CoinPlotter::CheckFloor(CoinPlotterPoint& point) {
  const Hit hit = RayCast(point.Position + Nudge, -up_, 999, plot_.GroundMask);
  const bool isFloor =
      hit.Collider && (plot_.ValidateFloor ? plot_.ValidateFloor(hit) : Angle(up_, hit.Normal) < plot_.ObstacleAngle);
  if (isFloor) {
    // The plane takes up_ and not the slope's normal, so the correction below lifts the point
    // without pushing it ahead or aside.
    ground_ = Plane::Through(hit.Point, Normalized(up_));
    floor_ = hit.Collider;
  }
  const float height = ground_.DistanceTo(point.Position);
  if (height > 0) return;
  point.IsGrounded = true;
  point.Position -= ground_.Normal * height;
  Velocity.y = std::max(Velocity.y, 0.f);
}

// By default a wall straight ahead counts: away then stands at 90 degrees to the ground's normal,
// above the limit of 60, and points against the way. A surface behind the point does not count.
bool CoinPlotter::IsObstacle(const Collider& collider, Vec3 centre) const {
  if (plot_.ValidateCollision) return plot_.ValidateCollision(collider);
  const Vec3 away = Normalized(centre - collider.ClosestPoint(centre));
  return away != Zero && Angle(away, ground_.Normal) > plot_.ObstacleAngle && Dot(away, plot_.WorldForward) < 0;
}

void CoinPlotter::CheckCollisions(CoinPlotterPoint& point) {
  const Vec3 centre = point.Position + Nudge;
  ColliderRef found[10];
  for (const ColliderRef& collider : OverlapSphere(centre, plot_.CollisionRadius, found, plot_.ObstacleMask)) {
    // The sphere's centre is 0.2 metres up and its default radius 0.4, so it reaches into the
    // floor below.
    if (collider == floor_ || !IsObstacle(*collider, centre)) continue;
    if (plot_.CollisionAction) {
      plot_.CollisionAction(*this, *collider, point);
    } else {
      point.IsAlive = false;
    }
    break;
  }
  if (!plot_.PredictiveAction) return;
  const Hit ahead = RayCast(centre, plot_.WorldForward, std::numeric_limits<float>::infinity(), plot_.PredictiveMask);
  if (ahead.Collider) plot_.PredictiveAction(*this, ahead, point);
}

// ---- the game's own ----

bool CoinPlotterFunctions::FloorValidation(const Hit& hit) { return !CollisionValidation(*hit.Collider); }

bool CoinPlotterFunctions::CollisionValidation(const Collider& collider) {
  using namespace Ostrel::Nembra::RunnerMode;
  if (collider.Owner().FindInParents<Obstacle>()) return true;
  const auto* const part = collider.Owner().FindInParents<Ostrel::Nembra::RunnerMode::Part>();
  return part && dynamic_cast<const ObstaclePartTemplate*>(part->Template.Get());
}

void CoinPlotterFunctions::PredictiveAction(CoinPlotter& plotter, const Hit& hit, CoinPlotterPoint& point) {
  constexpr float JumpsBefore = 6, FacesRunner = -0.9f;  // FacesRunner: cosine between the wall's normal and the way
  // Only a grounded point jumps, or the upward speed would be set anew in each step of the flight.
  // A cosine of -0.9 admits walls turned by up to about 26 degrees.
  if (!point.IsGrounded || hit.Distance >= JumpsBefore) return;
  if (Dot(plotter.Plot().WorldForward, hit.Normal) < FacesRunner) JumpAction::Jump(plotter);
}

}  // namespace tools
