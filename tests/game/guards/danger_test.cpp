/*
 * Tests the guards on the straight road of GuardWorld: how the danger level rises and drains, how
 * the chaser comes, follows and leaves with it, where guards may appear and how shots are aimed.
 * The danger level is changed through static calls of EnemyGameplayManager, and the chaser answers
 * in the frames after them, so a test steps the road before it looks. Some tests at the end need
 * no road and check only the settings or the arithmetic.
 */
#include <gtest/gtest.h>

#include "engine/text/format.h"
#include "game/enemies/game_escalation_data.h"
#include "game/game_events.h"
#include "game/guards/shots/intercept_math.h"
#include "game/track/obstacles/obstacle.h"
#include "guards/guard_world.h"

namespace Vantor::Enemies {
namespace {

using Mode = ChaserEnemyBehaviour::MovementMode;

TEST(Danger, RisesStepByStepAndDrainsWithTime) {
  GuardWorld road;
  const auto& danger = *road.Director;
  EnemyGameplayManager::RaiseDangerLevel(0.5f);  // 0.5 rounds to the even number
  EXPECT_EQ(danger.DangerLevel(), 0);
  road.Step(1);
  EnemyGameplayManager::RaiseDangerLevel(1.5f);
  EXPECT_EQ(danger.DangerLevel(), 2);
  // The level stops at 5, however much is added.
  EnemyGameplayManager::RaiseDangerLevel(100);
  EXPECT_EQ(danger.DangerLevel(), 5);
  EnemyGameplayManager::SetDangerLevelTo(2);
  road.Step(17);
  EnemyGameplayManager::RaiseDangerLevel(0);  // the level's time begins anew
  road.Step(17);
  EXPECT_EQ(danger.DangerLevel(), 2);
  // Level 2 lasts more than 17 and at most 19 seconds. Had raising by 0 not begun its time anew,
  // it would have ended during the second 17.
  road.Step(2);
  EXPECT_EQ(danger.DangerLevel(), 1);
  // Level 1 began somewhere in the last two seconds and outlives 19 more, so it lasts longer than
  // level 2.
  road.Step(19);
  EXPECT_EQ(danger.DangerLevel(), 1);
  road.Step(2);
  EXPECT_EQ(danger.DangerLevel(), 0);
}

TEST(Danger, OfADeadRunnerCanOnlyBeCleared) {
  GuardWorld road;
  road.Step(1);
  EnemyGameplayManager::RaiseDangerLevel(2);
  road.Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}));
  EnemyGameplayManager::RaiseDangerLevel();
  EXPECT_EQ(road.Director->DangerLevel(), 2);
  EnemyGameplayManager::SetDangerLevelTo(0);
  EXPECT_EQ(road.Director->DangerLevel(), 0);
}

TEST(Danger, BringsAChaserThatTramplesTheObstaclesBehindTheRunner) {
  GuardWorld road;
  road.Step(1);
  const auto* const piece = assets->Find<ObstaclePartTemplate>("track/parts/block");
  const float z = road.Runner().Position().z + 25;
  // The box is 1 m wide and covers x from 0.6 to 1.6, beside the middle of the lane, for the
  // chaser to run into.
  SceneObject& block = road.World.PutBox({1.1f, 1, z}, {1, 2, 1}, Layer::Obstacle).Owner();
  block.Add<Obstacle>().SetUp(piece->Instantiate("block"), piece);
  EnemyGameplayManager::SetDangerLevelTo(1);
  // Stops in the very frame in which the block breaks, so the next check compares where the runner
  // was at that moment.
  road.StepUntil([&] { return !block.ActiveItself(); }, 4);
  EXPECT_GT(road.Runner().Position().z, z) << "it clears his way";
  EXPECT_FALSE(block.ActiveItself());
}

TEST(Danger, BringsTheKeeperBehindTheRunnerAndLeavesHimThere) {
  GuardWorld road;
  road.Step(1);
  int looksBack = 0;
  GameEventSystem::ListenFor(GameEvents::RunnerLookBack, [&](const IGameEventData*) { ++looksBack; });
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(2);
  ASSERT_TRUE(road.Chase->Chaser());
  ChaserEnemyBehaviour& chaser = *road.Chase->Chaser();
  // The listeners are added when the chaser is already arriving, so the text begins with the lane
  // change and "arrives" appears only for his second coming.
  std::string told;
  chaser.StartArriving.Add([&] { told += "arrives "; });
  chaser.StartActive.Add([&] { told += "active "; });
  chaser.EndActive.Add([&] { told += "over "; });
  chaser.StartDeparting.Add([&] { told += "leaves "; });
  chaser.LaneChangeRight.Add([&] { told += "right "; });
  chaser.BeginRageMode.Add([&] { told += "rages "; });
  EXPECT_EQ(chaser.CurrentMovementMode(), Mode::Arriving);
  EXPECT_EQ(looksBack, 1);
  const auto behind = [&] { return road.Runner().Position().z - chaser.Owner().Position().z; };
  const float lag = road.Runner().ForwardSpeed() / 10;  // metres that he needs to keep up with the runner
  EXPECT_NEAR(behind(), chaser.FollowDistance() + lag, 0.4f);
  EXPECT_NEAR(chaser.Owner().Position().y, 0, 0.1f);
  road.World.Do(StandardRunnerAction::ChangeLaneRight);
  road.Step(1);
  EXPECT_NEAR(chaser.Owner().Position().x, 3, 0.2f);
  // Level 2 makes him rage, but he goes on arriving, and the return to 1 reports nothing.
  for (const int level : {2, 1}) {
    EnemyGameplayManager::SetDangerLevelTo(level);
    road.Step(0.1f);
  }
  EXPECT_EQ(chaser.CurrentMovementMode(), Mode::Arriving);
  // The mode is changed by hand here. The distance to the runner must be the same in both modes.
  chaser.ChangeMode(Mode::Active);
  road.Step(1);
  EXPECT_NEAR(behind(), chaser.FollowDistance() + lag, 0.4f);
  EnemyGameplayManager::SetDangerLevelTo(0);
  road.Step(0.1f);
  // Once sent away he must stay where he is and not follow the runner unseen.
  const Vec3 left = chaser.Owner().Position();
  road.Step(2);
  EXPECT_EQ(chaser.Owner().Position(), left);
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(1);
  EXPECT_LT(behind(), 6);
  EXPECT_EQ(told, "right right rages active over leaves arrives ");
}

TEST(Danger, SendsTheChaserThatStandsInTheSceneAlready) {
  GuardWorld road;
  // Made from the same template that GuardWorld hands to its chaser manager. The manager has to
  // take this one instead of creating a second.
  const auto& own = Instantiate(*assets->Find<ChaserEnemyBehaviour>("guards/chaser"));
  road.Step(1);
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(2);
  EXPECT_EQ(road.Chase->Chaser().Get(), &own);
  EXPECT_EQ(own.CurrentMovementMode(), Mode::Arriving);
}

TEST(Danger, SendsTheKeeperAwayEvenWhenAListenerFails) {
  GuardWorld road;
  road.Step(1);
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(1);
  ASSERT_TRUE(road.Chase->Chaser());
  int departures = 0;
  // Arriving ends before departing starts, so this exception is thrown in the middle of the change
  // of modes. The departure must still be reported, and only once.
  road.Chase->Chaser()->EndArriving.Add([] { throw std::runtime_error("Test"); });
  road.Chase->Chaser()->StartDeparting.Add([&] { ++departures; });
  EnemyGameplayManager::SetDangerLevelTo(0);
  road.Step(0.1f);
  EXPECT_EQ(departures, 1);
}

TEST(Danger, TheChaserRunsRoundACaughtRunnerAndLooksAtHim) {
  GuardWorld road;
  road.Step(1);
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(2);
  ASSERT_TRUE(road.Chase->Chaser());
  const SceneObject& chaser = road.Chase->Chaser()->Owner();
  road.Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}));
  road.Chase->OnPawnDeath();
  for (int frame = 0; frame < 40; ++frame) {
    const Vec3 before = chaser.Position();
    road.Frame();
    // At 60 frames a second 0.4 m a frame is 24 m/s, so he may run fast but not be set down in
    // another place.
    EXPECT_LT(Distance(chaser.Position(), before), 0.4f) << "it jumps in frame " << frame;
  }
  const Vec3 toRunner = road.Runner().Position() - chaser.Position();
  // A negative z means that the chaser has got more than a metre ahead of the runner and looks
  // back at him.
  EXPECT_LT(toRunner.z, -1) << "beside him, most of it would lie outside of a narrow picture";
  EXPECT_GT(Dot(chaser.Forward(), Normalized(toRunner)), 0.8f);
  road.Chase->HideChaserInstant();
  road.Step(0.1f);
  EXPECT_LT(chaser.Position().y, -100) << "it waits beside him while he gets up again";
}

TEST(Danger, TheChaserBreaksWhatItsBodyMeetsOnTheWayToACaughtRunner) {
  GuardWorld road;
  road.Step(1);
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.World.Do(StandardRunnerAction::ChangeLaneRight);
  road.Step(2);
  const auto* const piece = assets->Find<ObstaclePartTemplate>("track/parts/curtain");
  const float behind = road.Runner().Position().z - 3;  // its head is past the curtain, but not its back
  // The curtain spans x from -1.5 to 1.5 round the middle lane. Runner and chaser are in the right
  // one at x 3, so it is met only on the way round the runner.
  SceneObject& curtain = road.World.PutBox({0, 2.5f, behind}, {3, 2.2f, 0.5f}, Layer::Obstacle, true).Owner();
  curtain.Add<Obstacle>().SetUp(piece->Instantiate("curtain"), piece);
  road.Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}));
  road.Chase->OnPawnDeath();
  road.Step(0.5f);
  EXPECT_FALSE(curtain.ActiveItself());
}

TEST(Danger, FollowsOnTheRoadAndNotOnTriggers) {
  GuardWorld road;
  // The top of the box is at 0.8. A chaser who took it for ground would run there and not at
  // height 0.
  road.World.PutBox({0, 0.4f, 50}, {9, 0.8f, 100}, Layer::Default, true);  // lower than the runner, as above a jump pad
  road.Step(1);
  EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(2);
  ASSERT_TRUE(road.Chase->Chaser());
  EXPECT_NEAR(road.Chase->Chaser()->Owner().Position().y, 0, 0.1f);
}

TEST(Danger, GrowsWithTheRun) {
  TestGame game;
  // Each asset is named after its FollowDistance, so the distance read below tells which one is in
  // use.
  for (const char* metres : {"5", "4", "3"}) {
    assets->AddText(metres,
                    Format(R"({{"type": "ChaserEnemySettingsAsset", "Data": {{"FollowDistance": {0}}}}})", metres));
  }
  assets->AddText("stages", R"({"type": "GameEscalationData", "DifficultyEntries": [
      {"Meters": 500, "ChaserConfig": "5"}, {"Meters": 300, "ChaserConfig": "4"},
      {"Meters": 100, "ChaserConfig": "3"}]})");
  auto& stages = *assets->Find<GameEscalationData>("stages");
  // Meters is the length of a stage and not its start: the second begins at 500 and still holds at
  // 799. The call with 10 shows that stages never go back, and the last one has no end. Only
  // Initialize returns to the first.
  for (const auto& [metres, distance] :
       {std::pair(499, 5.f), {500, 4.f}, {799, 4.f}, {10, 4.f}, {5000, 3.f}, {5001, 3.f}}) {
    stages.UpdateEnemyStats(metres);
    EXPECT_EQ(stages.GetCurrentChaserStats().FollowDistance, distance) << metres;
  }
  stages.Initialize();
  EXPECT_EQ(stages.GetCurrentChaserStats().FollowDistance, 5);
}

// ---- where guards may stand ----

TEST(SpawnPoints, AreFoundByLaneHeightAndDistance) {
  GuardWorld road;
  // Points keep the order of registration, so points[0] to points[4] are these places from left to
  // right.
  for (const Vec3 place : {Vec3(0, 0, 10), {2.99f, 0, 20}, {3, 0, 12}, {0, 4, 15}, {0, 0, 30}}) {
    road.Director->RegisterNewSpawner(place, NoRotation, {}, road.Stretch);
  }
  const auto& points = road.Director->GetAllSpawnPoints();
  points[4]->Occupied = true;
  const auto search = [] { return SpawnPointSearch(Vec3(0)); };
  EXPECT_EQ(search().GetNearest(), points[0]);
  EXPECT_EQ(search().AddMinDistanceRequirement(11).GetNearest(), points[2]);
  // The same lane means less than 3 m aside: 2.99 passes and 3 does not. Of the two points left
  // that are free, the one at height 4 is nearer, until the height requirement rules it out.
  EXPECT_EQ(search().AddMinDistanceRequirement(11).AddSameLaneRequirement().GetNearest(), points[3]);
  EXPECT_EQ(search().AddMinDistanceRequirement(11).AddSameLaneRequirement().AddHeightRequirement(3).GetNearest(),
            points[1]);
  // Only the point at 30 is far enough, and it is occupied.
  EXPECT_EQ(search().AddMinDistanceRequirement(21).AddVacancyRequirement().GetNearest(), nullptr);
  // Distance counts along the road: points[2] is 3 m aside but only 2 m further on. The point at
  // the place of the search itself is not returned.
  EXPECT_EQ(SpawnPointSearch(Vec3(0, 0, 10)).AddMaxDistanceRequirement(2).GetNearest(), points[2]);
  EXPECT_EQ(search().AddDistanceRequirement(15).GetAll(true).size(), 3u);
  EXPECT_EQ(search().Where([](const SpawnPoint& point) { return point.Position.y > 0; }).GetNearest(), points[3]);
  const auto isBackThere = [](const SpawnPoint& point, const SpawnPointSearch::Context& context) {
    return Dot(point.Position - context.ReferencePoint, context.TrackForward) < 0;
  };
  EXPECT_EQ(SpawnPointSearch(points[2]->Position).Where(isBackThere).GetNearest(), points[0]);
}

TEST(SpawnPoints, BehindABendAreAsFarAsTheRoadIsLongAndNotAtTheCorner) {
  struct {
    float Ahead, Aside;
    // The first and the last case both make 75 m of road, but the last lies just 15 m beyond the
    // corner and gets no guard. The second makes 140 m, which is too far.
    std::size_t Guards;
  } const bends[] = {{30, 45, 1}, {30, 110, 0}, {60, 15, 0}};
  for (const auto& [ahead, aside, guards] : bends) {
    GuardWorld road;
    EnemyGameplayManager::SetDangerLevelTo(1);  // set later, it would keep the road ahead free of guards
    road.Step(1);
    // Ground for the side road, with its top at height 0. The three points on it stand close
    // together, and at most one may get a guard.
    road.World.PutBox({aside, -0.5f, 60}, {20, 1, 100});
    for (const float further : {0.f, 2.f, 4.f}) road.PutSpawnPoint(ahead, aside + further);
    road.Step(0.2f);
    EXPECT_EQ(road.Director->ListAllEnemies().size(), guards) << ahead << " and " << aside;
  }
}

TEST(Shots, KnowBothSolutionsOfAQuadraticEquation) {
  // The root of 4 + 96 is 10, so the solutions are (2 + 10) / 4 = 3 and (2 - 10) / 4 = -2. With a
  // first factor of 0 the equation is linear, 2x = 8, and Plus holds its single solution.
  const auto roots = InterceptMath::GetQuadratic(2, -2, -12);
  ASSERT_TRUE(roots);
  EXPECT_FLOAT_EQ(roots->Plus, 3);
  EXPECT_FLOAT_EQ(roots->Minus, -2);
  EXPECT_FLOAT_EQ(InterceptMath::GetQuadratic(0, 2, -8)->Plus, 4);
  EXPECT_FALSE(InterceptMath::GetQuadratic(1, 0, 1));
}

TEST(Shots, AimWhereAMovingTargetWillBe) {
  const auto meet = [](Vec3 target, Vec3 velocity, float speed) {
    return InterceptMath::Get2DInterceptPoint(target, velocity, Vec3(0), speed);
  };
  const Vec3 met = meet({0, 1, 30}, {10, 0, 0}, 20);
  EXPECT_NEAR(Length(ProjectOnPlane(met, Up)) / 20, met.x / 10, 1e-3f);  // both arrive at the same time
  EXPECT_EQ(meet({0, 1, 30}, Vec3(0), 20), Vec3(0, 1, 30));
  EXPECT_EQ(meet({0, 1, 30}, {0, 0, 30}, 20), Vec3(0, 1, 30));  // the runner is too fast to be met
  // Target and shot approach each other at 20 m/s each and meet halfway after 0.75 s. Equal speeds
  // make the quadratic term vanish.
  EXPECT_NEAR(meet({0, 0, 30}, {0, 0, -20}, 20).z, 15, 1e-3f);
}

}  // namespace
}  // namespace Vantor::Enemies
