#pragma once
#include "engine/math/curve.h"
#include "game/run/coins/plotter/coin_plotter.h"
#include "game/runner/motion/runner_motor_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// Base of the actions that authors can give a string of coins.
class CoinPlotterDistanceAction : public ICoinPlotterDistanceAction {
 public:
  explicit CoinPlotterDistanceAction(float startDistance = 2) : StartDistance_(startDistance) {}
  static void Describe(TypeBuilder<CoinPlotterDistanceAction>& type);

  float StartDistance() const override { return StartDistance_; }
  DistanceBasedAction PlotterAction() override { return std::bind_front(&CoinPlotterDistanceAction::Action, this); }
  void SetupAction(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) override;
  void ResetAction() override { HasSetup_ = false; }

 protected:
  virtual void Setup(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) = 0;  // called for the first point
  virtual void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) = 0;

 private:
  float StartDistance_;  // metres
  bool HasSetup_ = false;
};

class JumpAction final : public CoinPlotterDistanceAction {
 public:
  static constexpr float DefaultPawnMaxJumpHeight = 2.68f;  // metres
  using CoinPlotterDistanceAction::CoinPlotterDistanceAction;
  static void Describe(TypeBuilder<JumpAction>& type);
  void ResetJumpHeight() { PawnMaxJumpHeight_ = DefaultPawnMaxJumpHeight; }

 private:
  void Setup(CoinPlotter&, float, CoinPlotterPoint&) override { JumpConsumed_ = false; }
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  float PawnMaxJumpHeight_ = DefaultPawnMaxJumpHeight;  // metres
  bool JumpConsumed_ = false;
};

// Leads to the lane beside the path in the time that the runner takes for it.
class LaneChangeAction final : public CoinPlotterDistanceAction {
 public:
  static void Describe(TypeBuilder<LaneChangeAction>& type);

 private:
  void Setup(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) override;
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  Ref<RunnerMotorSettings> MotorSettings_;
  bool LaneChangeRight_ = false;  // false: to the left
  bool LaneChangeComplete_ = true;
  Vec3 TargetPositionOffsetStep_{0};  // metres from point to point
  Plane LanePlane_;  // through the new lane, facing the old one
};

// Replaces the velocity by curves over seconds. Curves that end before the others leave a velocity of 0.
class VelocityCurveAction final : public CoinPlotterDistanceAction {
 public:
  static void Describe(TypeBuilder<VelocityCurveAction>& type);
  bool EvaluateZCurveForInvalidValues() const;  // whether the z curve is slower than a plotter can be
  static std::string GetZCurveWarning();

 private:
  void Setup(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) override;
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  bool ModifyYCurve_ = false, ModifyXCurve_ = false, ModifyZCurve_ = false;
  // Metres a second: up, to the right, ahead.
  Curve YCurve_ = Curve::Line(0, 0, 1, 0), XCurve_ = YCurve_, ZCurve_ = YCurve_;
  float StartTime_ = 0;
};

// Switches coins on or off for a part of the path.
class VitalityAction final : public CoinPlotterDistanceAction {
 public:
  static void Describe(TypeBuilder<VitalityAction>& type);

 private:
  void Setup(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) override;
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  bool IsAlive_ = false;  // whether coins lie there
  float ActionDistance_ = 0;  // metres
  bool IsPersistent_ = false;  // true: to the end of the path
  bool ActionEnded_ = false;
  float TriggeredDistance_ = 0;
  bool OriginalVitalityState_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
