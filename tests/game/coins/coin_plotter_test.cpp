/*
 * Checks the path of points that a coin plotter finds through a small physics scene, first past a
 * hurdle and then along scripted actions. The fixture supplies the floor and the settings; a test
 * completes the settings before it builds a plotter from them, plots, and then looks up single
 * points by their distance.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "game/run/coins/plotter/coin_plotter_functions.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "physics/physics_scene.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct CoinPlotters : testing::Test {
  // Read as centre and full size, these numbers put the top of the floor at height 0, and a hurdle
  // with its centre at 0.35 and a height of 0.7 stands right on it.
  CoinPlotters() { Scene.Box({0, -0.5f, 50}, {20, 1, 200}); }

  void PutHurdle(float z) { Scene.Box({0, 0.35f, z}, {3, 0.7f, 0.5f}).Owner().SetLayer(Layer::Obstacle); }
  // The first point at or behind this distance.
  static CoinPlotterPoint At(const CoinPlotter& plotter, float z) {
    // The points have to be plotted first and reach at least as far as z, because the search
    // result is dereferenced without a check.
    return *std::ranges::find_if(plotter.Points(), [=](const auto& point) { return point.Position.z >= z; });
  }

  PhysicsScene Scene;
  CoinPlotterSettings Settings{.ForwardTravelDistance = 70};
};

TEST_F(CoinPlotters, LeadOverLowObstacles) {
  PutHurdle(15);
  CoinPlotter along(Settings);
  along.PlotPoints();
  EXPECT_TRUE(At(along, 10).IsAlive && At(along, 10).IsGrounded);
  EXPECT_FALSE(At(along, 15).IsAlive);  // no wall is jumped if PredictiveAction is empty

  Settings.PredictiveAction = CoinPlotterFunctions::PredictiveAction;
  CoinPlotter over(Settings);
  EXPECT_TRUE(std::ranges::all_of(over.PlotPoints(), &CoinPlotterPoint::IsAlive));
  EXPECT_GT(At(over, 15).Position.y, 2);
  EXPECT_TRUE(At(over, 25).IsGrounded);
}

TEST_F(CoinPlotters, FollowTheActionsOfTheirString) {
  // The jump names no start distance and is expected near the beginning. The checks sit around the
  // other starts: x is still 0 at 24 and is 3 at 35, and the points are dead at 43, within the 5 m
  // from 40, but alive at 39 and 47.
  assets->AddText("stretch", R"({"type": "TrackBlueprintTemplate", "CoinStrings": [{"CustomDistanceActions": [
      {"type": "JumpAction"},
      {"type": "LaneChangeAction", "StartDistance": 25, "MotorSettings": "runner/motor", "LaneChangeRight": true},
      {"type": "VitalityAction", "StartDistance": 40, "ActionDistance": 5},
      {"type": "VelocityCurveAction", "StartDistance": 55, "ModifyYCurve": true, "YCurve": [[0, 5], [0.2, 5]]}]}]})");
  const auto& string = assets->Find<TrackBlueprintTemplate>("stretch")->CoinStrings().at(0);
  Settings.DistanceActions = *string.CustomDistanceActions;
  CoinPlotter plotter(Settings);
  for (int time = 0; time < 2; ++time) {  // a second plot is like the first
    plotter.PlotPoints();
    EXPECT_GT(At(plotter, 8).Position.y, 2.5f);
    EXPECT_FLOAT_EQ(At(plotter, 24).Position.x, 0);
    EXPECT_FLOAT_EQ(At(plotter, 35).Position.x, 3);
    EXPECT_TRUE(At(plotter, 39).IsAlive);
    EXPECT_FALSE(At(plotter, 43).IsAlive);
    EXPECT_TRUE(At(plotter, 47).IsAlive);
    EXPECT_GT(At(plotter, 58).Position.y, 0.5f);
    EXPECT_TRUE(At(plotter, 69).IsGrounded);
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
