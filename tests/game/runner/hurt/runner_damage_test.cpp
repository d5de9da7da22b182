/*
 * Hurts runners with rows of the damage table and checks what it costs them, what protects them
 * and what happens afterwards. Most tests build a world, prepare the runner, call TakeDamage or
 * start a continuous damage, then let time pass and read health, position or effects. The
 * preparations are Gift functions, so that a table of cases can pair a kind of damage with a kind
 * of protection. Holes stand apart throughout: they get through shields, invincibility and ice,
 * and only the lesson mode survives them.
 */
#include <gtest/gtest.h>

#include <functional>

#include "framework/effects/fx.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/damage/damage_table.h"
#include "game/game_events.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/runner/states/states.h"
#include "runner/runner_world.h"
#include "track/lanes/drawn_road.h"

namespace Vantor {
namespace {

// The values are row numbers in the damage table, so they must match its data; the gaps are rows
// that these tests do not use.
enum Row {
  Poison = 1,
  Hurdle = 2,
  Wall = 3,
  Hole = 5,
  Spikes = 6,
  Climb = 7,
  Guard = 8,
  Pebble = 9,
  Graze = 13,
  Ice = 20,
  Fire = 21
};
// Makes a new Damage from the table for each call, so no test changes what another one uses.
Damage Of(Row row) { return DamageTableEntryHandle{row}.GetEntry().Instantiate(); }

using Runner = RunnerPawnExtension;
using Gift = std::function<void(Runner&)>;

// The shield is made when the gift is given, not when the table of cases is built, so no two
// runners share one. The strength is captured by copy because the gift outlives this call.
template <class T = DamageLimitShield>
Gift Shield(int strength) {
  return [=](Runner& runner) {
    runner.Shields.AddShield(std::make_shared<T>(DamageLimitShieldSettings{.ShieldStrength = strength}));
  };
}
// The gift keeps the bare pointer, so the name has to outlive it, as a string literal does.
Gift Variable(const char* name) {
  return [=](Runner&) { GlobalGameValues::Create<float>(name, 1); };
}
void Frozen(Runner& runner) { runner.ActivateIceHazardEffects(); }
void Safe(Runner& runner) { runner.AddInvincibility(InvincibilityType::NoDamage); }
// More than a hurdle's single heart, to show that the surplus does not turn into healing.
void Tough(Runner& runner) { runner.CurrentDamageResistance = 2; }

// A chosen runner whose chances a test can set. They are percentages, and at 0 they change
// nothing.
struct Talented final : IChosenRunner {
  std::string Id() const override { return "test"; }
  Ref<SceneObject> BodyTemplate() const override { return nullptr; }
  std::vector<std::shared_ptr<Power>> StartingPowers() const override { return {}; }
  int DamageReductionPercentage() const override { return Reduces; }
  int AvoidDamagePercentage() const override { return Avoids; }
  int ProjectileDamageReductionPercentage() const override { return AvoidsShots; }
  int Avoids = 0, AvoidsShots = 0, Reduces = 0;
};

// Talents with a chance of 100 %, so that the test does not depend on luck.
Gift Luck(int hits, int shots, int coat = 0) {
  return [=](Runner&) {
    const auto talented = std::make_shared<Talented>();
    talented->Avoids = hits;
    talented->AvoidsShots = shots;
    talented->Reduces = coat;
    // The talents are read through the service, so the gift replaces that and leaves the runner
    // itself alone.
    ReplaceService<IChosenRunner>(talented);
  };
}

TEST(RunnerDamage, CostsTheHeartsThatNothingSaves) {
  const struct {
    const char* What;
    Row Hit;
    // May be empty; the loop then gives nothing.
    Gift Given;
    int HeartsLeft;  // of the three at the start
  } cases[] = {
      {"a hurdle", Hurdle, {}, 2},
      {"a guard", Guard, {}, 2},
      {"a hole ends it", Hole, {}, 0},
      {"a graze", Graze, {}, 3},
      {"a shield takes it", Hurdle, Shield(1), 3},
      {"but cannot save from a hole", Hole, Shield(1), 0},
      {"a shield against the right thing", Guard, Shield<EnemyShield>(1), 3},
      {"and against another", Hurdle, Shield<EnemyShield>(1), 2},
      {"safe", Hurdle, Safe, 3},
      {"but not from a hole", Hole, Safe, 0},
      {"immune to obstacles", Hurdle, Variable("ImmunityObstacles"), 3},
      {"guards are none", Guard, Variable("ImmunityObstacles"), 2},
      {"immune to what climbs", Guard, Variable("ImmunityCrags"), 3},
      {"obstacles hurt all the same", Hurdle, Variable("ImmunityCrags"), 2},
      {"and so do holes", Hole, Variable("ImmunityCrags"), 0},
      {"resistance never heals", Hurdle, Tough, 3},
      {"a thick coat", Hurdle, Luck(0, 0, 100), 3},
      {"the nimble get by", Guard, Luck(100, 0), 3},
      {"but not over a hole", Hole, Luck(100, 0), 0},
      {"armour against shots", Pebble, Luck(0, 100), 3},
      {"does not stop a guard", Guard, Luck(0, 100), 2},
      {"ice takes a bump", Wall, Frozen, 3},
      {"but not a guard", Guard, Frozen, 2},
      {"poison fills its meter first", Poison, {}, 3},
  };
  for (const auto& c : cases) {
    RunnerWorld world;
    // Calling an empty std::function would throw.
    if (c.Given) c.Given(world.runner());
    world.runner().TakeDamage(Of(c.Hit));
    EXPECT_EQ(world.runner().Health().HitPointsRemaining(), c.HeartsLeft) << c.What;
    // The comparison gives 0 or 1, so a loss must be noted exactly once, even when a hole takes
    // three hearts at one blow.
    EXPECT_EQ(world.runner().DamageSourceOfHeartLoss().size(), c.HeartsLeft < 3) << c.What;
  }
}

TEST(RunnerDamage, WhoFellIntoAHoleStaysInThePicture) {
  for (const Row hole : {Hole, Spikes}) {
    // Without ground the runner begins to fall straight away.
    RunnerWorld world({.Ground = false});
    world.Step(Seconds{0.3});
    const float touched = world.runner().Position().y;
    world.runner().TakeDamage(Of(hole));
    world.Step(Seconds{2});
    // Two seconds of free fall would lead about 20 metres down at earthly gravity, so staying
    // within 3 shows that the fall was stopped.
    EXPECT_NEAR(world.runner().Position().y, touched, 3) << hole;
  }
}

TEST(RunnerDamage, WhoFellIntoAHoleSpendsNoMoreTimeInTheAir) {  // quests and cards count it
  RunnerWorld world({.Ground = false});
  world.Step(Seconds{0.3});
  int frames = 0;
  // Listening starts after the first 0.3 seconds, so the airtime before the damage is not counted.
  GameEventSystem::ListenFor(GameEvents::AirtimeChanged, [&](const IGameEventData*) { ++frames; });
  world.runner().TakeDamage(Of(Hole));
  world.Step(Seconds{2});
  // One last report may still come with the damage itself; a runner who went on falling would send
  // many.
  EXPECT_LE(frames, 1);
}

TEST(RunnerDamage, AFallTakesAllProtectionButNotTheNextOne) {
  RunnerWorld world({.Ground = false});
  Shield(1)(world.runner());
  // Several at once, so that the protection of one is not merely handed on to the next when death
  // clears it.
  for (int i = 0; i < 9; ++i) world.runner().ActivatePower(world.runner().ReviveSettings->PostSaveMePower());
  // With no ground below, the fall itself is what kills.
  world.Step(Seconds{5});
  ASSERT_TRUE(world.runner().Health().IsDead());
  EXPECT_TRUE(world.runner().Shields.AllShields().empty());
  EXPECT_FALSE(world.runner().HasInvincibilityOfType(InvincibilityType::NoDamage));
  world.runner().AddInvincibility(InvincibilityType::NoDamage);  // as after getting up
  // Powers that were there before the fall must not take away, on ending, an invincibility that
  // was given after it.
  world.runner().Cleanup();  // ends all powers
  EXPECT_TRUE(world.runner().HasInvincibilityOfType(InvincibilityType::NoDamage));
}

// Poison that cannot be avoided fills a meter, and the first heart goes between 0.6 and 1 second.
// The source is noted once for the heart, not for each bit of poison.
TEST(RunnerDamage, EachFullMeterCostsAHeartAndIsRememberedOnce) {
  RunnerWorld world;
  int lost = 0;
  world.runner().OnHeartLose.Add(&world.runner(), [&] { ++lost; });
  world.runner().StartContinuousUnavoidablePoisonDamage();
  world.Step(Seconds{0.6});
  EXPECT_EQ(lost, 0);
  world.Step(Seconds{0.4});
  EXPECT_EQ(lost, 1);
  EXPECT_EQ(world.runner().DamageSourceOfHeartLoss(), std::vector<std::string>{"PoisonHeartLoss_Unknown"});
  world.runner().StopContinuousUnavoidableDamage();
  // Long enough for several more hearts if the poison were still running.
  world.Step(Seconds{5});
  EXPECT_EQ(lost, 1);
}

TEST(FrozenRunner, BreaksTheIceWithFourMoves) {
  RunnerWorld world;
  world.runner().StartContinuousUnavoidableIceDamage();
  // Cold needs time to freeze the runner, and it does so without costing a heart.
  world.Step(Seconds{1.6});
  EXPECT_TRUE(world.runner().IsIced());
  EXPECT_EQ(world.runner().Health().HitPointsRemaining(), 3);
  // Otherwise the cold would go on while the runner tries to break free.
  world.runner().StopContinuousUnavoidableDamage();

  std::vector<float> progress;
  world.runner().OnPercentageToBreakIceChanged.Add(&world.runner(), [&](float share) { progress.push_back(share); });
  using enum StandardRunnerAction;
  for (const auto move : {ChangeLaneLeft, ChangeLaneRight, Slide, Jump, ChangeLaneLeft}) {  // a slide does not help
    // Checked before each move, so the ice must hold until the fifth. Four moves count for 0.25
    // each: left, right, jump and left again make 1, and the slide leaves the share at 0.5.
    EXPECT_TRUE(world.runner().IsIced());
    world.Do(move);
    // Gives a move time to end before the next is asked for.
    world.Step(Seconds{0.8});
  }
  EXPECT_FALSE(world.runner().IsIced());
  EXPECT_EQ(progress, (std::vector<float>{0.25f, 0.5f, 0.75f, 1}));
}

TEST(FrozenRunner, JumpsNoHigherWhenTheIceBreaksInTheAir) {
  RunnerWorld world;
  // Jumps, drops the ice on the way up and asks for a second jump, then returns the greatest
  // height of the next sixty frames. The first call has no ice to drop and so gives the measure
  // for the second.
  const auto highest = [&world] {
    world.Do(StandardRunnerAction::Jump);
    world.Step(Seconds{0.15});
    world.runner().DeactivateIceHazardEffects();
    world.Do(StandardRunnerAction::Jump);
    float top = 0;
    for (int frame = 0; frame < 60; ++frame) {
      world.Frames(1);
      top = std::max(top, world.RunnerOnRoad().y);
    }
    return top;
  };
  const float usual = highest();
  world.runner().ActivateIceHazardEffects();
  EXPECT_NEAR(highest(), usual, 0.1f);
}

TEST(FrozenRunner, IsNeitherSafeFromDeathNorFrozenAfterIt) {
  RunnerWorld world;
  world.runner().ActivateIceHazardEffects();
  world.runner().TakeDamage(Of(Hole));
  EXPECT_TRUE(world.runner().Health().IsDead());
  // The ice is checked a little after death, not in the same moment.
  world.Frames(2);
  EXPECT_FALSE(world.runner().IsIced());
}

TEST(RunnerInALesson, TriesAgainInsteadOfDying) {
  // With a single heart, any loss that counted would be death.
  RunnerWorld world({.Hearts = 1});
  DrawnRoad road;
  road.Lay(WideningLanes());
  road.Lay(StraightLanes());
  world.runner().SetTrackLaneFollower(std::make_shared<TrackLaneFollower2>(road.Lanes, Vec3(0)));
  world.runner().SetPreventDeathFtueEnabled(true);
  world.Step(Seconds{1});
  // The runner must have left the first piece of road, or the way back to its start would not
  // cross from one piece to another.
  ASSERT_GT(world.RunnerOnRoad().z, 8) << "the lane's second piece begins there";
  world.runner().TakeDamage(Of(Hole));
  EXPECT_EQ(world.runner().Health().HitPointsRemaining(), 1);
  // No step lies between the damage and this check: the runner is put back within TakeDamage.
  EXPECT_NEAR(world.RunnerOnRoad().z, 0, 0.5f);
  // Continuous damage goes another way than a single hit, and three seconds of it must not kill
  // either.
  world.runner().StartContinuousUnavoidableFireDamage();
  world.Step(Seconds{3});
  EXPECT_FALSE(world.runner().Health().IsDead());

  const Vec3 before = world.runner().Position();
  world.runner().AddInvincibility(InvincibilityType::NoDamage);
  world.runner().TakeDamage(Of(Hurdle));
  EXPECT_EQ(world.runner().Position(), before) << "what does no harm needs no second try";
  world.runner().RemoveInvincibility(InvincibilityType::NoDamage);

  // The same hole kills as soon as the lesson is over, so the rescue depends on this switch alone.
  world.runner().SetPreventDeathFtueEnabled(false);
  world.runner().TakeDamage(Of(Hole));
  EXPECT_TRUE(world.runner().Health().IsDead());
}

// The effect on the runner has two parts: a burst for a hit and a glow for as long as protection
// lasts. Strength 2 bursts and glows again after one hit, strength 1 bursts and stays dark, and a
// shield that merely ends shows no burst. A talent bursts too, though it has no shield behind it.
TEST(ShieldsOfARunner, BurstWhenTheyAreHitAndAreThereAgainWhenTheyHold) {
  const struct {
    const char* What;
    Gift Shield;
    bool IsHit, Holds;
  } cases[] = {{"takes one hit", Shield(1), true, false},
               {"ends", Shield(1), false, false},
               {"takes two hits", Shield(2), true, true},
               {"against obstacles", Shield<ObstacleShield>(2), true, true},
               {"for coins", Shield<CoinDamageLimitShield>(1), true, false},
               {"a talent", Luck(100, 0), true, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.What);
    RunnerWorld world;
    c.Shield(world.runner());
    world.Frames(2);
    // Shields go either by a hit or by being removed, and only the first may show a burst.
    c.IsHit ? world.runner().TakeDamage(Of(Wall)) : world.runner().Shields.RemoveAllShields();
    world.Frames(3);
    const SceneObject& effect = *world.runner().Owner().Child("Effects/Shielded");
    // Read after three frames, while particles of the burst are still alive.
    EXPECT_EQ(effect.Child("Breaks")->Find<ParticleSystem>()->LiveCount() > 0, c.IsHit);
    // Lets the burst pass, so that what plays now is the lasting glow.
    world.Step(Seconds{1.5});
    EXPECT_EQ(effect.Find<FX>()->IsPlaying(), c.Holds);
  }
}

}  // namespace
}  // namespace Vantor
