/*
 * Steers a coin plot from a given distance on by jumping, changing lane, following speed curves or
 * switching coins on and off. Setup notes the state at the start, once for each plot, and Action
 * works from it in the steps that follow. Jumps and curves write the plotter's Velocity, while the
 * other two write the point.
 */
#include "tools/coins/coin_plotter_actions.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "game/track/building/voxel_metrics.h"

namespace tools {

using namespace engine;

// The speed that just reaches the height is sqrt(2gh): a gravity of 40 and a height of 2.68 give
// about 14.6 metres a second.
void JumpAction::Jump(CoinPlotter& plotter, float height) {
  plotter.Velocity.y = std::sqrt(2 * std::abs(plotter.Plot().Gravity.y) * height);
}

void LaneChangeAction::Setup(CoinPlotter& plotter, float, const CoinPlotterPoint& point) {
  // Cleared before the settings are tested, so that a lane from an earlier plot is not followed
  // without them.
  lane_.reset();
  if (!MotorSettings) {
    return LogError("Missing RunnerMotorSettings asset. Please assign a valid asset to perform a lane change");
  }
  constexpr float Width = Ostrel::Nembra::RunnerMode::VoxelMetrics::LaneWidth, LeastSeconds = 0.2f;
  const Vec3 way = plotter.WorldRight() * (LaneChangeRight ? Width : -Width);
  step_ = way * plotter.Plot().DeltaTimeStep / std::max(MotorSettings->MinLaneChangeTime(), LeastSeconds);
  // The normal points back to the old lane, so the distance falls to 0 on arrival and is negative
  // beyond it.
  lane_ = Plane::Through(point.Position + way, Normalized(-way));
}

void LaneChangeAction::Action(CoinPlotter&, float, CoinPlotterPoint& point) {
  if (!lane_) return;
  point.Position += step_;
  const float left = lane_->DistanceTo(point.Position);
  if (left > 0) return;
  point.Position -= lane_->Normal * left;
  lane_.reset();
}

// While one curve still lasts, curves that have ended give 0.
void VelocityCurveAction::Action(CoinPlotter& plotter, float, CoinPlotterPoint&) {
  const float time = plotter.Time - startTime_;
  const auto lasts = [&](const std::optional<Curve>& curve) { return curve && time < curve->End(); };
  if (!lasts(XCurve) && !lasts(YCurve) && !lasts(ZCurve)) return;
  const auto follow = [&](const std::optional<Curve>& curve, float& speed) {
    if (curve) speed = lasts(curve) ? curve->At(time) : 0;
  };
  follow(XCurve, plotter.Velocity.x);
  follow(YCurve, plotter.Velocity.y);
  follow(ZCurve, plotter.Velocity.z);
}

void VitalityAction::Setup(CoinPlotter&, float distance, const CoinPlotterPoint& point) {
  hasEnded_ = false;
  triggeredDistance_ = distance;
  originalVitality_ = point.IsAlive;
}

void VitalityAction::Action(CoinPlotter&, float distance, CoinPlotterPoint& point) {
  if (hasEnded_) return;
  const bool lasts = distance - triggeredDistance_ < ActionDistance;
  point.IsAlive = lasts || IsPersistent ? IsAlive : originalVitality_;
  // The step that finds the end still writes IsAlive once; after that the point is left to other
  // actions.
  hasEnded_ = !lasts;
}

}  // namespace tools
