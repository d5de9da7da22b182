/*
 * Runs a keystone and turtle shells along a road in a GuardWorld and checks where they come to
 * rest and whom they affect. A test first lays out guards, spawn points, holes or boxes, then
 * instantiates the prefab and steps the world, because the object chooses its place from what
 * already stands there. Distances given to the world count from the runner, while the checks
 * compare world z. The runner keeps running during the steps, so conditions are awaited with
 * StepUntil rather than after a fixed time.
 */
#include <gtest/gtest.h>

#include "game/game_events.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/guards/shells/turtle_shell_actor.h"
#include "guards/guard_world.h"

namespace Vantor::Enemies {
namespace {

// Makes a hole from one place along the road to the other.
void CutGround(GuardWorld& road, float from, float to) {
  // The road is rebuilt up to this z. A hole that reaches it has no far side.
  constexpr float End = 1000;
  auto grounds = scenes->FindAll<BoxCollider>();
  // The box longest in z is taken for the ground, so call this before putting any longer box into
  // the world.
  BoxCollider& ground = **std::ranges::max_element(grounds, {}, [](const auto* box) { return box->Size().z; });
  const Vec3 size = ground.Size(), place = ground.Owner().Position();
  // The near piece spans z from -10 to the hole. With from = 60 it is 70 long and centred at 25,
  // which gives -10 to 60.
  ground.SetSize({size.x, size.y, from + 10});
  ground.Owner().SetPosition({place.x, place.y, from / 2 - 5});
  // The far piece fills the rest. With to = 64 it is 936 long and centred at 532, which gives 64
  // to 1000.
  if (to < End) road.World.PutBox({place.x, place.y, (to + End) / 2}, {size.x, size.y, End - to});
}

TEST(Keystone, WaitsAheadClearsItsPlaceAndOpensAChoice) {
  GuardWorld road;
  EnemyBody& guard = road.Put("stander", 41);
  road.PutSpawnPoint(45);
  const float place = guard.Brain().SpawnPoint()->Position.z;
  // The stone comes late on purpose: the guard is already less than 26 m away and the other point
  // stands just 4 m behind it.
  ASSERT_TRUE(road.StepUntil([&] { return place - road.Runner().Position().z < 26; }));
  auto& stone = Instantiate(*assets->Find<RelicPseudoEnemyBehaviour>("guards/keystone"));
  road.Step(1);
  EXPECT_NEAR(stone.Owner().Position().z, place, 2) << "no place is free, so it lands on the lane";
  EXPECT_TRUE(stone.Owner().Child("Beacon")->ActiveItself());
  ASSERT_TRUE(road.StepUntil([&] { return road.PerkChoices == 1; }));
  EXPECT_FALSE(guard.Brain().IsThreatening());
  EXPECT_EQ(road.Hearts(), 3);
  // The Ref turns false once the object is destroyed, whereas the plain reference to the stone
  // would dangle after the next step.
  const Ref<SceneObject> object = &stone.Owner();
  road.Step(1);
  EXPECT_FALSE(object);
  // A second look after the stone has gone shows that one stone does not open its choice twice.
  EXPECT_EQ(road.PerkChoices, 1);
}

TEST(Keystone, HidesNoGuard) {
  GuardWorld road;
  road.Put("stander", 45);
  // The guard's own point comes first in the list, so these are points 1 to 3. The one at 35 would
  // put the stone 10 m before the guard at 45, so the stone takes the one at 65.
  for (const float ahead : {35.f, 65.f, 75.f}) road.PutSpawnPoint(ahead);
  const auto points = road.Director->GetAllSpawnPoints();
  auto& stone = Instantiate(*assets->Find<RelicPseudoEnemyBehaviour>("guards/keystone"));
  road.Step(1);
  EXPECT_NEAR(stone.Owner().Position().z, points[2]->Position.z, 0.1f);
  // The stone now occupies the road itself: the point at 75 lies just 10 m behind it.
  EXPECT_FALSE(road.Director->LeavesTimeToReact(*points[3]));
}

TEST(Keystone, StandsBeforeNoHole) {
  GuardWorld road;
  for (const float ahead : {35.f, 65.f}) road.PutSpawnPoint(ahead);
  const auto points = road.Director->GetAllSpawnPoints();
  // The hole starts 15 m behind the first point and is 4 m long, so the second point, 30 m behind
  // the first, lies 11 m beyond its far edge.
  const float hole = points[0]->Position.z + 15;
  CutGround(road, hole, hole + 4);
  auto& stone = Instantiate(*assets->Find<RelicPseudoEnemyBehaviour>("guards/keystone"));
  road.Step(1);
  EXPECT_NEAR(stone.Owner().Position().z, points[1]->Position.z, 0.1f);
}

TEST(Keystone, ComesAgainWhenItWasMissed) {
  GuardWorld road;
  // Three metres aside, so the runner passes the stone instead of touching it.
  road.PutSpawnPoint(40, 3);
  auto& stone = Instantiate(*assets->Find<RelicPseudoEnemyBehaviour>("guards/keystone"));
  road.Step(1);
  ASSERT_TRUE(road.StepUntil([&] { return stone.Owner().Position().z < road.Runner().Position().z - 2; }));
  EXPECT_FALSE(stone.Owner().Child("Beacon")->ActiveItself()) << "its beam shows the way to nothing";
  // The missed stone needs a new point ahead to move to.
  road.PutSpawnPoint(60);
  road.Step(2);
  EXPECT_GT(stone.Owner().Position().z, road.Runner().Position().z + 20);
}

TEST(Shells, LandAheadSlideThroughGuardsAndEndAtAWall) {
  GuardWorld road;
  EnemyBody& guard = road.Put("stander", 100);
  // The guard has to be threatening first, or the later wait for it to stop would succeed without
  // the shell.
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  // The wall's front face is at z = 149.5, and the shell has to vanish within 3 m of 147.
  road.World.PutBox({0, 1, 150}, {9, 2, 1});
  auto& shell = Instantiate(*assets->Find<TurtleShellActor>("guards/shell"));
  bool hasGone = false;
  shell.Disappeared.Add([&](TurtleShellActor&) { hasGone = true; });
  shell.JumpToValidTrackSpot(true, 10.f, 12.f, 0.5f);
  ASSERT_TRUE(road.StepUntil([&] { return shell.Mode() == TurtleShellActor::MoveMode::Sliding; }));
  ASSERT_TRUE(road.StepUntil([&] { return !guard.Brain().IsThreatening(); }));
  EXPECT_TRUE(road.StepUntil([&] { return hasGone; }));
  EXPECT_NEAR(shell.Owner().Position().z, 147, 3);
}

TEST(Shells, SlideOnAlongTheRoadThatTheRunnerHasTurnedIntoMeanwhile) {
  GuardWorld road;
  auto& shell = Instantiate(*assets->Find<TurtleShellActor>("guards/shell"));
  shell.Owner().SetPosition({-6, 0, 0});  // beside the runner's way
  shell.JumpToValidTrackSpot(true, 20.f, 24.f, 0.5f);
  road.Step(0.2f);
  // The road is swapped before the slide begins, so the shell must take its direction from the
  // road as it is on landing, not from the one at the jump.
  road.World.motor().SetTrackLaneFollower(std::make_shared<StraightRoad>(0.f, Right));
  ASSERT_TRUE(road.StepUntil([&] { return shell.Mode() == TurtleShellActor::MoveMode::Sliding; }));
  // A forward x above 0.99 allows about 8 degrees of deviation from the new road.
  EXPECT_GT(shell.Owner().Forward().x, 0.99f);
}

TEST(Shells, BreakObstaclesForThePlayerOnceTheyHaveLanded) {
  GuardWorld road;
  int byPlayer = 0, byShell = 0;
  GameEventSystem::ListenFor(GameEvents::DestroyObstacle, [&](const IGameEventData*) { ++byPlayer; });
  GameEventSystem::ListenFor(GameEvents::ObstacleDestroyedByTurtleShell, [&](const IGameEventData*) { ++byShell; });
  const float start = road.Runner().Position().z;
  // The first hurdle stands at 22 m, between the 20 and 24 given to the jump. The others stand
  // farther along the road.
  for (const Vec3 place : {Vec3(3, 0.35f, start + 22), Vec3(0, 0.35f, start + 60), Vec3(0, 0.35f, start + 70)}) {
    SceneObject& hurdle = road.World.PutBox(place, {2.4f, 0.7f, 0.5f}, Layer::Obstacle).Owner();
    hurdle.Add<Obstacle>().SetUp({}, assets->Find<PartTemplate>("track/parts/hurdle"));
  }
  auto& shell = Instantiate(*assets->Find<TurtleShellActor>("guards/shell"));
  shell.Owner().SetPosition({-6, 0, start});  // beside the runner's way
  shell.JumpToValidTrackSpot(true, 20.f, 24.f, 0.1f);
  // Ten metres past the last hurdle, so all three have been met before counting.
  ASSERT_TRUE(road.StepUntil([&] { return shell.Owner().Position().z > start + 80; }));
  // Two and one add up to the three hurdles, so a hurdle reported through both events would fail
  // here.
  EXPECT_EQ(byPlayer, 2);
  EXPECT_EQ(byShell, 1);
}

TEST(Shells, WaitAtAHoleUntilThereIsRoadBehindIt) {
  GuardWorld road;
  const float hole = road.Runner().Position().z + 60;
  CutGround(road, hole, 1000);
  // The pit starts at the edge of the ground and its top is level with the road, at y = 0.
  SceneObject& pit = road.World.PutBox({0, -1, hole + 50}, {9, 2, 100}, Layer::Obstacle, true).Owner();
  pit.Add<Obstacle>().SetUp({}, assets->Find<PartTemplate>("track/parts/hole"));
  auto& shell = Instantiate(*assets->Find<TurtleShellActor>("guards/shell"));
  shell.JumpToValidTrackSpot(true, 20.f, 24.f, 0.1f);
  road.Step(2);
  EXPECT_NEAR(shell.Owner().Position().z, hole, 1);
  EXPECT_NEAR(shell.Owner().Position().y, 0, 0.1f);
  // The new road begins 40 m behind the edge and runs to 160 m, with its top at y = 0 again.
  // Passing hole + 60 means that the shell has crossed the gap and gone 20 m on.
  road.World.PutBox({0, -0.5f, hole + 100}, {9, 1, 120});
  EXPECT_TRUE(road.StepUntil([&] { return shell.Owner().Position().z > hole + 60; }, 2));
}

}  // namespace
}  // namespace Vantor::Enemies
