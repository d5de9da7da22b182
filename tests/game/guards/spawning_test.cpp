/*
 * Checks where guards may stand, when the next one is due, and how its kind, body and loading are
 * settled. Tests of places put spawn points ahead of the runner, let time pass so that the
 * director can examine them, and then ask the director or the spawning logic about them. The
 * director lists points in the order in which they were registered, and a guard put by the world
 * brings its own point, which shifts the indices of those that follow. The last tests need no road
 * and use the assets or settings directly.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "engine/text/format.h"
#include "framework/random/system_random.h"
#include "game/guards/enemy_loader_object.h"
#include "game/guards/enemy_type_queue.h"
#include "game/guards/placeholder_enemy_asset_collection.h"
#include "game/track/gifts/power_pickup.h"
#include "game/track/obstacles/enemy_spawner_part.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/collider_creators.h"
#include "game/track/parts/part_instance.h"
#include "guards/guard_world.h"

namespace Vantor::Enemies {

TEST(GuardsToCome, KeepAsFarApartAsTheyCostAndAlwaysHaveAChoiceOfPlaces) {
  GuardWorld road;
  road.Step(1);
  // A fixed seed keeps the choice among places the same in each run.
  SystemRandomRandomNumberGenerator random(7);
  EnemySpawningLogic spawning(*road.Director);
  // The frame inside lets the director take up the new point while the danger level is 0. The
  // level is raised again before the spawning logic is asked.
  const auto put = [&](float ahead) {
    EnemyGameplayManager::SetDangerLevelTo(0);  // no guards come while the test looks at places
    road.PutSpawnPoint(ahead);
    road.Frame();
    EnemyGameplayManager::SetDangerLevelTo(4);  // a point for every 64 m
  };
  put(60);
  put(70);
  EXPECT_FALSE(spawning.TryGetNextSpawnPoint(random)) << "everybody would know where the guard stands";
  // Two points were refused; the third makes enough of a choice.
  put(80);
  EXPECT_TRUE(spawning.TryGetNextSpawnPoint(random));
  spawning.OnEnemySpawned(1, road.Stretch);  // the next guard has to wait for 64 m
  EXPECT_FALSE(spawning.TryGetNextSpawnPoint(random));
  // With 64 m to keep, the point at 60 is too near and 70 and 80 are again just two. This one
  // makes three.
  put(90);
  EXPECT_TRUE(spawning.TryGetNextSpawnPoint(random));
  // Two guards at 64 m each push the next one to 128 m, past the farthest point at 90.
  spawning.OnEnemySpawned(1, road.Stretch);
  EXPECT_FALSE(spawning.TryGetNextSpawnPoint(random)) << "the next one stands beyond what is looked at";
}

TEST(GuardsToCome, LeaveRoomBetweenThemToGetUpAndDoNotHideBehindGifts) {
  GuardWorld road;
  road.Put("stander", 60);
  // Fixed before the runner moves, so that the gift's 90 m count from the same spot as the
  // distances of the points.
  const Vec3 gift = road.Runner().Position() + Forward * 90.f;
  struct {
    float Ahead, Aside;
    // Whether a guard may stand there, with a guard at 60 and a gift at 90 in the middle lane. Ten
    // metres before the guard is too close, but ten before the gift is fine; ten behind the gift
    // is refused and twenty is enough. Three metres aside, neither matters.
    bool Fits;
  } const places[] = {{50, 0, false},  {65, 0, false}, {65, 3, true}, {80, 0, true},
                      {100, 0, false}, {100, 3, true}, {110, 0, true}};
  for (const auto& place : places) road.PutSpawnPoint(place.Ahead, place.Aside);
  const auto points = road.Director->GetAllSpawnPoints();
  road.Step(0.3f);  // places are checked one after the other
  // Some powers turn gifts into guards, so a gift takes up a place, too.
  Instantiate(*assets->Find<PowerPickup>("track/gifts/gift")).Owner().SetPosition(gift);
  for (std::size_t i = 0; i < std::size(places); ++i) {
    // Index 0 is the point of the guard itself, so place i is point i + 1.
    EXPECT_EQ(road.Director->LeavesTimeToReact(*points[i + 1]), places[i].Fits)
        << places[i].Ahead << " " << places[i].Aside;
  }
  // The point at 65 was refused because of the guard at 60. Naming that guard's point as the one
  // to leave out makes it fit.
  EXPECT_TRUE(road.Director->LeavesTimeToReact(*points[2], 1, points[0].get())) << "the guard itself may move there";
}

TEST(GuardsToCome, LeaveTimeToBreakIceThatLiesBeforeThem) {
  GuardWorld road;
  SceneObject& ice = Instantiate(*assets->Find<SceneObject>("track/hazards/ice_a"));
  ice.SetPosition(road.Runner().Position() + Forward * 60.f);
  ice.Add<Obstacle>().SetUp({.IsVolumetric = true}, nullptr);
  // The trigger covers 60.3 to 63.7 m ahead and 1.3 m to each side, so it ends 11.3 m before the
  // points at 75 and leaves the lane at 3 m free.
  TriggerBoxOn(ice, {0, 0.2f, 2}, {2.6f, 0.4f, 3.4f});
  for (const float aside : {0.f, 3.f}) road.PutSpawnPoint(75, aside);
  road.PutSpawnPoint(100);
  const auto points = road.Director->GetAllSpawnPoints();
  road.Step(0.1f);  // places are checked one after the other
  EXPECT_FALSE(road.Director->LeavesTimeToReact(*points[0])) << "a runner who froze would run into the guard";
  EXPECT_TRUE(road.Director->LeavesTimeToReact(*points[1])) << "that lane has no ice";
  EXPECT_TRUE(road.Director->LeavesTimeToReact(*points[2]));
}

TEST(GuardsToCome, StandBehindABendAlsoWhenTheRunnerTakesItInTheOuterLane) {
  GuardWorld road;
  const Vec3 corner = road.Runner().Position() + Forward * 10.f;
  // Three lanes of a road that turns left at the corner, with points 60 m beyond it.
  for (const float inwards : {-3.f, 0.f, 3.f}) {
    road.Director->RegisterNewSpawner(corner + Vec3(-60, 0, inwards), AngleAxis(-90, Up), {}, road.Stretch);
  }
  road.PutSpawnPoint(5);
  // Three metres past the corner is the outer lane of this turn. All three points then have a
  // smaller z than the runner, so comparing z alone would wrongly drop them. The point at 5 m is
  // really behind him.
  ASSERT_TRUE(road.StepUntil([&] { return road.Runner().Position().z > corner.z + 3; }));
  EXPECT_EQ(road.Director->GetAllSpawnPoints().size(), 3u) << "only the one that he has run past is forgotten";
}

TEST(GuardsToCome, StandOnAPieceOfAStretchThatNamesThem) {
  GuardWorld road;
  const auto named = std::make_shared<PrototypeEnemySpawnerPartInstanceData>();
  named->EnemyToSpawn = AssetLink<DataAsset>("guards/shooter");
  const Ref<PartTemplate> place = assets->Find<PartTemplate>("track/parts/guard_place");
  SceneObject& look = road.World.game.Create("Look");
  // The second entry is a null pointer: a place without data of its own.
  for (const auto& data : {named, decltype(named)()}) {
    place->CreatePartInstance({.Part = place, .PartSpecificInitData = data}, road.Stretch.Owner())
        ->LookInstanceComplete(look, nullptr, road.Stretch);
  }
  EXPECT_EQ(road.Director->GetAllSpawnPoints().size(), 2u);
  EXPECT_EQ(road.Director->ListAllEnemies().size(), 1u) << "without a name the run chooses one, or none";
}

TEST(GuardsToCome, AreLoadedForPlacesThatStillStand) {
  GuardWorld road;
  const auto point = std::make_shared<SpawnPoint>(Vec3(0), NoRotation, false, &road.Stretch);
  std::string loaded;
  const auto load = [&](const char* kind) {
    // The loader is a temporary that is gone at the end of this statement, yet the callback comes
    // frames later, so loading must not depend on the loader staying alive.
    EnemyLoaderObject(AssetLink<EnemyConfig>(kind), point, NoRotation,
                      [&](const EnemyConfig& config, const auto& place, Quat) {
                        EXPECT_EQ(place, point);
                        loaded += config.Name() + " ";
                      });
  };
  load("guards/hopper");
  // The callback does not run inside the call, not even for an asset that is at hand.
  EXPECT_EQ(loaded, "");
  road.Step(0.1f);
  EXPECT_EQ(loaded, "hopper ");
  load("guards/stander");
  // The point belongs to this stretch. Destroying it while the load is pending must keep the
  // callback from placing a guard on a road that is gone.
  Destroy(&road.Stretch);
  road.World.Frames(5);
  EXPECT_EQ(loaded, "hopper ");
}

TEST(GuardsToCome, AreListedForDevelopersWithNameAndPlace) {
  GuardWorld road;
  const EnemyBody& first = road.Put("hopper", 40);
  const EnemyBody& second = road.Put("stander", 60);
  EXPECT_EQ(first.Owner().Name(), Format("Enemyhopper{0}", first.Brain().DebugIndex()));
  // Indices count up by one with each guard, which tells guards of one kind apart in the scene.
  EXPECT_EQ(second.Brain().DebugIndex(), first.Brain().DebugIndex() + 1);
  const EnemyDirector::DebugSpawnEventInfo last = road.Director->LastSpawned().GetLast();
  EXPECT_THAT(last.InfoText, testing::StartsWith("stander, "));
  EXPECT_NEAR(last.TrackPositionMeters, 60, 1);
  EXPECT_THAT(road.Director->GetDebugStatus(), testing::HasSubstr("#enemies:2, \n#active spawn points:2,"));
  EXPECT_THAT(road.Director->GetDebugStatus(), testing::HasSubstr("last event:'" + last.InfoText));
}

TEST(GuardsToCome, AreAlsoReadFromOlderFiles) {
  // The older keys fill EnemyTier and EnemyBudget256. The number is taken over as it is: 7 stays 7
  // despite the different name.
  constexpr std::string_view Older = R"({"StarLevels": [{"EnemyChevronLevel": 2, "EnemyBudget128": 7}]})";
  const auto settings = engine::FromJson<EnemyDifficultyExtension>(Older).GetEnemySettings(0);
  EXPECT_EQ(settings.EnemyTier, 2);
  EXPECT_EQ(settings.EnemyBudget256, 7);
}

TEST(GuardsToCome, TakeTurns) {
  TestGame game;
  EnemyTypeQueue queue;
  // An empty queue gives null instead of failing.
  EXPECT_FALSE(queue.GetNext());
  queue.Use({assets->Find<EnemyConfig>("guards/stander"), assets->Find<EnemyConfig>("guards/hopper")});
  std::string names;
  for (int i = 0; i < 4; ++i) names += queue.GetNext()->Name() + " ";
  // The first call gives the second of the two kinds; after that they alternate.
  EXPECT_EQ(names, "hopper stander hopper stander ");
}

TEST(GuardsToCome, HaveBodiesThatStandIn) {
  TestGame game;
  assets->AddText("bodies", R"({"type": "PlaceholderEnemyAssetCollection",
                                "EnemyPrefabs": ["guards/bodies/thief", "guards/bodies/hopper"]})");
  const auto& bodies = *assets->Find<PlaceholderEnemyAssetCollection>("bodies");
  // Without a kind the first body stands in. With a kind the name has to match, and an unknown one
  // gives null rather than the first body.
  EXPECT_EQ(bodies.GetFallbackEnemyPrefab(), bodies.EnemyPrefabs[0]);
  EXPECT_EQ(bodies.GetFallbackEnemyPrefab("hopper"), bodies.EnemyPrefabs[1]);
  EXPECT_FALSE(bodies.GetFallbackEnemyPrefab("rusher"));
}

TEST(Guards, InTheirPoolAreWholeAgainAndFeelNothing) {
  GuardWorld road;
  EnemyBody& guard = road.Put("stander", 20);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  // An amount of 0 still kills, since the call and not the number makes it fatal.
  guard.TakeFatalDamage(Damage(0, {DamageTags::PlayerTag}));
  EXPECT_EQ(guard.GetCurrentHealth(), 0);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().OutOfPlay(); }));
  int changes = 0;
  // Added once the guard is out of play, so the count covers just what happens in the pool.
  guard.OnHealthChanged.Add([&](int, int) { ++changes; });
  guard.TakeDamage(Damage(5));
  // Health is back at 1 and the 5 points of damage have not touched it.
  EXPECT_EQ(guard.GetCurrentHealth(), 1);
  EXPECT_EQ(changes, 0);
}

}  // namespace Vantor::Enemies
