/*
 * Implements the changes that authors can make to a plotted path: a jump, a lane change, velocity
 * curves and switching coins on or off. The plotter resets an action before a plot and then calls
 * it in each step beyond its start distance, where the first call also runs Setup. Jumps and
 * curves set the plotter's velocity, which moves the point from the next step on, while lane
 * changes and vitality edit the current point, from which the next one starts.
 */
#include "game/run/coins/plotter/coin_plotter_actions.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/runner/motion/kinematics.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

void CoinPlotterDistanceAction::Describe(TypeBuilder<CoinPlotterDistanceAction>& type) {
  type.Field("StartDistance", &CoinPlotterDistanceAction::StartDistance_);
}

void CoinPlotterDistanceAction::SetupAction(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) {
  // The exchange returns the former value, so Setup runs once and not again until ResetAction
  // clears the flag.
  if (!std::exchange(HasSetup_, true)) Setup(plotter, distance, start);
}

// ---- jump ----

void JumpAction::Describe(TypeBuilder<JumpAction>& type) {
  type.Base<CoinPlotterDistanceAction>().Field("PawnMaxJumpHeight", &JumpAction::PawnMaxJumpHeight_);
}

void JumpAction::Action(CoinPlotter& plotter, float, CoinPlotterPoint&) {
  // Setting the velocity in each step would make the path climb without end; after one step
  // gravity has to take over. The flag starts as false, so a new action can jump without Setup.
  if (std::exchange(JumpConsumed_, true)) return;
  plotter.SetVerticalVelocity(
      Kinematics::CalculateJumpVerticalVelocity(plotter.Settings.Gravity.y, PawnMaxJumpHeight_));
}

// ---- lane change ----

void LaneChangeAction::Describe(TypeBuilder<LaneChangeAction>& type) {
  type.Base<CoinPlotterDistanceAction>()
      .Field("MotorSettings", &LaneChangeAction::MotorSettings_)
      .Field("LaneChangeRight", &LaneChangeAction::LaneChangeRight_);
}

void LaneChangeAction::Setup(CoinPlotter& plotter, float, CoinPlotterPoint& start) {
  constexpr float ShortestTime = 0.2f;  // seconds
  // Without the asset LaneChangeComplete_ keeps its value, which is true at first, so that Action
  // leaves the path alone.
  if (!MotorSettings_) {
    return LogError("Missing RunnerMotorSettings asset. Please assign a valid asset to perform a lane change");
  }
  const Vec3 aside = plotter.WorldRight * (LaneChangeRight_ ? VoxelMetrics::LaneWidth : -VoxelMetrics::LaneWidth);
  LaneChangeComplete_ = false;
  // If a lane were 2 m wide, the time 0.5 s and a step 0.05 s, each point would move by 0.2 m and
  // arrive after 10 steps. The shortest time keeps a time of 0 from dividing by zero.
  TargetPositionOffsetStep_ =
      aside * (plotter.DeltaTimeStep() / std::max(MotorSettings_->MinLaneChangeTime(), ShortestTime));
  // The normal points back to the old lane, so the distance is positive on the way and reaches 0
  // at the new lane.
  LanePlane_ = Plane::Through(start.Position + aside, Normalized(-aside));
}

void LaneChangeAction::Action(CoinPlotter&, float, CoinPlotterPoint& point) {
  if (LaneChangeComplete_) return;
  point.Position += TargetPositionOffsetStep_;
  const float left = LanePlane_.DistanceTo(point.Position);
  if (left > 0) return;
  // Takes back the overshoot: with 0.1 m left and a step of 0.3 m, the distance is -0.2 and the
  // point returns by 0.2 m onto the lane.
  point.Position -= LanePlane_.Normal * left;
  LaneChangeComplete_ = true;
}

// ---- velocity ----

void VelocityCurveAction::Describe(TypeBuilder<VelocityCurveAction>& type) {
  type.Base<CoinPlotterDistanceAction>()
      .Field("ModifyYCurve", &VelocityCurveAction::ModifyYCurve_)
      .Field("YCurve", &VelocityCurveAction::YCurve_)
      .Field("ModifyXCurve", &VelocityCurveAction::ModifyXCurve_)
      .Field("XCurve", &VelocityCurveAction::XCurve_)
      .Field("ModifyZCurve", &VelocityCurveAction::ModifyZCurve_)
      .Field("ZCurve", &VelocityCurveAction::ZCurve_);
}

void VelocityCurveAction::Setup(CoinPlotter& plotter, float, CoinPlotterPoint&) {
  // The plotter's time is not reset between plots, so the curves have to be read relative to this
  // moment.
  StartTime_ = plotter.Time;
  std::vector<CurveKey> keys = ZCurve_.Keys();
  for (CurveKey& key : keys) key.Value = std::max(key.Value, CoinPlotter::MinForwardVelocity);
  ZCurve_ = Curve(std::move(keys));
}

void VelocityCurveAction::Action(CoinPlotter& plotter, float, CoinPlotterPoint&) {
  const float time = plotter.Time - StartTime_;
  const auto applies = [=](bool isUsed, const Curve& curve) { return isUsed && time < curve.End(); };
  // Once the used curves have all ended, the plotter keeps its velocity and gravity acts again. If
  // x ends at 1 s and z at 2 s, the sideways speed is 0 in between.
  if (!applies(ModifyXCurve_, XCurve_) && !applies(ModifyYCurve_, YCurve_) && !applies(ModifyZCurve_, ZCurve_)) return;
  const auto speed = [=](const Curve& curve) { return time < curve.End() ? curve.At(time) : 0; };
  if (ModifyXCurve_) plotter.SetHorizontalVelocity(speed(XCurve_));
  if (ModifyYCurve_) plotter.SetVerticalVelocity(speed(YCurve_));
  if (ModifyZCurve_) plotter.SetForwardVelocity(speed(ZCurve_));
}

bool VelocityCurveAction::EvaluateZCurveForInvalidValues() const {
  for (float time = 0; ModifyZCurve_ && time <= ZCurve_.End(); time += 0.1f) {
    if (ZCurve_.At(time) < CoinPlotter::MinForwardVelocity) return true;
  }
  return false;
}

std::string VelocityCurveAction::GetZCurveWarning() {
  return Format(
      "Coin plotter minimum forward velocity is {0}. Any points on the Z curve below {0} will be corrected when "
      "building the coin string",
      CoinPlotter::MinForwardVelocity);
}

// ---- vitality ----

void VitalityAction::Describe(TypeBuilder<VitalityAction>& type) {
  type.Base<CoinPlotterDistanceAction>()
      .Field("IsAlive", &VitalityAction::IsAlive_)
      .Field("ActionDistance", &VitalityAction::ActionDistance_)
      .Field("IsPersistent", &VitalityAction::IsPersistent_);
}

void VitalityAction::Setup(CoinPlotter&, float distance, CoinPlotterPoint& start) {
  ActionEnded_ = false;
  TriggeredDistance_ = distance;
  OriginalVitalityState_ = start.IsAlive;
}

void VitalityAction::Action(CoinPlotter&, float distance, CoinPlotterPoint& point) {
  if (ActionEnded_) return;
  ActionEnded_ = distance - TriggeredDistance_ >= ActionDistance_;
  // If triggered at 2 m with an ActionDistance of 3, steps from before 5 m get IsAlive_ and the
  // first from 5 m on restores the old state. A persistent action sets IsAlive_ there too, and
  // later points inherit it from the one before.
  point.IsAlive = !ActionEnded_ || IsPersistent_ ? IsAlive_ : OriginalVitalityState_;
}

}  // namespace Ostrel::Nembra::RunnerMode
