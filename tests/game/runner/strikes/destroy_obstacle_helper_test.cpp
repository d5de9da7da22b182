/*
 * Strikes obstacles put into a runner's world, either directly through DestroySafe or by a slam,
 * and takes an inactive object as a broken one. The fixture makes its own run the active one, so
 * that the prefab of the bursts can be asked for there. Listeners count the reports of broken
 * obstacles, and the counts are compared after the frame has ended.
 */
#include "game/runner/strikes/destroy_obstacle_helper.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "framework/effects/fx.h"
#include "framework/events/game_event_system.h"
#include "framework/values/game_value_modifiers.h"
#include "framework/values/global_game_values.h"
#include "game/enemies/enemy.h"
#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "runner/runner_world.h"
#include "said.h"

namespace Vantor {
namespace {

struct RunWithBursts final : IRunnerGameLifetime {
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
  void CreateNewTrackLaneFollower() override {}
  void HandleEndRun() override {}
  Ref<FX> DestroyObstacleFXPrefab() const override { return assets->Find<FX>("effects/road/obstacle_bursts"); }
};

struct BreakingObstacles : testing::Test {
  // The active instance is a bare pointer to a member, so the destructor takes it back before run
  // is gone.
  BreakingObstacles() { IRunnerGameLifetime::SetActiveInstance(&run); }
  ~BreakingObstacles() override { IRunnerGameLifetime::SetActiveInstance(nullptr); }

  // Obstacles with the same aside share one place, while boxes of width 2.4 put 3 apart stand
  // clear of each other.
  Obstacle& Put(const char* part, float aside, ObstacleTraits traits = {}) {
    SceneObject& object = world.PutBox({aside, 0.35f, 30}, {2.4f, 0.7f, 0.5f}, Layer::Obstacle).Owner();
    auto& obstacle = object.Add<Obstacle>();
    obstacle.SetUp(std::move(traits), assets->Find<PartTemplate>(std::string("track/parts/") + part));
    return obstacle;
  }

  RunnerWorld world;
  RunWithBursts run;
};

TEST_F(BreakingObstacles, TakesHurdlesAndBlocksButNoHolesAndPuddles) {
  int reported = 0;
  GameEventSystem::ListenFor(GameEvents::DestroyObstacle, [&](const IGameEventData*) { ++reported; });
  // The last case is a hurdle like the first and differs only in IsVolumetric, so the trait alone
  // must save it.
  const struct {
    const char* Part;
    bool IsVolumetric, Breaks;
  } cases[] = {{"hurdle", false, true}, {"block", false, true}, {"hole", false, false}, {"hurdle", true, false}};
  const auto log = LogWatch::Start();
  for (const auto& c : cases) {
    Obstacle& obstacle = Put(c.Part, 0, {.IsVolumetric = c.IsVolumetric});
    DestroyObstacleHelper::DestroySafe(obstacle, true, true);
    EXPECT_EQ(obstacle.Owner().ActiveItself(), !c.Breaks) << c.Part;
  }
  GameEventSystem::Inst().EndFrame();
  EXPECT_EQ(reported, 2);
  EXPECT_EQ(log->Last(), "");  // a missing template for the burst is no error
  SetLogHandler(nullptr);
}

TEST_F(BreakingObstacles, AColumnFallsAsAWhole) {
  int reported = 0;
  GameEventSystem::ListenFor(GameEvents::DestroyObstacle, [&](const IGameEventData*) { ++reported; });
  Obstacle &foot = Put("column", 0), &drum = Put("column", 0), &other = Put("column", 3);
  // Lifts the drum 2 above the foot, which stays at 0.35, over the same place on the road.
  drum.Owner().SetPosition({0, 2.35f, 30});
  // The drum is struck too, though it belongs to the column already hit; the pair must still give
  // one report, not two.
  for (Obstacle* const piece : {&foot, &drum}) DestroyObstacleHelper::DestroySafe(*piece, true, true);
  GameEventSystem::Inst().EndFrame();
  EXPECT_FALSE(foot.Owner().ActiveItself());
  EXPECT_FALSE(drum.Owner().ActiveItself());
  EXPECT_TRUE(other.Owner().ActiveItself());
  EXPECT_EQ(reported, 1);
}

TEST_F(BreakingObstacles, OneOverSeveralLanesBreaksAsAWhole) {
  Obstacle &left = Put("long_curtain_2", -3), &right = Put("long_curtain_2", 0), &other = Put("hurdle", 3);
  // Only the right piece is struck; the left one, of the same part and 3 beside it, must go with
  // it.
  DestroyObstacleHelper::DestroySafe(right, true);
  EXPECT_FALSE(left.Owner().ActiveItself());
  EXPECT_FALSE(right.Owner().ActiveItself());
  EXPECT_TRUE(other.Owner().ActiveItself());
}

// A slam from above hurts each guard around once, and breaks obstacles only if a power allows it.
TEST_F(BreakingObstacles, ASlamReachesAsFarAsPowersSay) {
  struct Guard final : Component, Enemies::IEnemy {
    int Hits = 0;
    void TakeDamage(Damage, bool) override { ++Hits; }
  };
  Register<Guard>("GuardToSlam");
  Guard& guard = world.PutBox({0, 1, 31}, One, Layer::Obstacle).Owner().Add<Guard>();
  guard.Owner().Add<BoxCollider>();
  Obstacle &beside = Put("hurdle", 3), &hole = Put("hole", 0);
  // Modifiers stay from call to call, so the third slam still has the damage and radius added for
  // the second.
  const auto slamWith = [&](std::initializer_list<const char*> powers) {
    for (const char* const power : powers) {
      GlobalGameValues::Get<float>(power).AddModifier(std::make_shared<FloatAdditionModifier>(4.0f));
    }
    world.runner().SlamAbility().DoSlamSplash({0, 0, 30});
  };
  slamWith({});
  EXPECT_EQ(guard.Hits, 0);
  slamWith({"RunnerSlamDownSplashDamage", "RunnerSlamDownSplashRadius"});
  EXPECT_EQ(guard.Hits, 1);
  EXPECT_TRUE(beside.Owner().ActiveItself());
  // The hurdle 3 aside stood through the slam before, so the new power must be what breaks it. The
  // hole stays even at the centre of the slam.
  slamWith({"RunnerSlamDownSplashDamageDestroysObstacles"});
  EXPECT_FALSE(beside.Owner().ActiveItself());
  EXPECT_TRUE(hole.Owner().ActiveItself());
}

}  // namespace
}  // namespace Vantor
