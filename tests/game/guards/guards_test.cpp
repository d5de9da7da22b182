/*
 * Plays short scenes on a test road to pin down how guards appear, warn, attack, leap, are beaten
 * and pay out. Most tests build a fresh GuardWorld, put guards on it by kind and distance, and
 * step frames until a condition holds, then check hearts, movement modes, danger, tallies or
 * projectiles. Places to leap to exist where a test puts spawn points, so leaving them out or
 * adding them late is part of a scene. Listeners are attached before the frames that should
 * trigger them, and an ASSERT on a wait keeps later checks from judging a scene that never came
 * about.
 */
#include <gtest/gtest.h>

#include <set>

#include "allocations.h"
#include "engine/animation/animation_player.h"
#include "engine/loop/time.h"
#include "framework/events/game_event_tallies.h"
#include "game/coins/coin_pickup.h"
#include "game/game_events.h"
#include "game/guards/enemy_brain_asset.h"
#include "game/guards/enemy_library.h"
#include "game/guards/moves/hop_movement.h"
#include "game/guards/moves/road_probe.h"
#include "game/guards/shots/enemy_projectile.h"
#include "game/runner/pet_food/pet_food_manager.h"
#include "game/track/gifts/power_pickup.h"
#include "game/track/obstacles/obstacle.h"
#include "guards/guard_world.h"
#include "runner/camera/film.h"

namespace Vantor::Enemies {
namespace {

using enum StandardRunnerAction;

// Positive while the guard is in front, negative once the runner has passed it. Only z counts, so
// a guard three metres aside but level with the runner gives 0.
float AheadOf(const GuardWorld& road, const EnemyBody& guard) {
  return guard.Owner().Position().z - road.Runner().Position().z;
}

// ---- coming and going ----

std::set<std::string> KindsOfUsualRoads() {
  const TestGame game;
  std::set<std::string> kinds;
  for (const auto& tier : assets->Find<WeightedEnemyLibraryAsset>("guards/everywhere")->EnemiesByTier) {
    for (const auto& guard : tier.Enemies) kinds.insert(guard.ConfigAsset->Name());
  }
  return kinds;
}

TEST(Guards, StandInSightAndWarnLongBeforeTheyHurt) {
  for (const std::string& kind : KindsOfUsualRoads()) {
    GuardWorld road;
    // The faster the runner, the less time a guard has to show itself. At 21 metres per second the
    // 1.5 seconds asked for below are 31.5 metres of road.
    road.World.motor().SetNaturalRunnerSpeed(21);
    EnemyBody& guard = road.Put(kind, 100);
    bool hasWarned = false;
    // The flag is not taken back, so the time counted as warned runs from the first warning to the
    // end of the loop, not just while a warning is playing.
    guard.PrepAttackFeedback.Add([&] { hasWarned = true; });
    ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().MoveMode() == EnemyBrain::MovementMode::Approaching; }));
    float seconds = 0, warned = 0;
    // Ends at the first lost heart or once the runner is level with the guard, whichever comes
    // first. Each frame counts as a sixtieth of a second, so 1.5 seconds are 90 frames.
    for (; road.Hearts() == 3 && AheadOf(road, guard) > 0; seconds += 1 / 60.f) {
      road.Frame();
      if (hasWarned) warned += 1 / 60.f;
    }
    EXPECT_GE(seconds, 1.5f) << kind;
    if (road.Hearts() < 3) EXPECT_GE(warned, 0.5f) << kind;  // a thief takes no heart
  }
}

TEST(Guards, HurtNobodyFromWhereTheyCouldNotBeSeen) {
  for (const char* kind : {"stander", "hopper", "rusher", "shooter", "barrel_thrower"}) {
    GuardWorld road;
    const Film film(road.World);
    road.World.motor().SetNaturalRunnerSpeed(21);
    const EnemyBody& guard = road.Put(kind, 60);
    constexpr float Headroom = 1.9f;  // metres; the runner fits below the wall, which hides everything from the camera
    // The box is given by its centre and size: a centre at 1.9 + 4 = 5.9 and a height of 8 put its
    // lower edge at 1.9 and its upper edge at 9.9. The guard stands beyond it.
    road.World.PutBox({0, Headroom + 4, 36}, {40, 8, 0.5f});
    ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < -1; })) << kind;
    EXPECT_EQ(road.Hearts(), 3) << kind;
    // Hearts alone would not show a shot that missed, so the guard must not have a projectile on
    // the road either.
    EXPECT_TRUE(road.Director->ListAllProjectiles().empty()) << kind;
  }
}

TEST(Guards, AreNotHiddenByTheirArmour) {
  GuardWorld road;
  const Film film(road.World);
  // The armour is a collider on the Obstacle layer that encloses the guard. A check of sight that
  // took it for an obstacle would find the guard hidden by itself and keep it from hurting. Both
  // assets have to be added before Put asks for the config by name.
  assets->AddText("guards/bodies/armoured", R"({"type": "Template", "extends": "guards/bodies/stander", "root": {
    "children": [{"name": "Armour", "layer": "Obstacle", "components": [{"type": "BoxCollider", "Size": [2, 3, 2]}]}]}})");
  assets->AddText("guards/armoured", R"({"type": "EnemyConfig", "EnemyPrefab": "guards/bodies/armoured",
                                         "DamageToPlayerOnTouch": {"Entry": {"ID": 8}}})");
  const EnemyBody& guard = road.Put("armoured", 45);
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < 3; }));
  EXPECT_TRUE(guard.Brain().MayHurt());
}

TEST(Guards, GiveUpOrJumpAheadOnceTheRunnerHasPassedThem) {
  GuardWorld road;
  EnemyBody& stander = road.Put("stander", 45, -3);
  EnemyBody& shooter = road.Put("shooter", 45, 3);
  // All these places are in the shooter's lane, x = 3. The shooter needs one to leap to, while the
  // stander is expected to vanish although places are free.
  for (float ahead = 50; ahead < 160; ahead += 10) road.PutSpawnPoint(ahead, 3);
  road.World.Do(Jump);
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, stander) < -2; }));
  EXPECT_FALSE(stander.Owner().ActiveInScene());
  // Leaves the shooter time to land; while it still flies it is in knockback and the checks below
  // would come too early.
  road.Step(1);
  EXPECT_GT(AheadOf(road, shooter), 20);
  EXPECT_TRUE(shooter.Brain().IsThreatening());
  EXPECT_EQ(road.Director->DangerLevel(), 1);  // raised by a shooter that the runner had passed
  // A guard that gives up is not a beaten one, so it must not count as a kill.
  EXPECT_EQ(GameEventTallies::GetLifetimeCount(GameEvents::EnemyKilled), 0);
}

TEST(Guards, DoNotLeapAheadFromBehindTheCamera) {
  for (const char* kind : {"shooter", "hopper", "thief"}) {
    GuardWorld road;
    const EnemyBody& guard = road.Put(kind, 45, 3);
    // Also ends when the guard has gone out of play, because a kind that gives up earlier passes
    // the test as well.
    ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < -7.5f || guard.Brain().OutOfPlay(); }));
    road.PutSpawnPoint(60, 3);  // until now the guard had no place to leap to
    road.Frame();
    EXPECT_NE(guard.Brain().MoveMode(), EnemyBrain::MovementMode::Knockback) << kind;
  }
}

TEST(Guards, LeapAheadInFullSizeAndEachToALaneOfItsOwn) {
  GuardWorld road;
  const EnemyBody &left = road.Put("shooter", 45, -3), &right = road.Put("shooter", 45, 3);
  // These places lie in the middle lane, three metres aside from both shooters, so both would pick
  // the same one if they did not heed each other. The places at x = 3 further on give one of them
  // an alternative.
  for (float ahead = 50; ahead < 200; ahead += 10) road.PutSpawnPoint(ahead);  // the nearest for both
  for (float ahead = 150; ahead < 200; ahead += 10) road.PutSpawnPoint(ahead, 3);
  road.World.Do(Jump);
  const auto flies = [](const EnemyBody& guard) {
    return guard.Brain().MoveMode() == EnemyBrain::MovementMode::Knockback;
  };
  // Both have to be in the air in the same frame; otherwise one could have landed before the other
  // chose, and the choice would prove less.
  ASSERT_TRUE(road.StepUntil([&] { return flies(left) && flies(right); }));
  for (; flies(left) || flies(right); road.Frame()) {
    EXPECT_EQ(left.Owner().LocalScale(), Vec3(1));
    EXPECT_EQ(right.Owner().LocalScale(), Vec3(1));
  }
  // Lanes are 3 metres apart, so a gap of more than 2 means different lanes, with room for small
  // errors in landing.
  EXPECT_GT(std::abs(left.Owner().Position().x - right.Owner().Position().x), 2);
}

TEST(Guards, RaiseNoDangerWhenTheRunnerGetsUpAgainBeyondThem) {
  GuardWorld road;
  const EnemyBody& shooter = road.Put("shooter", 25, 3);
  ASSERT_TRUE(road.StepUntil([&] { return shooter.Brain().IsThreatening(); }));
  road.Runner().SetPaused(true);
  // The shooter stands at x = 3, so the offset puts the runner at x = 0, in the middle lane and 4
  // metres beyond the guard. He is set down there without having run past it, which is why the
  // danger must stay at 0.
  road.Runner().TeleportToPosition(shooter.Owner().Position() + Vec3(-3, 0, 4));
  road.Step(0.5f);
  road.Runner().SetPaused(false);
  road.Step(1);
  EXPECT_EQ(road.Director->DangerLevel(), 0);
}

TEST(Guards, RaiseNoDangerFromAnotherRoad) {
  GuardWorld road;
  // At 52 metres aside the shooter is far from the three lanes. Running past its z must not count
  // as passing it, unlike with the shooter at x = 3 that raises the danger in an earlier test.
  const EnemyBody& shooter = road.Put("shooter", 45, 52);
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, shooter) < -10; }));
  EXPECT_EQ(road.Director->DangerLevel(), 0);
}

TEST(Guards, BesideTheOtherWayOfAForkStayUntilTheCameraHasTurnedAway) {
  GuardWorld road;
  const EnemyBody& guard = road.Put("stander", 45, 45);
  // A stander beside the runner's own lane is gone when it is 2 metres behind. This one, 45 metres
  // aside, must still be there at 25 metres behind and be gone by 45.
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < -25; }));
  EXPECT_TRUE(guard.Owner().ActiveInScene());
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < -45; }));
  EXPECT_FALSE(guard.Owner().ActiveInScene());
}

TEST(Guards, StandStillBehindTheResultOfARun) {
  GuardWorld road;
  const Film film(road.World);
  road.Step(1);
  EnemyGameplayManager::RaiseDangerLevel();  // brings the chaser, too
  EnemyBody& rusher = road.Put("rusher", 60, -3);
  road.Put("shooter", 60, 3);
  ASSERT_TRUE(road.StepUntil([&] { return !road.Director->ListAllProjectiles().empty(); }));
  const SceneObject& shot = road.Director->ListAllProjectiles().front()->Owner();
  // Copies, taken before the run ends, so that they can be compared with the live positions
  // afterwards. The comparison is exact: a rusher or shot that moved even slightly in the 60
  // frames fails the test.
  const Vec3 rushed = rusher.Owner().Position(), flown = shot.Position();
  IRunnerGameLifetime::SetActiveInstance(nullptr);  // the result is shown
  // The beating comes after the end of the run on purpose: not even this may set the rusher in
  // motion.
  rusher.TakeFatalDamage();
  road.World.Frames(60);
  EXPECT_EQ(rusher.Owner().Position(), rushed);
  EXPECT_EQ(shot.Position(), flown);
}

// ---- who hurts whom ----

TEST(Guards, TurnOverWhenBeatenAndComeBackOnTheirFeet) {
  GuardWorld road;
  const EnemyBody& beaten = road.Put("stander", 22);
  // The figure is turned, not the guard's own object, so its up vector tells the pose: y is 1 when
  // it stands and -1 when it is on its head.
  const SceneObject& figure = beaten.Owner().FindInChildren<FigureRenderer>()->Owner();
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, beaten) < 4; }));
  road.World.Do(Slide);
  EXPECT_TRUE(road.StepUntil([&] { return figure.Up().y < -0.99f; }));
  ASSERT_TRUE(road.StepUntil([&] { return road.Director->ListAllEnemies().empty(); }));
  // The same address shows that the body is used again. Only then does the figure found at the
  // start belong to the new guard, and the last check tells whether its pose was reset.
  ASSERT_EQ(&road.Put("stander", 45), &beaten) << "it comes from the pool";
  EXPECT_GT(figure.Up().y, 0.99f);
}

TEST(Guards, ThatSomethingElseDestroysAreForgotten) {
  GuardWorld road;
  // No reference to the body is kept, since it must not be used once its object is destroyed. The
  // director's list has to drop it without the guard having been beaten or passed.
  Destroy(&road.Put("stander", 45).Owner());
  road.Step(0.1f);
  EXPECT_TRUE(road.Director->ListAllEnemies().empty());
}

TEST(Guards, AreBeatenAndPaidForEvenWhenTheirSoundsAndEffectsFail) {
  GuardWorld road;
  EnemyBody& guard = road.Put("stander", 45);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  for (Event<>* const feedback : {&guard.DamagedByPlayerFeedback, &guard.DeathFeedback, &guard.KilledByPetFeedback,
                                  &guard.KilledByPlayerFeedback}) {
    // Each listener throws, so an exception that escaped from the first would skip the rest of the
    // defeat. The guard must end up Defeated and be counted once all the same.
    feedback->Add([] { throw std::runtime_error("Test"); });
  }
  guard.OnHealthChanged.Add([](int, int) { throw std::runtime_error("Test"); });
  // The damage amount is 0 and still has to beat the guard, because the call is fatal by itself.
  EXPECT_NO_THROW(guard.TakeFatalDamage(Damage(0, {DamageTags::PetTag})));
  EXPECT_EQ(guard.Brain().MoveMode(), EnemyBrain::MovementMode::Defeated);
  road.Frame();
  EXPECT_EQ(GameEventTallies::GetLifetimeCount(GameEvents::EnemyKilled), 1);
}

TEST(Guards, AreKickedByARunnerWhoSlidesAtThem) {
  for (const float aside : {0.f, 3.f}) {
    GuardWorld road;
    const EnemyBody& guard = road.Put("stander", 45, aside);
    int kicks = 0;
    road.Runner().OnFrontAttackStarted.Add([&] { ++kicks; });
    ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < 8; }));
    road.World.Do(Slide);
    road.Step(0.1f);
    // Compares a count with a condition that is 1 or 0: exactly one kick for the guard in the
    // runner's lane, and none for the one at x = 3.
    EXPECT_EQ(kicks, aside == 0);
  }
}

// One row of the table in the test below: how the runner meets a stander and what must come of it.
struct Meeting {
  const char* Name;
  // Empty when the runner simply runs on into the guard.
  std::optional<StandardRunnerAction> Move;
  float Ahead;  // metres ahead at which the runner starts the move
  float Aside;  // metres to the right of the middle lane
  bool IsBeaten;
  // Index into the events array of the test, where 0 stands for no event. The value 2 also makes
  // the test add the fast fall, so rows and array must keep the same order.
  int Event;
};

TEST(Guards, AreBeatenByASlideADropOrAShoulder) {
  const Meeting meetings[] = {{"run", {}, 0, 0, false, 0},
                              {"slide", Slide, 3, 0, true, 1},
                              {"drop", Jump, 4, 0, true, 2},
                              {"change lanes", ChangeLaneRight, 1.5f, 3, true, 3}};
  for (const Meeting& meeting : meetings) {
    GuardWorld road;
    const EnemyBody& guard = road.Put("stander", 45, meeting.Aside);
    const SceneObject& figure = guard.Owner().FindInChildren<FigureRenderer>()->Owner();
    // The plain run has Ahead 0; the lower bound lets its wait end about level with the guard
    // rather than behind it.
    ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < std::max(meeting.Ahead, 0.1f); }));
    if (meeting.Move) road.World.Do(*meeting.Move);
    if (meeting.Event == 2) {
      // A drop takes two moves: the jump starts 4 metres ahead, and 0.3 seconds later the runner
      // is in the air and can be sent down onto the guard.
      road.Step(0.3f);
      road.World.Do(FastFall);
    }
    road.Step(1);
    EXPECT_EQ(road.Hearts(), meeting.IsBeaten ? 3 : 2) << meeting.Name;
    const int events[] = {0, GameEvents::EnemyKilledBySlideAttack, GameEvents::EnemyKilledBySlamDownAttack,
                          GameEvents::EnemyKilledByLaneChangeAttack};
    // IsBeaten is compared as 1 or 0, so a guard that was counted twice for one defeat fails as
    // well.
    EXPECT_EQ(GameEventTallies::GetLifetimeCount(GameEvents::EnemyKilled), meeting.IsBeaten) << meeting.Name;
    if (meeting.IsBeaten) EXPECT_EQ(GameEventTallies::GetLifetimeCount(events[meeting.Event]), 1) << meeting.Name;
    EXPECT_EQ(figure.Up().y < 0, meeting.IsBeaten) << meeting.Name << ": who is beaten stands on its head";
  }
}

TEST(Guards, AreShovedWithAnArmUntilTheLaneIsReached) {
  GuardWorld road;
  const EnemyBody& guard = road.Put("stander", 45, 3);
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < 1.5f; }));
  road.World.Do(ChangeLaneRight);
  // Asks the state machine on layer 0 which state it is in, so it tells what the runner shows and
  // not whether the guard was hit.
  const auto isShoving = [&] {
    return CHAR_RunnerPawn_Base::States().LaneChangeAttackRight.MatchesAnimatorStateInfo(
        road.Runner().AnimatorWrapper().GetCurrentStateInfoInLayer(0));
  };
  ASSERT_TRUE(road.StepUntil(isShoving, 0.5f));
  ASSERT_TRUE(road.StepUntil([&] { return !road.Runner().Motor().IsLaneChanging(); }, 0.5f));
  // The lane is reached in the wait above; this leaves the animator a moment to get out of the
  // shove.
  road.Step(0.2f);
  EXPECT_FALSE(isShoving());
}

TEST(Guards, WithTwoHitPointsIsThrownAheadByTheFirstSlide) {
  GuardWorld road;
  EnemyBody& guard = road.Put("barrel_thrower", 45);
  for (float ahead = 50; ahead < 160; ahead += 10) road.PutSpawnPoint(ahead);
  // The condition also steers: while the guard is nearer than 4 metres and the runner is on the
  // ground, it asks for a slide in each check. The wait ends with the hit that takes the guard
  // from two hit points to one.
  ASSERT_TRUE(road.StepUntil([&] {
    if (AheadOf(road, guard) < 4 && road.Runner().Motor().IsGrounded()) road.World.Do(Slide);
    return guard.GetCurrentHealth() == 1;
  }));
  road.Step(1);
  EXPECT_TRUE(guard.Brain().IsThreatening());
  EXPECT_GT(AheadOf(road, guard), 20);
  // The spawn points are all in the middle lane, so the guard has to come down at x = 0.
  EXPECT_NEAR(guard.Owner().Position().x, 0, 0.1f);
}

TEST(Guards, WithTwoHitPointsIsFlungAtTheNextOneAndBeatsThoseAroundIt) {
  GuardWorld road;
  EnemyBody& guard = road.Put("barrel_thrower", 45);
  // Seen from above, the two standers are 3 metres apart across the road and 2 along it, about 3.6
  // in all. That is near enough for the second to be beaten by the landing on the first.
  const EnemyBody &hit = road.Put("stander", 70, 3), &beside = road.Put("stander", 72);
  ASSERT_TRUE(road.StepUntil([&] {
    if (AheadOf(road, guard) < 4 && road.Runner().Motor().IsGrounded()) road.World.Do(Slide);
    return guard.GetCurrentHealth() == 1;
  }));
  // Copied at once, because the stander may be moved when it is beaten, and the landing is to be
  // compared with where it stood.
  const Vec3 target = hit.Owner().Position();
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }, 1));
  EXPECT_LT(Distance(guard.Owner().Position(), target), 0.1f);
  for (const EnemyBody* const beaten : {&hit, &beside})
    EXPECT_EQ(beaten->Brain().MoveMode(), EnemyBrain::MovementMode::Defeated);
}

TEST(Guards, ArePushedOneLaneOnByAShoulderThatDoesNotBeatThem) {
  GuardWorld road;
  road.World.Do(ChangeLaneLeft);
  EnemyBody& guard = road.Put("barrel_thrower", 45);
  for (float ahead = 50; ahead < 160; ahead += 10) {
    // Places in all three lanes at each distance, so that landing at x = 3 shows the direction of
    // the push and not a lack of choice. The runner comes from x = -3 and strikes the guard at x =
    // 0, which has to go one lane further the same way.
    for (const float aside : {-3.f, 0.f, 3.f}) road.PutSpawnPoint(ahead, aside);
  }
  ASSERT_TRUE(road.StepUntil([&] { return AheadOf(road, guard) < 1.5f; }));
  road.World.Do(ChangeLaneRight);
  road.Step(1.2f);
  EXPECT_EQ(guard.GetCurrentHealth(), 1);
  EXPECT_NEAR(guard.Owner().Position().x, 3, 0.1f);
}

// ---- what each kind does ----

TEST(Guards, MayThrowTheRunnerUpWithoutHurtingHim) {
  GuardWorld road;
  // The config gives the stander's body a response that launches the runner by 4 instead of
  // hurting him. The check asks for more than 3.9, as a frame need not fall on the very top of the
  // flight.
  assets->AddText("guards/springy", R"({"type": "EnemyConfig", "EnemyPrefab": "guards/bodies/stander", "Features": [
    {"type": "AdvancedPlayerAttackHandling", "DefaultResponse": {"PawnLaunchHeight": 4}}]})");
  road.Put("springy", 30);
  EXPECT_TRUE(road.StepUntil([&] { return road.Runner().Position().y > 3.9f; }));
  EXPECT_EQ(road.Hearts(), 3);
}

TEST(Guards, AHopperComesIntoTheRunnersLane) {
  GuardWorld road;
  EnemyBody& guard = road.Put("hopper", 60, 3);
  for (float ahead = 40; ahead < 70; ahead += 4) road.PutSpawnPoint(ahead);
  // Waits for a guard that is in the middle lane and threatening again, so one that merely crosses
  // the lane in the air does not count. It must get there before the runner has passed.
  EXPECT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening() && guard.Owner().Position().x < 0.1f; }));
  EXPECT_GT(AheadOf(road, guard), 0);
}

TEST(Guards, JumpOnlyWhereTheRunnerStillHasTime) {
  for (const char* kind : {"hopper", "thief", "shooter"}) {
    GuardWorld road;
    road.World.motor().SetNaturalRunnerSpeed(21);
    road.Runner().PawnHealth().AddMaxHealth(20);
    road.Runner().PawnHealth().FullHeal();
    // At 21 metres per second, 20 seconds are 420 metres. Places up to almost 600 metres make sure
    // that the guard does not run out of them during the test.
    for (float ahead = 50; ahead < 600; ahead += 6) {
      for (const float aside : {-3.f, 0.f, 3.f}) road.PutSpawnPoint(ahead, aside);
    }
    const EnemyBody& guard = road.Put(kind, 60, 3);
    int jumps = 0;
    // Lies far enough in the past that a guard which is passed before its first jump meets the
    // time limit below.
    double jumpedAt = -9;
    for (int frames = 20 * 60; frames > 0; --frames) {
      // Both are noted before the frame, so that the start of a jump and the moment of passing are
      // each caught in the one frame in which they happen.
      const bool stood = guard.Brain().IsThreatening(), wasAhead = AheadOf(road, guard) > 0;
      road.Frame();
      if (stood && guard.Brain().MoveMode() == EnemyBrain::MovementMode::Knockback) {
        ++jumps;
        jumpedAt = Time::Now();
      }
      constexpr float MostItWarns = 0.4f;  // seconds of warning before the jump
      // The warning before the jump counts as time for the runner, too. If the guard jumps at 10.0
      // and is passed at 11.2, that makes 1.2 + 0.4 = 1.6 seconds and is enough; passed at 11.0 it
      // would be 1.4 and fail.
      if (wasAhead && AheadOf(road, guard) <= 0) EXPECT_GE(Time::Now() - jumpedAt + MostItWarns, 1.5) << kind;
    }
    // Without jumps the check of the time would hold without having tested anything.
    EXPECT_GT(jumps, 1) << kind;
  }
}

TEST(Guards, ARusherRunsTowardsTheRunnerUntilAWall) {
  GuardWorld road;
  // Centred at z = 20 and 1 metre deep, so the side that faces the rusher is at z = 20.5. The
  // rusher is expected to halt between 22 and 23, and its height of 0 shows that it did not climb
  // the box.
  road.World.PutBox({0, 1, 20}, {3, 2, 1});
  EnemyBody& guard = road.Put("rusher", 50, 0);
  road.Runner().Owner().SetActive(false);  // the runner is only a target
  road.Runner().Owner().SetPosition({3, 0, 0});
  ASSERT_TRUE(road.StepUntil([&] { return guard.Owner().Position().z < 25; }));
  road.Step(1);
  EXPECT_NEAR(guard.Owner().Position().z, 22.5f, 0.5f);
  EXPECT_NEAR(guard.Owner().Position().y, 0, 0.01f);
}

TEST(Guards, AreBeatenWhenRammedFromBehindUnlessTheirBackIsStronger) {
  // The rammer's front has a power of 1. Against a back of 1 the tie goes to the front and the
  // rammed guard is beaten; against a back of 2 the rammer is beaten instead, by
  // BackWinsDamageAmount. Exactly one of them falls in either case.
  for (const int back : {1, 2}) {
    GuardWorld road;
    assets->AddText("guards/rammer",
                    R"({"type": "EnemyConfig", "EnemyPrefab": "guards/bodies/rusher", "AppearDistance": 60,
      "BumpSettings": {"FrontPower": 1, "FrontAttackDamageAmount": 1}, "Features": [{"type": "EnemyRushMovement",
      "Speed": 10, "OtherEnemyBumpZoneExtent": [0.7, 0.8, 0.7], "OtherEnemyBumpZoneOffsetLocal": [0, 0.8, 1]}]})");
    assets->AddText("guards/rammed", R"({"type": "EnemyConfig", "EnemyPrefab": "guards/bodies/stander",
      "BumpSettings": {"BackWinsDamageAmount": 1, "BackPower": )" +
                                         std::to_string(back) + "}}");
    const EnemyBody& rammer = road.Put("rammer", 50);
    const EnemyBody& rammed = road.Put("rammed", 30);
    road.Runner().Owner().SetActive(false);  // the runner is only a target
    const auto isBeaten = [](const EnemyBody& guard) {
      return guard.Brain().MoveMode() == EnemyBrain::MovementMode::Defeated;
    };
    ASSERT_TRUE(road.StepUntil([&] { return isBeaten(rammer) || isBeaten(rammed); })) << back;
    EXPECT_EQ(isBeaten(rammer), back > 1);
    EXPECT_EQ(isBeaten(rammed), back == 1);
  }
}

TEST(Guards, DoNotAttackWhileTheRunnerHeadsForAGiftInFrontOfThem) {
  for (const char* kind : {"rusher", "shooter", "barrel_thrower"}) {
    for (const float aside : {0.f, 3.f}) {
      GuardWorld road;
      EnemyBody& guard = road.Put(kind, 60);
      // The gift is 15 metres nearer than the guard, either in the runner's lane or one lane
      // aside. Only the first is in his way, so only the second lets the guard start an attack.
      Instantiate(*assets->Find<PowerPickup>("track/gifts/gift")).Owner().SetPosition({aside, 0, 45});
      bool attacks = false;
      guard.PrepAttackFeedback.Add([&] { attacks = true; });
      road.StepUntil([&] { return AheadOf(road, guard) < 24; });  // guards that are nearer only warn
      EXPECT_EQ(attacks, aside > 0) << kind;
    }
  }
}

TEST(Guards, AShooterShowsItAndItsPebbleCanBeJumped) {
  for (const bool jumps : {false, true}) {
    GuardWorld road;
    const EnemyBody& guard = road.Put("shooter", 70);
    ASSERT_TRUE(road.StepUntil([&] { return !road.Director->ListAllProjectiles().empty(); }));
    EXPECT_GT(AheadOf(road, guard), 19);
    // Held as a Ref, since the pebble is read again after it may have struck the runner.
    const Ref<EnemyProjectile> pebble = road.Director->ListAllProjectiles()[0];
    // Also ends when the pebble is no longer launched, so a pebble that is lost on the way does
    // not leave the test waiting for it to come near.
    ASSERT_TRUE(road.StepUntil(
        [&] { return pebble->Owner().Position().z - road.Runner().Position().z < 5 || !pebble->IsLaunched(); }));
    if (jumps) road.World.Do(Jump);
    road.Step(0.5f);
    EXPECT_EQ(road.Hearts(), jumps ? 3 : 2);
    // Three hearts alone could mean that the pebble had vanished; it must still be flying after it
    // has passed below the runner.
    if (jumps) EXPECT_TRUE(pebble->IsLaunched());
  }
}

TEST(Guards, ThrowNothingAtAFallenRunner) {
  for (const bool flies : {false, true}) {  // hit by the projectile in the air, or while the guard aims
    GuardWorld road;
    bool aims = false;
    road.Put("shooter", 70).PrepAttackFeedback.Add([&] { aims = true; });
    const auto isThrown = [&] { return !road.Director->ListAllProjectiles().empty(); };
    ASSERT_TRUE(road.StepUntil([&] { return flies ? isThrown() : aims; }));
    road.Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}));
    road.Frame();
    // Forgets the aiming seen before the fall, so that the next wait notices only a new attempt. A
    // projectile that was in the air at the fall must be gone as well, because that wait would
    // find it in the list.
    aims = false;
    EXPECT_FALSE(road.StepUntil([&] { return isThrown() || aims; }, 4)) << flies;
  }
}

TEST(Guards, HitTheRunnerAlsoWhenThePlayerPausesAtThatMoment) {
  // The game pauses after each fifth frame. The five starts shift this by one frame each, so
  // whichever frame brings the hit, it is followed by a pause in one of the passes.
  for (int first = 0; first < 5; ++first) {
    GuardWorld road;
    const EnemyBody& guard = road.Put("shooter", 60);
    // Stops 5 metres before the guard, so that a heart can be lost to the pebble but not to
    // touching the guard.
    for (int frame = first; road.Hearts() == 3 && AheadOf(road, guard) > 5; ++frame) {
      road.Frame();
      if (frame % 5 != 0) continue;
      Time::SetScale(0);
      for (int paused = 0; paused < 3; ++paused) road.Frame();
      Time::SetScale(1);
    }
    EXPECT_EQ(road.Hearts(), 2) << first;
  }
}

TEST(Guards, ThrowNothingAtARunnerWhoHasLeftTheRoad) {
  GuardWorld road;
  bool aims = false;
  road.Put("shooter", 70).PrepAttackFeedback.Add([&] { aims = true; });
  ASSERT_TRUE(road.StepUntil([&] { return aims; }));
  // Switched off while the guard is already aiming, which is when a throw that is not called off
  // would still come.
  road.Runner().SetEnabled(false);
  EXPECT_FALSE(road.StepUntil([&] { return !road.Director->ListAllProjectiles().empty(); }, 4));
}

TEST(Guards, LeaveNoMarksInTheAir) {
  for (const char* kind : {"rusher", "shooter", "barrel_thrower"}) {
    GuardWorld road;
    EnemyBody& guard = road.Put(kind, 45);
    // The knockback needs a place to go to; the ASSERT on the mode below makes sure that it really
    // began.
    road.PutSpawnPoint(90);
    const auto& marks = *guard.Owner().Child("Aim")->Find<AnimationPlayer>();
    ASSERT_TRUE(road.StepUntil([&] { return marks.Playing("aim") || marks.Playing("aim_of_a_rush"); })) << kind;
    guard.Brain().DoKnockback();
    ASSERT_EQ(guard.Brain().MoveMode(), EnemyBrain::MovementMode::Knockback) << kind;
    // Checked without a frame in between, so the marks have to stop together with the start of the
    // knockback and not one update later.
    EXPECT_FALSE(marks.Playing("aim") || marks.Playing("aim_of_a_rush")) << kind;
  }
}

TEST(Guards, PaintNoArrowsOverAHole) {
  GuardWorld road({.Ground = false});
  // The ground consists of two boxes, each 100 metres long, with a gap of 6 metres that lies 8 to
  // 14 metres in front of the guard.
  const float guardAt = road.Runner().Position().z + 70, holeBegins = guardAt - 14, holeEnds = guardAt - 8;
  road.World.PutBox({0, -0.5f, holeBegins - 50}, {9, 1, 100});
  road.World.PutBox({0, -0.5f, holeEnds + 50}, {9, 1, 100});
  const SceneObject& arrows = *road.Put("shooter", 70).Owner().Child("Aim/Lane");
  // The lane of arrows counts as fully drawn at a scale of exactly 1; only then is it worth asking
  // which arrows are shown.
  ASSERT_TRUE(road.StepUntil([&] { return arrows.LocalScale().z == 1; }));
  std::string shown;
  arrows.EachChild([&](const SceneObject& arrow) { shown += arrow.ActiveItself() ? "^" : "."; });
  // One sign for each arrow, in the order of the children: the first three are on, the last two
  // are off.
  EXPECT_EQ(shown, "^^^..");
}

TEST(Guards, FillAMeterByTheirSpitAndTakeNoHeart) {
  for (const auto& [kind, hazard] :
       {std::pair("shooter_poison", HazardTypes::Poison), std::pair("shooter_fire", HazardTypes::Fire),
        std::pair("shooter_ice", HazardTypes::Ice)}) {
    GuardWorld road;
    road.Put(kind, 70);
    // A reference, so the wait reads the meter as it is in each frame. A copy would stay as it was
    // at the start. The wait ends at the first filling, so 0.35 is the work of a single hit.
    const float& fill = road.Runner().PawnHealth().Meters.at(hazard).FillPercent;
    ASSERT_TRUE(road.StepUntil([&] { return fill > 0; })) << kind;
    EXPECT_NEAR(fill, 0.35f, 0.01f) << kind;
    EXPECT_EQ(road.Hearts(), 3);
  }
}

TEST(Guards, ABarrelRollsAlongTheRoad) {
  GuardWorld road;
  road.Put("barrel_thrower", 70);
  ASSERT_TRUE(road.StepUntil([&] { return !road.Director->ListAllProjectiles().empty(); }));
  const Ref<EnemyProjectile> barrel = road.Director->ListAllProjectiles()[0];
  // The barrel starts above 2 metres, has 1.5 seconds to come down, and then has to keep to 0.5
  // within 2 centimetres, neither sinking in nor bouncing.
  EXPECT_GT(barrel->Owner().Position().y, 2);
  ASSERT_TRUE(road.StepUntil([&] { return barrel->Owner().Position().y < 0.6f; }, 1.5f));
  road.Step(0.1f);
  EXPECT_NEAR(barrel->Owner().Position().y, 0.5f, 0.02f);
}

TEST(Guards, ABarrelClearsItsLane) {
  GuardWorld road;
  const EnemyBody& inTheWay = road.Put("stander", 55);
  road.Put("barrel_thrower", 70);
  // Gives the stander somewhere to be thrown to, as it is expected in knockback and not defeated.
  for (float ahead = 80; ahead < 160; ahead += 10) road.PutSpawnPoint(ahead);
  const auto* const piece = assets->Find<ObstaclePartTemplate>("track/parts/curtain");
  // The curtain is at 60, between the thrower at 70 and the stander at 55, so the barrel has to
  // clear it first and roll on to reach the stander. The two waits below follow that order.
  SceneObject& curtain = road.World.PutBox({0, 1, 60}, {3, 2, 0.5f}, Layer::Obstacle, true).Owner();
  curtain.Add<Obstacle>().SetUp(piece->Instantiate("curtain"), piece);
  EXPECT_TRUE(road.StepUntil([&] { return !curtain.ActiveItself(); }));
  EXPECT_TRUE(road.StepUntil([&] { return inTheWay.Brain().MoveMode() == EnemyBrain::MovementMode::Knockback; }));
}

TEST(Guards, CoinsHopAboveABarrelOrAreLost) {
  EnemyProjectileProperties hops, takes;
  hops.NudgeCoins = takes.DestroyCoins = true;
  for (const bool isLost : {false, true}) {
    GuardWorld road;
    // Three metres to the right, so that the runner in the middle lane does not collect the coin
    // himself. The shot starts 4 metres beyond it, a little lower, and flies back towards it.
    const Vec3 place = road.Runner().Position() + Vec3(3, 0.75f, 20);
    auto& coin = Instantiate(*assets->Find<CoinPickup>("coins/red"));
    coin.Owner().SetPosition(place);
    coin.Initialize(&road.Runner(), Forward);
    // The picture of the coin hops, so its height is measured here. In both cases it rises by more
    // than 2 metres; then the nudged coin settles where it was and the lost one is switched off.
    const SceneObject& seen = coin.CoinRenderer()->Owner();
    const float height = seen.Position().y;
    auto& shot = Instantiate(*assets->Find<EnemyProjectile>("guards/shots/pebble"));
    shot.Owner().SetPosition(place + Vec3(0, -0.25f, 4));
    shot.Launch(-Forward, isLost ? takes : hops, nullptr);
    EXPECT_TRUE(road.StepUntil([&] { return seen.Position().y > height + 2; }, 1));
    road.Step(0.5f);
    EXPECT_EQ(coin.Owner().ActiveInScene(), !isLost);
    if (!isLost) EXPECT_NEAR(seen.Position().y, height, 0.01f);
  }
}

TEST(Guards, AShotThatOnlyGuardsStopPassesThemIfWallsDoNot) {
  // DestroyedByEnemies is set in both passes, yet it is to work only together with
  // DestroyedByWalls. With walls the guard stops the shot; without, the shot flies through and is
  // still launched after 0.6 seconds.
  for (const bool byWalls : {true, false}) {
    GuardWorld road;
    EnemyProjectileProperties properties;
    properties.DestroyedByEnemies = true;
    properties.DestroyedByWalls = byWalls;
    const EnemyBody& guard = road.Put("stander", 30);
    ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
    const Ref<EnemyProjectile> shot = &Instantiate(*assets->Find<EnemyProjectile>("guards/shots/pebble"));
    shot->Owner().SetPosition(guard.Owner().Position() + Vec3(0, 1, 4));
    shot->Launch(-Forward, properties, nullptr);
    road.Step(0.6f);
    // The Ref is tested first, since a shot that was stopped may no longer exist.
    EXPECT_EQ(shot && shot->IsLaunched(), !byWalls);
  }
}

TEST(Guards, AThiefGivesBackCoinsAndBerries) {
  GuardWorld road;
  EnemyBody& guard = road.Put("thief", 40);
  std::vector<Ref<CoinPickup>> coins;
  for (const float aside : {-0.5f, 0.f, 0.5f}) {
    auto& coin = Instantiate(*assets->Find<CoinPickup>("coins/red"));
    coin.Owner().SetPosition(guard.Brain().SpawnPoint()->Position + Vec3(aside, 0.75f, 0));
    coin.Initialize(&road.Runner(), Forward);
    coins.push_back(&coin);
  }
  auto& berries = *Instantiate(*assets->Find<SceneObject>("coins/berries")).Find<Coins::PetFoodManager>();
  road.Frame();
  const CoinInitData spot{.Position = coins[0]->Owner().Position()};
  const std::string berry = berries.CreatePetFoodGroup({&spot, 1});
  ASSERT_TRUE(road.StepUntil([&] { return !coins[0]->Owner().ActiveInScene(); }));
  // The berry lay where the first coin was and must have been taken along with it. Removing its
  // group afterwards must not take it from the thief, who still has to give one berry back.
  EXPECT_EQ(scenes->FindAll<Coins::PetFood>().size(), 0);
  berries.DestroyCoinGroup(berry);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  guard.TakeFatalDamage(Damage(0, {DamageTags::PlayerTag}));
  EXPECT_EQ(road.CoinsGiven, 6);
  EXPECT_EQ(road.BerriesGiven, 1);
  // Everything was handed over at the defeat, so there is nothing left to put down.
  EXPECT_FALSE(guard.Brain().Pickups().ReleasePickupAt(Vec3(0), road.Runner()));
}

TEST(Guards, AThiefCanPutACoinBackOnTheRoad) {
  GuardWorld road;
  EnemyBody& guard = road.Put("thief", 40);
  auto& coin = Instantiate(*assets->Find<CoinPickup>("coins/red"));
  coin.Owner().SetPosition(guard.Brain().SpawnPoint()->Position + Vec3(0, 0.75f, 0));
  coin.Initialize(&road.Runner(), Forward);
  ASSERT_TRUE(road.StepUntil([&] { return !coin.Owner().ActiveInScene(); }));
  const Vec3 place = road.Runner().Position() + Vec3(0, 0.75f, 8);
  EXPECT_TRUE(guard.Brain().Pickups().ReleasePickupAt(place, road.Runner()));
  EXPECT_TRUE(coin.Owner().ActiveInScene());
  // The coin that was put back no longer belongs to the thief; otherwise it could be paid out a
  // second time although the runner can collect it here.
  EXPECT_EQ(guard.Brain().Pickups().TakeCoins(), 0);
  EXPECT_TRUE(road.StepUntil([&] { return !coin.Owner().ActiveInScene(); }, 2));  // the runner collects it
}

TEST(Guards, CanBeGivenAbilitiesAndRewards) {
  struct Ability final : IEnemyFeature {
    void Update() override { ++Frames; }
    void OnDeath() override { ++Deaths; }
    int Frames = 0, Deaths = 0;
  };
  GuardWorld road;
  EnemyBody& guard = road.Put("stander", 30);
  const IEnemyFeature& first = guard.AddFeature(std::make_unique<Ability>());
  // A second feature of the same type is dropped and the first one returned, so the counts below
  // come from one object and are not doubled.
  EXPECT_EQ(&guard.AddFeature(std::make_unique<Ability>()), &first);
  guard.Brain().AddCoinKillReward(7);
  guard.Brain().AddPetFoodKillReward(2);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  EXPECT_GT(guard.TryGetFeature<Ability>()->Frames, 0);
  EXPECT_EQ(guard.TryGetFeature<Ability>()->Deaths, 0);
  guard.TakeFatalDamage(Damage(0, {DamageTags::PlayerTag}));
  EXPECT_EQ(guard.TryGetFeature<Ability>()->Deaths, 1);
  EXPECT_TRUE(guard.Brain().WasKilledByRunner());
  // The rewards given by the test come on top of those in the config and do not replace them.
  EXPECT_EQ(road.CoinsGiven, guard.Config().CoinsOnKilledBase + 7);
  EXPECT_EQ(road.BerriesGiven, guard.Config().PetFoodOnKilledBase + 2);
}

TEST(Guards, HopToThePlaceThatTheyAreTold) {
  GuardWorld road;
  EnemyBody& guard = road.Put("hopper", 60);
  road.PutSpawnPoint(75, 3);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  // Relies on the list keeping the order in which places are added, so that the last one is the
  // place at 75 metres in the right lane and not the guard's own.
  const std::shared_ptr<SpawnPoint> place = road.Director->GetAllSpawnPoints().back();
  guard.TryGetFeature<EnemyHopMovement>()->Hop(place);
  EXPECT_EQ(guard.Brain().MoveMode(), EnemyBrain::MovementMode::Knockback);
  ASSERT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }, 1));
  EXPECT_EQ(guard.Brain().SpawnPoint(), place);
}

TEST(Guards, MayHaveABrainOfTheirOwn) {
  struct OwnBrain final : EnemyBrain {};
  TestGame game;
  engine::Register<OwnBrain>("TestBrain");
  SceneObject& guard = game.Create("Guard");
  // The brain is added before the body, which has to find and use it instead of making another.
  const EnemyBrain& own = guard.Add<OwnBrain>();
  EXPECT_EQ(&guard.Add<EnemyBody>().Brain(), &own);
}

TEST(Guards, HaveTheBrainThatTheirKindNames) {
  struct OwnBrain final : EnemyBrain {};
  struct OwnBrainAsset final : EnemyBrainAsset {
    EnemyBrain& GetBrain(SceneObject& guard) const override { return guard.Add<OwnBrain>(); }
  };
  GuardWorld road;
  engine::Register<OwnBrain>("TestOtherBrain");
  engine::Register<OwnBrainAsset>("TestBrainAsset");
  const auto asset = engine::Make<OwnBrainAsset>();
  // Changed before Put, so that the guard is made with this brain. The cast in the check gives
  // null for a brain of another type.
  assets->Find<EnemyConfig>("guards/stander")->EnemyBrain = asset.get();
  EnemyBody& guard = road.Put("stander", 30);
  EXPECT_TRUE(dynamic_cast<OwnBrain*>(&guard.Brain()));
  EXPECT_TRUE(road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
}

TEST(Guards, CostNoMemoryWhileTheyStand) {
  GuardWorld road;
  // Without an active runner the guards are not passed or touched, so that they keep standing for
  // the whole measurement.
  road.Runner().Owner().SetActive(false);
  for (int i = 0; i < 20; ++i) road.Put("stander", 18 + static_cast<float>(i));
  // The first 4 seconds let the guards appear and settle, which may allocate. Over the next 4
  // seconds the count must not rise by even one, for twenty guards together.
  road.Step(4);
  const long before = allocations;
  road.Step(4);
  EXPECT_EQ(allocations, before);
}

}  // namespace
}  // namespace Vantor::Enemies
