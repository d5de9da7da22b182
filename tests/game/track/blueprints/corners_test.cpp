/*
 * Sends runners into single corners of the road and checks where they end up. Corner builds one
 * stretch and joins roads to its exits; its RunFrom then lets a runner go frame by frame without
 * input and reports his way out and the hearts it cost. The other tests run nothing: they lay only
 * the lanes of a bend and question a lane follower about lane changes and turns.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "game/track/blueprints/drawn_stretch.h"
#include "track/lanes/drawn_road.h"
#include "track/parts/built_stretch.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// A single bend or fork, with a road behind each way out.
class Corner {
 public:
  explicit Corner(const std::string& name) {
    const auto& stretch = *assets->Find<TrackBlueprintTemplate>("track/stretches/" + name);
    built_.Put(stretch);
    built_.Build();
    const TrackLanes& lanes = stretch.TrackLanes();
    road_.Lay(lanes);
    if (!stretch.Experience().IsJunction()) road_.Lay(StraightLanes());
    using enum TrackLanes::ConnectToLaneRule;
    for (const auto rule : {LeftMostLane, MiddleLane, RightMostLane}) {
      const int lane = lanes.GetLaneIndexForConnectToLaneRule(rule);
      // A negative index means that the stretch has no lane for this rule.
      if (lane < 0) continue;
      const DrawnLanePoint& exit = lanes.SurfaceSplines()[lane].SplinePoints().back();
      // Takes over place and heading of the exit lane's last point, so that the next lanes join it
      // without a gap or a kink.
      road_.GoOnAt(exit.Position, LookRotation(exit.Forward()));
      road_.Lay(WideningLanes());
    }
  }

  // Where a runner from that lane leaves the corner without a swipe, and how many hearts it costs: "ahead 0".
  std::string RunFrom(int lane) {
    RunnerWorld& world = built_.World;
    // Lanes are 3 m apart with the middle one at x = 0, so lane 0 starts at -3 and lane 2 at 3.
    const Vec3 start(static_cast<float>(lane - 1) * 3, 0, 0);
    world.runner().SetTrackLaneFollower(std::make_shared<TrackLaneFollower2>(road_.Lanes, start));
    // One corner serves several runs, so the hearts lost in the run before have to be restored
    // before counting.
    world.runner().PawnHealth().FullHeal();
    const int hearts = world.runner().PawnHealth().HitPointsRemaining();
    std::string way = "nowhere";
    // The limit ends the run of someone who is stuck; his "nowhere" then matches no expected way.
    for (int frame = 0; frame < 300 && way == "nowhere"; ++frame) {
      world.Frames(1);
      const Vec3 feet = world.runner().Position();
      // The outer lanes lie at 3 m, and half a lane more makes 4.5. If several of these conditions
      // hold in one frame, the last one wins, so a fall beyond the side is "down".
      if (feet.x < -4.5f) way = "left";
      if (feet.x > 4.5f) way = "right";
      if (feet.z > 23.8f) way = "ahead";
      if (feet.y < -0.1f) way = "down";
    }
    return Format("{0} {1}", way, hearts - world.runner().PawnHealth().HitPointsRemaining());
  }

 private:
  BuiltStretch built_;
  DrawnRoad road_;
};

TEST(Corners, TurnARunnerWhoNeverSwipesForOneHeartAtMost) {
  const struct {
    // Patterns for the whole answer: "(left|right) 1" leaves the side open, but demands exactly
    // one lost heart.
    const char *Name, *FromLeft, *FromMiddle, *FromRight;
  } cases[] = {{"bend_left", "left 1", "left 1", "left 1"},
               {"fork_t", "left 0", "(left|right) 1", "right 0"},
               {"fork_left", "left 0", "(left|ahead) 1", "ahead 0"},
               {"fork_three", "left 0", "ahead 0", "right 0"},
               {"fork_square", "left 0", "(left|right) 1", "right 0"}};
  for (const auto& [name, fromLeft, fromMiddle, fromRight] : cases) {
    Corner corner(name);
    EXPECT_THAT(corner.RunFrom(0), testing::MatchesRegex(fromLeft)) << name;
    EXPECT_THAT(corner.RunFrom(1), testing::MatchesRegex(fromMiddle)) << name;
    EXPECT_THAT(corner.RunFrom(2), testing::MatchesRegex(fromRight)) << name;
  }
}

TEST(Corners, TurnARunnerAtTheWallOntoTheLaneBesideHim) {
  const engine::TestGame game;
  DrawnRoad road;
  road.Lay(assets->Find<DrawnStretch>("track/stretches/bend_left")->TrackLanes());
  for (const float x : {-3.0f, 0.0f, 3.0f}) {
    TrackLaneFollower2 runner(road.Lanes, {x, 0, 22});
    // The change keeps his x and sets him back by one metre, since the lane beside him here runs
    // across his way.
    EXPECT_LT(Distance(runner.ChangeLanes(LaneChangeDirection::ForceLeft), {x, 0, 21}), 0.01f);
  }
}

// Towards the bend, a swipe turns the runner instead of changing his lane.
TEST(Corners, HaveCoinsBeforeABendWhereRunnersFromAllLanesCanGo) {
  const engine::TestGame game;
  const auto& bend = *assets->Find<DrawnStretch>("track/stretches/bend_left");
  DrawnRoad road;
  road.Lay(bend.TrackLanes());
  for (int coins = 0; coins < 3; ++coins) {
    if (bend.Cells()[coins].find('o') == std::string::npos) continue;
    for (int lane = 0; lane < 3; ++lane) {
      const TrackLaneFollower2 runner(road.Lanes, {static_cast<float>(lane - 1) * 3, 0, 2});
      // If the coins lie in lane 1, a runner from lane 2 must swipe left to get them and one from
      // lane 0 right. A turn within reach on that side would use up the swipe.
      if (lane > coins) EXPECT_FALSE(runner.GetDistanceToTurn(LaneChangeDirection::Left)) << lane;
      if (lane < coins) EXPECT_FALSE(runner.GetDistanceToTurn(LaneChangeDirection::Right)) << lane;
    }
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
