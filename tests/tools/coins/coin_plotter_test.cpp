/*
 * Checks the line of points that CoinPlotter lays along z through a scene of colliders. The tests
 * set up obstacles or actions, plot, and read the points at chosen distances.
 */
#include "tools/coins/coin_plotter.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/loop/test_game.h"
#include "tools/coins/coin_plotter_actions.h"

namespace tools {

using namespace engine;
namespace {

struct Plots : testing::Test {
  TestGame Game;
  CoinPlot Plot{.ForwardTravelDistance = 30};

  // The top of this floor lies at y = 0, which is -0.5 plus half its height of 1.
  Plots() { Put({0, -0.5f, 50}, {20, 1, 200}, Layer::Default); }
  void Put(Vec3 centre, Vec3 size, int layer) {
    auto& box = Game.Add<BoxCollider>("Box");
    box.Owner().SetLayer(layer);
    box.Owner().SetPosition(centre);
    box.SetSize(size);
  }
  // Takes the first point at or beyond z, which has to lie within the plotted stretch so that
  // there is one.
  static CoinPlotterPoint At(const std::vector<CoinPlotterPoint>& points, float z) {
    return *std::ranges::find_if(points, [z](const CoinPlotterPoint& point) { return point.Position.z >= z; });
  }
};

TEST_F(Plots, LeadOverLowObstacles) {
  Put({0, 0.35f, 15}, {3, 0.7f, 0.5f}, Layer::Obstacle);
  const auto along = CoinPlotter(Plot).PlotPoints();
  EXPECT_FALSE(At(along, 15).IsAlive);  // without the game's rules no wall is jumped
  EXPECT_FLOAT_EQ(At(along, 10).Position.y, 0);

  Plot.PredictiveAction = CoinPlotterFunctions::PredictiveAction;
  const auto over = CoinPlotter(Plot).PlotPoints();
  EXPECT_TRUE(std::ranges::all_of(over, &CoinPlotterPoint::IsAlive));
  EXPECT_GT(At(over, 15).Position.y, 2);
  EXPECT_TRUE(At(over, 25).IsGrounded);
}

TEST_F(Plots, FollowTheActionsOfTheirAuthor) {
  const auto gap = std::make_shared<VitalityAction>(10.f);
  gap->ActionDistance = 5;
  // The jump at 2 stands after the gap at 10, and both must take effect. The gap is 5 long, so
  // points are not alive from 10 to 15.
  Plot.DistanceActions = {gap, std::make_shared<JumpAction>(2.f)};
  const auto points = CoinPlotter(Plot).PlotPoints();
  EXPECT_GT(At(points, 8).Position.y, 2.5f);
  EXPECT_TRUE(At(points, 9).IsAlive);
  EXPECT_FALSE(At(points, 12).IsAlive);
  EXPECT_TRUE(At(points, 17).IsAlive);
}

TEST_F(Plots, ChangeToTheNextLaneAndStayThere) {
  // The action gets a plain pointer to the settings, so they are held here until the plotting is
  // over.
  const auto settings = Ostrel::Nembra::RunnerMode::RunnerMotorSettings::CreateInstance(0.2f, 0, 0, nullptr, nullptr);
  const auto change = std::make_shared<LaneChangeAction>(5.f);
  change->MotorSettings = settings.get();
  change->LaneChangeRight = true;
  Plot.DistanceActions = {change};
  CoinPlotter plotter(Plot);
  // A second plot must begin afresh; carried on from the first it would end at x = 6.
  for (int again = 0; again < 2; ++again) {
    const auto& points = plotter.PlotPoints();
    EXPECT_FLOAT_EQ(At(points, 4).Position.x, 0);
    EXPECT_NEAR(points.back().Position.x, 3, 1e-4f);
  }
}

}  // namespace
}  // namespace tools
