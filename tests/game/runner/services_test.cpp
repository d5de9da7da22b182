/*
 * Checks what surrounds a run: the score, modifiers from outside, the powers table, the numbers
 * given to pawns, and the search for clear ground to set a runner down on. The score tests put a
 * real RunnerScoreKeeper in place of the world's fake one before any frame runs. The ground tests
 * lay out holes, obstacles, bends and forks at known distances, and compare the place that
 * FindClearGround returns with them.
 */
#include <gtest/gtest.h>

#include <deque>

#include "coins/coin_world.h"
#include "engine/data/assets.h"
#include "engine/data/json_text.h"
#include "framework/objects/service_locator.h"
#include "game/coins/inventory_system_placeholder.h"
#include "game/damage/damage_tags.h"
#include "game/powers/modifiers/attribute_modifier_operation.h"
#include "game/runner/revive/clear_ground.h"
#include "game/runner/score/runner_score_updater.h"
#include "game/runner/spawning/boot_steps.h"
#include "game/runner/spawning/runner_pawn_registry.h"
#include "game/track/blueprints/track_segment.h"
#include "runner/runner_world.h"
#include "track/building/built_road.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(RunnerScoreKeeper, RoundsEachGainDownAndIgnoresLosses) {
  TestGame game;
  assets->AddText("rules", R"({"type": "ScoreKeeperSettings", "DistanceMetricMultiplier": {"BaseValue": 1},
    "SoftCurrencyMetricMultiplier": {"BaseValue": 2.5}, "PlayerScoreMultiplier": {"BaseValue": 2},
    "GlobalScoreMultiplier": {"BaseValue": 1.5}, "ModifierOperations": [{"type": "AttributeModifierOperation"}]})");
  RunnerScoreKeeper score(*assets->Find<ScoreKeeperSettings>("rules"));
  score.UpdateScore(MetricType::Distance, 10);
  // 10 m * 1 * 2 * 1.5 = 30. The coin below adds 1 * 2.5 * 2 * 1.5 = 7.5, rounded down to 7, which
  // makes 37.
  EXPECT_EQ(score.CurrentScore, 30);
  score.UpdateScore(MetricType::SoftCurrency, 1);
  EXPECT_EQ(score.CurrentScore, 37);
  score.UpdateScore(MetricType::Distance, -4);
  EXPECT_EQ(score.CurrentScore, 37);
  // 3 * 2.5 = 7.5, rounded down. The player's and the global multiplier are left out here; with
  // them it would be 22.
  EXPECT_EQ(score.GetScoreContribution(MetricType::SoftCurrency, 3), 7);
  EXPECT_THROW(score.UpdateScore(MetricType::Points, 1), NotImplemented);
}

TEST(RunnerScoreUpdater, CountsEachMetreAndEachCoinOnce) {
  RunnerWorld world;
  const auto score = std::make_shared<RunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"));
  ReplaceService<ScoreKeeper>(score);
  world.game.Add<RunnerScoreUpdater>().Setup(world.runner());
  world.Step(Seconds{3});
  EXPECT_NEAR(score->CurrentScore, world.runner().TotalDistanceRan(), 1.2f);
  const int before = score->CurrentScore;
  // Stops the distance from adding to the score, so what follows comes from the coins.
  world.runner().Owner().SetActive(false);
  for (const int coins : {10, 4, 6}) {
    InventorySystemPlaceholder::TryGet().Coins = CoinTracker(coins);
    world.Frames(1);
  }
  // From 0 to 10 coins gives 10, the fall to 4 gives nothing, and the rise from 4 to 6 gives 2.
  // The fall still moves the number that the next gain is measured from.
  EXPECT_EQ(score->CurrentScore, before + 12);
}

TEST(ExternalModifiers, ChangeTheScoreAndTheCoinsOnTheRoadUntilTheyAreRemoved) {
  RunnerWorld world;
  const auto score = std::make_shared<RunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"));
  ReplaceService<ScoreKeeper>(score);
  world.game.Add<RunnerScoreUpdater>().Setup(world.runner());
  Vantor::VNTTrackCoinManager& coins = Vantor::LayCoinsFor(world.runner());
  ActivePowers& powers = *world.runner().ActivePowers();
  coins.SubscribeToPowersModifications(powers);
  const auto numbers = [&] {
    return std::pair(score->GetScoreContribution(MetricType::Distance, 10), coins.CoinsPerSpawnPoint());
  };
  AttributeModifierOperationConfiguration more;
  more.ModifierValue = 2;
  // Without a modifier, 10 m score 10 and a spawn point has 1 coin. A value of 2 makes 30 of the
  // 10 under operation 1 and 3 coins of the 1 under operation 8, while operation 99 changes
  // neither.
  for (const auto& [operation, changed] : {std::pair(1, std::pair(30, 1)), {8, {10, 3}}, {99, {10, 1}}}) {
    more.OperationID = operation;
    int id = -1;
    powers.ExternalModifierAdded(more, id);
    EXPECT_EQ(numbers(), changed);
    // The id keeps its -1 if no modifier was added, and then there is nothing to remove.
    if (id != -1) powers.ExternalModifierRemoved(operation, id);
    EXPECT_EQ(numbers(), std::pair(10, 1));
  }
}

TEST(DataTables, LiveRowsReachTheAuthoredPowersOnlyOnRequest) {
  for (const bool local : {false, true}) {
    TestGame game;
    ServiceLocator::Initialize();
    auto& start = *assets->Find<ScriptableCoroutine>("boot/data_tables");
    if (local)
      OverwriteFromJson(R"({"UseLocalPowersTable": true})",
                        dynamic_cast<InitializeDataTablesCollectionBootStep&>(start));
    start.Run().Step();
    const PowersTable& authored = *assets->Find<PowersTable>("tables/powers");
    // Counted before the live row is added, because the authored table itself may grow.
    const std::size_t rows = authored.Entries().size();
    const auto live = std::make_shared<PowersTableEntry>();
    live->ID = 123456;
    live->Name = "Live";
    PowersTable::Current()->AddRuntimePower(live);
    EXPECT_EQ(PowersTable::Current()->Entries().size(), rows + 1);
    // local counts as 0 or 1: the authored table gains the row when the local table is in use, and
    // otherwise stays as it was.
    EXPECT_EQ(authored.Entries().size(), rows + local);
  }
}

TEST(RunnerPawnRegistry, GivesNumbersOutAgainOnceThereAreMany) {
  TestGame game;
  std::deque<Vantor::RunnerPawnExtension> pawns(256);
  const auto add = [&](int i) { return RunnerPawnRegistry::Add(pawns[i]); };
  for (int i = 0; i < 10; ++i) EXPECT_EQ(add(i), i + 1);
  RunnerPawnRegistry::Remove(&pawns[4]);
  // Number 5 has just become free but is not given out yet; the count goes on with 11.
  EXPECT_EQ(add(10), 11);
  for (int i = 11; i < 255; ++i) add(i);
  EXPECT_FALSE(RunnerPawnRegistry::RecycleIDs);
  // By now the numbers up to 255 have been used, so the free 5 is taken up again.
  EXPECT_EQ(add(255), 5);
  EXPECT_TRUE(RunnerPawnRegistry::RecycleIDs);
  // The first pawn was not removed, so adding it again gives the number it already has.
  EXPECT_EQ(add(0), 1);
}

TEST(SafeGround, LiesAheadOnTheRoadBetweenItsDangers) {
  RunnerWorld world{{.Ground = false}};
  world.PutBox({0, -0.5f, 7}, {9, 1, 16});  // reaches to 15 m, before a hole of 10 m
  world.PutBox({0, -0.5f, 65}, {9, 1, 80});
  // Covers 27 to 29 m, soon after the second strip begins at 25 m. The place has to lie behind
  // both the hole and this obstacle.
  world.PutBox({0, 1, 28}, {3, 2, 2}, Layer::Obstacle);
  world.Step(Seconds{0.2});
  const Vec3 place = FindClearGround(world.runner());
  EXPECT_GT(place.z, 30);
  EXPECT_LT(place.z, 34);
  EXPECT_EQ(place.y, 0);
}

TEST(SafeGround, HasNoHoleSoonAfterIt) {
  RunnerWorld world{{.Ground = false}};
  world.PutBox({0, -0.5f, 12}, {9, 1, 26});  // reaches to 25 m, before a hole of 10 m
  world.PutBox({0, -0.5f, 95}, {9, 1, 120});
  world.Step(Seconds{0.2});
  const Vec3 place = FindClearGround(world.runner());
  // The first 25 m are free of obstacles, yet the hole comes too soon after them, so the place
  // lies beyond its far edge at 35 m.
  EXPECT_GT(place.z, 35);
  EXPECT_LT(place.z, 39);
}

TEST(SafeGround, LiesWhereOneSeesTheWayOn) {
  RunnerWorld world;
  world.Step(Seconds{0.2});
  const float here = world.RunnerOnRoad().z;
  world.road().BendFrom = here + 9;
  world.road().BendTo = here + 27;
  const float ahead = FindClearGround(world.runner()).z - here;
  // The bend lies 9 to 27 m ahead, and the place must not be before its end.
  EXPECT_GE(ahead, 27);
  EXPECT_LT(ahead, 33);
}

TEST(SafeGround, LeavesTheChoiceOfAWayToARunnerWhoFellBeforeAFork) {
  BuiltRoad road(3);
  RunnerPawn& runner = road.World.runner();
  // The test moves him along the road itself, one metre a round, so he must not run on his own.
  runner.Owner().SetActive(false);
  int falls = 0;
  for (int metres = 0; metres < 1500 && falls < 30; ++metres) {
    road.Road->Update();
    road.World.Frames(1);
    runner.Owner().SetPosition(road.Follower().TravelRoundCorners(1));
    const TrackSegment& next = *road.Follower().CurrentTrackSegment()->NextSegments()[0];
    if (next.NextSegments().size() < 2) continue;
    const auto beforeFork = [&](Vec3 place) {  // metres
      // Distance measured along the fork's own direction: positive before the fork, negative
      // beyond it.
      return Dot(next.Owner().Position() - place, next.Owner().Rotation() * Forward);
    };
    if (beforeFork(runner.Position()) > 30) continue;
    ++falls;
    // The place may lie behind the runner: if he fell 5 m before the fork, he is set back by at
    // least 15 m.
    EXPECT_GE(beforeFork(FindClearGround(runner)), 20) << "fell " << beforeFork(runner.Position()) << " m before it";
  }
  // Fails if the 1500 m ran out before 30 falls were tried, since the check in the loop would then
  // have been made too seldom.
  EXPECT_EQ(falls, 30);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
