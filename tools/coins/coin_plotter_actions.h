#pragma once
#include <optional>

#include "engine/math/curve.h"
#include "game/runner/motion/runner_motor_settings.h"
#include "tools/coins/coin_plotter.h"

namespace tools {

using engine::Curve;

class JumpAction final : public CoinPlotterDistanceAction {
 public:
  using CoinPlotterDistanceAction::CoinPlotterDistanceAction;
  static void Jump(CoinPlotter& plotter, float height = 2.68f);  // metres
  void Setup(CoinPlotter& plotter, float, const CoinPlotterPoint&) override { Jump(plotter, PawnMaxJumpHeight); }
  void Action(CoinPlotter&, float, CoinPlotterPoint&) override {}

  float PawnMaxJumpHeight = 2.68f;  // metres
};

class LaneChangeAction final : public CoinPlotterDistanceAction {
 public:
  using CoinPlotterDistanceAction::CoinPlotterDistanceAction;
  void Setup(CoinPlotter& plotter, float distance, const CoinPlotterPoint& point) override;
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  // Give the duration of a lane change. Without these settings an error is logged, and the lane stays.
  Ref<Ostrel::Nembra::RunnerMode::RunnerMotorSettings> MotorSettings;
  bool LaneChangeRight = false;

 private:
  Vec3 step_{0};  // metres a step
  std::optional<Plane> lane_;  // middle of the new lane; empty once it is reached
};

// Speeds that follow curves over the seconds since the action began. An axis without a curve keeps its speed.
class VelocityCurveAction final : public CoinPlotterDistanceAction {
 public:
  using CoinPlotterDistanceAction::CoinPlotterDistanceAction;
  void Setup(CoinPlotter& plotter, float, const CoinPlotterPoint&) override { startTime_ = plotter.Time; }
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  std::optional<Curve> XCurve, YCurve, ZCurve;  // metres a second; ahead at least 1

 private:
  float startTime_ = 0;
};

// Leaves coins out over ActionDistance, or lays them again.
class VitalityAction final : public CoinPlotterDistanceAction {
 public:
  using CoinPlotterDistanceAction::CoinPlotterDistanceAction;
  void Setup(CoinPlotter& plotter, float distance, const CoinPlotterPoint& point) override;
  void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) override;

  bool IsAlive = false;
  float ActionDistance = 0;  // metres
  bool IsPersistent = false;  // lasts to the end of the string

 private:
  float triggeredDistance_ = 0;
  bool originalVitality_ = true, hasEnded_ = false;
};

}  // namespace tools
