/*
 * Lays coins at known places, lets the game run and compares the number taken and the coins still
 * visible with what is expected. Most tests go through the coin manager and a live runner, with
 * Row making the places and Lying turning a whole layout into one comparable text. The later tests
 * cover a full minute on a built road, the conversion of drawn paths into places, and the coin
 * meter, which needs no world.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "allocations.h"
#include "coins/coin_world.h"
#include "engine/data/json_text.h"
#include "engine/text/format.h"
#include "framework/values/game_value_modifiers.h"
#include "game/coins/coin_meter_controller.h"
#include "game/coins/fx_poison_coins_helper.h"
#include "game/coins/inventory_system_placeholder.h"
#include "game/track/blueprints/coin_string_info.h"
#include "game/track/blueprints/drawn_stretch.h"
#include "powers/run_with_powers.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

// Coins in a row along the road; x = 3 is the right lane.
std::vector<CoinInitData> Row(int count, float x, float from, float height = 0.75f) {
  // Coins are 2 m apart: three coins from 12 lie at 12, 14 and 16.
  std::vector<CoinInitData> row;
  for (int i = 0; i < count; ++i) row.push_back({.Position = {x, height, from + 2 * static_cast<float>(i)}});
  return row;
}

int CoinsTaken() { return InventorySystemPlaceholder::TryGet().Coins.Amount(); }

// Kind and place of each visible coin along the axis: "Y0 R2".
std::string Lying(Vec3 axis = Forward) {
  std::vector<CoinPickup*> coins = CoinsInSight();
  // Sorting makes the text independent of the order in which the search finds the coins.
  std::ranges::sort(coins, {}, [&](const CoinPickup* coin) { return Dot(coin->Owner().Position(), axis); });
  std::string text;
  for (const CoinPickup* coin : coins) {
    // Values other than 1 and 2 all become B. Each coin is followed by a space, so expected texts
    // end with one, and no coins give an empty text.
    const char kind = coin->CoinValue() == 1 ? 'Y' : coin->CoinValue() == 2 ? 'R' : 'B';
    text += Format("{0}{1:0.####} ", kind, Dot(coin->Owner().Position(), axis));
  }
  return text;
}

// The members are initialised in the order of their declaration, and each needs the one before it:
// the manager needs the runner, the runner the world, and the world the run. They must not be
// reordered.
struct Coins : testing::Test {
  RunWithPowers Run;
  RunnerWorld& World = Run.World;
  RunnerPawn& Runner = World.runner();
  VNTTrackCoinManager& Manager = LayCoinsFor(Runner);
};

// Damaged settings end the start of a run with a message, not the game.
TEST(CoinsWithoutSettings, WaitQuietlyUntilTheirRunIsGivenUp) {
  RunnerWorld world;
  auto& coins = *Instantiate(*assets->Find<SceneObject>("coins/coins")).Find<VNTTrackCoinManager>();
  TrackCoinManagerSettings damaged;
  OverwriteFromJson(R"({"CoinsPerSpawnPoint": {"OperationID": 8}})", damaged);
  EXPECT_ANY_THROW(coins.Initialize(damaged, &world.runner()));
  // The manager stays in the scene after its failed start, so these frames show that it can be
  // there without having been initialised.
  world.Step(Seconds{0.1});
}

TEST(CoinsOfTheLane, AreAllTakenHoweverFewFramesThereAre) {
  for (const double frameRate : {120., 10.}) {
    // At 21 m/s and 10 frames per second the runner covers 2.1 m in a frame, more than the 2 m
    // between two coins, so a look at the position after each frame alone could pass over coins.
    // At 120 frames it is 0.175 m.
    RunnerWorld world{{.FrameRate = frameRate}};
    world.motor().SetNaturalRunnerSpeed(21);
    VNTTrackCoinManager& coins = LayCoinsFor(world.runner());
    coins.CreateCoinGroup(Row(10, 0, 10));
    coins.CreateCoinGroup(Row(10, 3, 10));  // on the lane beside it
    world.Step(Seconds{3});
    EXPECT_EQ(CoinsTaken(), 10) << frameRate;
  }
}

TEST_F(Coins, HighUpWaitForAJump) {
  Manager.CreateCoinGroup(Row(3, 0, 12, 3.4f));
  World.Step(Seconds{4});
  EXPECT_EQ(CoinsTaken(), 0);

  // The coin lies as far ahead as the runner gets in 0.3 s, for example 3 m at 10 m/s, so that the
  // jump is under way when the runner reaches it at any speed.
  Manager.CreateCoinGroup(Row(1, 0, Runner.Position().z + 0.3f * Runner.ForwardSpeed(), 3.4f));
  World.Do(StandardRunnerAction::Jump);
  World.Step(Seconds{1});
  EXPECT_EQ(CoinsTaken(), 1);
}

TEST(CoinsOverAPad, LieWhereSlowAndFastRunnersFly) {
  for (const float speed : {10.f, 12.f, 15.f, 21.f, 25.f}) {
    RunnerWorld world;
    // Start and final speed are the same, so the runner keeps one speed throughout and the result
    // belongs to that speed alone.
    assets->AddText("even", Format(R"({"type": "AccelerationSettingsAsset",
                                       "Settings": {"StartingSpeed": {0}, "FinalSpeed": {0} } })",
                                   speed));
    world.motor().AccelerationConfig = assets->Find<AccelerationSettingsAsset>("even");
    LayCoinsFor(world.runner());
    assets->AddText("lift", R"({"type": "DrawnStretch", "Cells": ["..........", "...Juu....", ".........."]})");
    std::size_t coins = 0;
    for (const float start : {0.f, 40.5f, 81.f, 121.5f}) {  // coins keep to even metres wherever the stretch begins
      SceneObject& stretch = world.game.Create("Stretch");
      stretch.SetPosition({0, 0, start});
      assets->Find<DrawnStretch>("lift")->CoinStrings().at(1).CreateCoinGroup(stretch);
      // The coins in sight now belong to this stretch only, since the check at the end of the
      // former round demands that all earlier ones were taken. The sum is therefore what the
      // inventory has to show.
      coins += CoinsInSight().size();
      while (world.runner().Position().z < start + 13.6f) world.Frames(1);
      // The jump is forced once the runner is 13.6 m into the stretch, so it starts at the same
      // place for each speed, give or take a frame.
      world.runner().ForceJump(5);
      world.Step(Seconds{1.2});
      EXPECT_EQ(CoinsTaken(), coins) << "at " << speed << " m/s, stretch at " << start << ", stay " << Lying();
    }
    // Without this lower bound the test would also pass if no coins were laid at all: 0 taken
    // would equal 0 laid.
    EXPECT_GE(coins, 16u);
  }
}

TEST_F(Coins, FlyToAStrongMagnetFromTheNextLane) {
  GlobalGameValues::Get<float>("CoinPickupRadius").SetBaseValue(8);
  Manager.CreateCoinGroup(Row(10, 3, 12));
  auto across = Row(10, -3, 12);
  // These coins are as near as those on the right, but their direction is across the runner's, and
  // the magnet has to leave them alone. Hence 10 of 20.
  for (CoinInitData& coin : across) coin.ForwardVector = Right;  // as on a way that turns to the right
  Manager.CreateCoinGroup(across);
  World.Step(Seconds{5});
  EXPECT_EQ(CoinsTaken(), 10);
}

TEST_F(Coins, RingHigherOneAfterAnother) {
  const auto& chime = *Manager.Owner().Find<CoinChime>();
  World.motor().SetNaturalRunnerSpeed(10);
  Manager.CreateCoinGroup(Row(4, 0, 10));
  Manager.CreateCoinGroup(Row(1, 0, 30));
  while (CoinsTaken() < 4) World.Frames(1);
  // The expected value fits a start of 0.5 and 0.03 more for each coin that follows closely: 0.5 +
  // 3 * 0.03 = 0.59.
  EXPECT_FLOAT_EQ(chime.Pitch(), 0.59f);
  while (CoinsTaken() < 5) World.Frames(1);
  // The fifth coin lies 14 m behind the fourth, which is 1.4 s at 10 m/s. That pause is long
  // enough for the pitch to begin anew.
  EXPECT_FLOAT_EQ(chime.Pitch(), 0.5f);
}

TEST_F(Coins, FollowEachOtherInPatternsThatPowersMakeRicher) {
  auto& density = GlobalGameValues::Get<float>("CoinDensityIndex");
  struct {
    float Index;
    const char* Lying;
  } const cases[] = {
      {0, "Y100 Y102 Y104 Y106 Y108 Y110 Y112 "},  {1, "Y100 Y102 Y104 Y106 Y108 R110 Y112 "},
      {3, "Y100 R102 Y104 B106 Y108 R110 Y112 "},  {9, "Y100 R102 Y104 B106 Y108 R110 Y112 "},
      {-1, "Y100 Y102 Y104 Y106 Y108 Y110 Y112 "},
  };
  // The group is laid once and the index changes afterwards, so coins that already lie there have
  // to change their kind within a frame. An index beyond the richest pattern gives the same as 3,
  // and a negative one the same as 0.
  Manager.CreateCoinGroup(Row(7, 0, 100));
  for (const auto& [index, lying] : cases) {
    density.SetBaseValue(index);
    World.Frames(1);
    EXPECT_EQ(Lying(), lying) << index;
  }
}

TEST_F(Coins, LieBesideEachOtherWhenPowersAskForMore) {
  auto& count = GlobalGameValues::Get<float>("ExtraCoinsPerSpawn");
  struct {
    int Count;
    const char* Lying;
  } const cases[] = {{1, "Y0 "},
                     {2, "Y-0.375 Y0.375 "},
                     {3, "Y-0.375 Y0 Y0.375 "},
                     {4, "Y-0.375 Y-0.1875 Y0.1875 Y0.375 "},
                     {5, "Y-0.375 Y-0.1875 Y0 Y0.1875 Y0.375 "},
                     {0, ""}};
  Manager.CreateCoinGroup(Row(1, 0, 100));
  for (const auto& [coins, lying] : cases) {
    // Modifiers pile up over the cases. Each ignores the value it is given and returns its own
    // count, so the one applied last decides, and the test relies on that being the newest.
    count.AddModifier(std::make_shared<SimpleModifier<float>>([=](float) { return static_cast<float>(coins); }));
    World.Frames(1);
    // However many coins there are, they stay within 0.375 of the middle. An even count leaves the
    // middle free, and a count of 0 hides the coin.
    EXPECT_EQ(Lying(Right), lying) << coins;
  }
}

TEST_F(Coins, GoWithTheirStretchAndComeAgainAsNew) {
  const std::string first = Manager.CreateCoinGroup(Row(5, 0, 10));
  const std::string second = Manager.CreateCoinGroup(Row(5, 3, 10));
  while (CoinsTaken() < 3) World.Frames(1);
  // Three coins of the first group are taken by now, so its other two vanish with it and the five
  // of the second group remain. An unknown name in the next call must change nothing.
  Manager.DestroyCoinGroup(first);
  Manager.DestroyCoinGroup("unknown");
  EXPECT_EQ(CoinsInSight().size(), 5u);
  Manager.DestroyCoinGroup(second);
  EXPECT_TRUE(CoinsInSight().empty());
  World.Step(Seconds{1});
  EXPECT_EQ(CoinsTaken(), 3);

  Manager.CreateCoinGroup(Row(10, 0, Runner.Position().z + 10));
  World.Step(Seconds{5});
  // The 3 from before and all 10 of the new row: coins laid after a removal can be taken like the
  // first ones.
  EXPECT_EQ(CoinsTaken(), 13);
}

TEST_F(Coins, CostNoMemoryInAFrame) {
  // The rows reach from 20 to 20 + 2 * 199 = 418 m on both outer lanes, so the runner in the
  // middle has coins beside it while the allocations are counted.
  for (const float x : {-3.f, 3.f}) Manager.CreateCoinGroup(Row(200, x, 20));
  Runner.AnimatorWrapper().Internal()->SetEnabled(false);  // steps raise dust, which would allocate
  // The first two seconds are not counted, so that containers can grow to their working size
  // before the number is noted.
  World.Step(Seconds{2});
  const long before = allocations;
  World.Step(Seconds{5});
  EXPECT_EQ(allocations, before);
}

TEST_F(Coins, ReplaceAPuddleAndGoAgain) {
  assets->AddText("puddle", R"({"type": "Template", "root": {"layer": "Obstacle",
      "components": [{"type": "BoxCollider", "Size": [3, 0.2, 4], "IsTrigger": true},
                     {"type": "FX_PoisonCoinsHelper", "VFXPuddle": "#Look", "VFXPoisonCoinGroup": "#Coins"}],
      "children": [{"name": "Look"}, {"name": "Coins", "active": false}]}})");
  // The quarter turn lays the puddle's 4 m side along the x axis, which is why the coins are
  // looked up along Right below. Four coins share these 4 m, one in the middle of each metre.
  SceneObject& puddle = Instantiate(*assets->Find<SceneObject>("puddle"), {0, 0, 12}, AngleAxis(90, Up));
  auto& change = *puddle.Find<FX_PoisonCoinsHelper>();
  World.Frames(1);
  const auto hurts = [&] { return puddle.Find<BoxCollider>()->Enabled(); };

  change.SpawnCoins(Runner, *assets->Find<CoinPickup>("coins/gold"), 4);
  change.ReplaceHazardForCoins(true);
  EXPECT_EQ(Lying(Right), "Y0.5 Y1.5 Y2.5 Y3.5 ");  // along the puddle, whatever the direction of the road
  EXPECT_FALSE(hurts() || puddle.Child("Look")->ActiveItself());
  puddle.Child("Look")->SetActive(true);
  // The look was switched on by hand just before; the helper has to switch it off again within
  // this time while its coins replace the puddle.
  World.Step(Seconds{0.6});
  EXPECT_FALSE(puddle.Child("Look")->ActiveItself()) << "something else has switched it on meanwhile";
  change.ReplaceHazardForCoins(false);
  EXPECT_TRUE(hurts() && puddle.Child("Look")->ActiveItself());
  EXPECT_EQ(Lying(), "");

  change.ReplaceHazardForCoins(true);
  puddle.SetActive(false);
  // Switching the object off and on has to undo the replacement by itself, with no call that ends
  // it.
  puddle.SetActive(true);  // another stretch uses the puddle now
  EXPECT_TRUE(hurts());
}

TEST_F(Coins, LieWhereNoPuddleBubblesAnyMore) {
  SceneObject& puddle =
      Instantiate(*assets->Find<SceneObject>("track/hazards/poison_long"), {9, 0, 12}, Quat(1, 0, 0, 0));
  // Counts the particle systems that have at least one live particle, not the particles. The two
  // seconds beforehand give particles already in the air time to die out, or new ones time to
  // appear.
  const auto bubbles = [&] {
    World.Step(Seconds{2});
    return std::ranges::count_if(puddle.FindAllInChildren<ParticleSystem>(), &ParticleSystem::LiveCount);
  };
  EXPECT_EQ(bubbles(), 2);
  puddle.Find<FX_PoisonCoinsHelper>()->ReplaceHazardForCoins(true);
  EXPECT_EQ(bubbles(), 0);
  puddle.Find<FX_PoisonCoinsHelper>()->ReplaceHazardForCoins(false);
  EXPECT_EQ(bubbles(), 2);
}

// ---- on the built road ----

TEST(CoinsOnTheRoad, AreTakenForAMinuteAndLeaveNothingBehind) {
  BuiltRoad road(7, BuiltRoad::AsInTheGame, true);
  RunnerPawn& runner = road.World.runner();
  RoadPlayer player(runner);
  std::size_t most = 0;
  // 3600 frames are a minute at 60 frames per second. The coins in sight are counted only in each
  // sixtieth frame, as that searches the scene.
  for (int frame = 0; frame < 3600; ++frame) {
    player.Think();
    road.Frame();
    if (frame % 60 == 0) most = std::max(most, CoinsInSight().size());
  }
  // At least one coin for each 10 m is demanded, so a run that lays or takes hardly any coins
  // fails.
  EXPECT_GT(CoinsTaken(), 0.1f * runner.TotalDistanceRan());
  EXPECT_LT(most, 512u);  // the number made in advance
  // Giving up the road has to take its remaining coins along.
  road.Road = nullptr;
  EXPECT_TRUE(CoinsInSight().empty());
}

// ---- strings ----

TEST(CoinStrings, LieWhereTheyAreDrawnWhereverTheRoadLeads) {
  TestGame game;
  SceneObject& road = game.Create("Stretch");
  // Turns a path into coins and reads their places back in the stretch's own coordinates, so the
  // same text is expected for each of the four headings.
  const auto places = [&](std::vector<CoinPlotterPoint> path) {
    std::vector<CoinInitData> spots;
    CoinStringInfo(std::move(path)).CreateRegisteredCoinInitData(road, spots);
    std::string text;
    for (const CoinInitData& spot : spots) {
      const Vec3 at = road.LocalPoint(spot.Position);
      text += Format("{0:0.##}/{1:0.##} ", at.z, at.y);
    }
    return text;
  };
  for (const float heading : {0.f, 90.f, 180.f, 270.f}) {
    road.SetPose({40, 0, -80}, AngleAxis(heading, Up));
    // The third point is not alive and leaves a gap at 6. The lowest coins lie 0.75 above their
    // points.
    EXPECT_EQ(places({{{0, 0, 2}}, {{0, 1, 4}}, {{0, 0, 6}, false}, {{0, 0, 8}}}), "2/0.75 4/1.64 8/0.75 ") << heading;
    EXPECT_EQ(places({{{0, 0, 0}}, {{0, 0, 7}}}), "0/0.75 2/0.75 4/0.75 ") << heading;
    EXPECT_EQ(places({{{0, 0, 0}, false}}), "") << heading;
  }
  road.SetPose({40, 0, -81}, NoRotation);
  // The stretch begins at -81, so local 1, -1, 3 and 5 are -80, -82, -78 and -76 in the world, all
  // even.
  EXPECT_EQ(places({{{0, 0, 0}}, {{0, 0, 7}}}), "1/0.75 -1/0.75 3/0.75 5/0.75 ") << "coins keep to even metres";
  road.SetRotation(AngleAxis(45, Up));
  // A road that runs at 45 degrees to the axes gets no coins.
  EXPECT_EQ(places({{{0, 0, 0}}}), "");
}

// ---- the meter ----

TEST(CoinMeter, IsEmptiedByDamageUnlessSomethingProtectsIt) {
  CoinMeterController meter(10);
  int hurt = 0, filled = 0;
  meter.OnDamageReceived.Add([&] { ++hurt; });
  meter.OnFillIncrease.Add([&] { ++filled; });
  // The meter holds more than it needs to be full, and negative amounts are ignored. All 15 coins
  // count when the size grows, which gives 15 / 30 = 0.5; a cap at 10 would give a third.
  meter.AddFillAmount(15);
  meter.AddFillAmount(-3);
  EXPECT_EQ(filled, 1);
  EXPECT_TRUE(meter.IsFull());
  meter.SetCoinsToFillMeter(30);
  EXPECT_FLOAT_EQ(meter.NormalizedMeterFillAmount(), 0.5f);

  meter.SetSingleUseProtection();
  // The protection is used up by this first call, which neither empties the meter nor reports
  // damage. The second call does both.
  meter.SetFillAmountToEmpty(true);
  EXPECT_FLOAT_EQ(meter.NormalizedMeterFillAmount(), 0.5f);
  meter.SetFillAmountToEmpty(true);
  EXPECT_EQ(meter.NormalizedMeterFillAmount(), 0);
  EXPECT_EQ(hurt, 1);
}

}  // namespace
}  // namespace Vantor
