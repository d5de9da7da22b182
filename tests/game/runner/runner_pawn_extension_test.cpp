/*
 * Runs a RunnerPawnExtension over a simulated road and checks how it meets obstacles, which events
 * it raises, and how it comes by hearts, coins and a body. The fixture RunnerOnTheRoad builds the
 * world first; obstacles are then placed relative to where the runner is at that moment, and
 * stepping the world carries him into them. Events reach the tests in two ways: through
 * GameEventSystem, counted by Count, and through the runner's own event members. Services are set
 * up by the world's constructor and cleaned up by its destructor, so a test registers or replaces
 * one after the world exists.
 */
#include "game/runner/runner_pawn_extension.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/coins/coin_meter_controller.h"
#include "game/coins/coin_pickup.h"
#include "game/game_events.h"
#include "game/powers/powers_table.h"
#include "game/runner/body/body_forgiveness_map.h"
#include "game/runner/revive/i_revive_offer.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/runner/states/states.h"
#include "game/track/obstacles/obstacle.h"
#include "powers/run_with_powers.h"
#include "runner/runner_world.h"
#include "said.h"

namespace Vantor {
namespace {

using StandardRunnerAction::ChangeLaneLeft, StandardRunnerAction::ChangeLaneRight, StandardRunnerAction::FastFall,
    StandardRunnerAction::ForceChangeLaneLeft, StandardRunnerAction::ForceChangeLaneRight, StandardRunnerAction::Jump,
    StandardRunnerAction::Slide;

// A runner with obstacles in the way, and a listener that counts events.
struct RunnerOnTheRoad : testing::Test {
  explicit RunnerOnTheRoad(RunnerWorldOptions options = {}) : world(options) {}

  // Puts a box of 2.4 m width on the road, its centre at half its height so that it stands on y =
  // 0. The distance counts from the runner's present place, so a second call after some steps lies
  // ahead of him again. Lane -1 is the lane to the left, and the part must exist in the assets
  // because the template is dereferenced.
  Obstacle& Put(const char* part, float height = 0.7f, float ahead = 10, int lane = 0, float length = 0.5f) {
    const Vec3 place{static_cast<float>(lane) * VoxelMetrics::LaneWidth, height / 2, world.RunnerOnRoad().z + ahead};
    SceneObject& object = world.PutBox(place, {2.4f, height, length}, Layer::Obstacle).Owner();
    auto& obstacle = object.Add<Obstacle>();
    const auto* const piece = assets->Find<ObstaclePartTemplate>(std::string("track/parts/") + part);
    obstacle.SetUp(piece->Instantiate(part), piece);
    return obstacle;
  }
  // Gives a counter that may be read after later frames. The listener and the fixture share
  // ownership of the number, so the reference survives when the vector grows, and an event that
  // comes late still finds memory to write to.
  int& Count(int event) {
    auto count = std::make_shared<int>(0);
    GameEventSystem::ListenFor(event, [count](const IGameEventData*) { ++*count; });
    counts.push_back(count);
    return *count;
  }
  void Step(float seconds) { world.Step(Seconds{seconds}); }
  int Hearts() { return runner.Health().HitPointsRemaining(); }

  RunnerWorld world;
  // Taken from world, which must therefore be declared before it.
  RunnerPawnExtension& runner = world.runner();
  std::vector<std::shared_ptr<int>> counts;
};

TEST_F(RunnerOnTheRoad, CallsWhatItsTemplateWiresToItsEvents) {
  assets->AddText("test/lamp", R"({"type": "Template", "root": {"children": [{"name": "Lamp", "active": false}],
    "components": [{"type": "RunnerPawnExtension",
      "OnLaneChangeStarted": [{"target": "#Lamp", "call": "SetActive", "with": true}]}]}})");
  // This runner is neither initialised nor placed on a road. Raising its event by hand shows that
  // the wiring comes from the template alone.
  SceneObject& other = Instantiate(*assets->Find<SceneObject>("test/lamp"));
  other.Find<RunnerPawnExtension>()->OnLaneChangeStarted(LaneChangeDirection::Left);
  EXPECT_TRUE(other.Child("Lamp")->ActiveItself());
}

// ---- what stands in the way ----

TEST_F(RunnerOnTheRoad, BurstsThroughAnObstacleForAHeart) {
  const Obstacle& hurdle = Put("hurdle");
  Step(2);
  EXPECT_EQ(Hearts(), 2);
  EXPECT_FALSE(hurdle.Owner().ActiveItself());
  // The hurdle stood 10 m ahead, so a place beyond 15 m means that the hit did not stop him.
  EXPECT_GT(world.RunnerOnRoad().z, 15);
}

// With one heart the first hit is the last, which leads to a fall instead of a run through the
// obstacle.
struct RunnerWithOneHeart : RunnerOnTheRoad {
  RunnerWithOneHeart() : RunnerOnTheRoad({.Hearts = 1}) {}
};

TEST_F(RunnerWithOneHeart, FallsBeforeTheBlockThatWasHit) {
  const Obstacle& block = Put("block", 2.85f);
  Step(2);
  EXPECT_EQ(Hearts(), 0);
  EXPECT_TRUE(block.Owner().ActiveItself());
}

// Else the block would stand between the camera and the fallen runner.
TEST_F(RunnerWithOneHeart, BurstsTheBlockThatWasHitFromTheSide) {
  // With its centre 10 m ahead and a length of 12 m, the block reaches from 4 to 16 m in the left
  // lane. The runner is beside it when he changes lanes, so he meets its long side and not its
  // front.
  const Obstacle& block = Put("block", 2.85f, 10, -1, 12);
  Step(0.7f);
  world.Do(ChangeLaneLeft);
  Step(1);
  EXPECT_EQ(Hearts(), 0);
  EXPECT_FALSE(block.Owner().ActiveItself());
}

TEST_F(RunnerOnTheRoad, BreaksObstaclesWithADropOrAPower) {
  int& broken = Count(GameEvents::DestroyObstacle);
  const SceneObject& hurdle = Put("hurdle").Owner();
  const Collider& box = *hurdle.Find<Collider>();
  Step(0.6f);
  world.Do(Jump);
  Step(0.25f);
  // The drop has to come while he is in the air over the hurdle, so the times before it matter:
  // the jump starts after 0.6 s and the drop 0.25 s later.
  world.Do(FastFall);
  Step(0.6f);
  EXPECT_EQ(broken, 1);
  EXPECT_FALSE(box.Enabled());
  Step(1);
  EXPECT_TRUE(box.Enabled()) << "it stands again, behind him";

  // With this value at 1, running into the block breaks it and is counted: the count goes from 1
  // to 2 and the three hearts stay.
  GlobalGameValues::Create<float>("DestroyObstaclesLevel", 1);
  Put("block", 2.85f);
  Step(2);
  EXPECT_EQ(broken, 2);
  EXPECT_EQ(Hearts(), 3);
}

TEST_F(RunnerOnTheRoad, BreaksNoObstacleByRunningIntoIt) {  // it bursts, but quests and cards don't count it
  int& broken = Count(GameEvents::DestroyObstacle);
  // A shield of strength 1 takes the first hit, so the hearts stay at 3 in the first round and
  // fall to 2 in the second. The count must stay 0 both with and without the shield.
  runner.Shields.AddShield(std::make_shared<ObstacleShield>(DamageLimitShieldSettings{.ShieldStrength = 1}));
  for (const int hearts : {3, 2}) {
    Put("block", 2.85f);
    Step(4);
    EXPECT_EQ(Hearts(), hearts);
    EXPECT_EQ(broken, 0);
  }
}

TEST_F(RunnerOnTheRoad, WalksThroughWallsInARift) {
  int& walked = Count(GameEvents::RiftWalkedThroughObstacle);
  GlobalGameValues::Create<float>("RiftWalkState", 1);
  const Obstacle& block = Put("block", 2.85f);
  Step(2);
  // One event for the whole walk through the block, although he is inside it for several frames.
  // The block also stays active, unlike one that bursts.
  EXPECT_EQ(walked, 1);
  EXPECT_EQ(Hearts(), 3);
  EXPECT_TRUE(block.Owner().ActiveItself());
  EXPECT_GT(world.RunnerOnRoad().z, 15);
}

TEST_F(RunnerOnTheRoad, IsForgivenAFewCentimetresInTheAir) {
  for (const float missing : {0.05f, 1.f}) {
    const float before = world.RunnerOnRoad().z;
    // The jump lifts him by 0.7 m, while the hurdles are 0.75 m and 1.7 m high. Missing 5 cm is
    // forgiven and leaves 3 hearts; missing a metre costs one. In both cases he runs on.
    Put("hurdle", 0.7f + missing, 2.5f);
    runner.ForceJump(0.7f);  // height above the present one
    Step(1);
    EXPECT_EQ(Hearts(), missing < 0.1f ? 3 : 2);
    EXPECT_GT(world.RunnerOnRoad().z, before + 8);
  }
}

TEST(ABrush, IsAtTheSideBehindABendToo) {
  for (const Vec3 heading : {Forward, Right, -Forward, -Right}) {
    const RunnerWorld world({.Heading = heading});
    const SceneObject& runner = world.runner().Owner();
    const auto isBrush = [&](Vec3 from) {
      MotorCollisionInfo touch;
      // The point of contact is reckoned from where the body is after this move, 1.42 m up and
      // 0.34 m from its axis. A touch in front counts in full and one at either side is forgiven.
      // Repeating this for four headings shows that the sides are those of the runner and not of
      // the world's axes.
      touch.MoveDelta = runner.Forward() * 0.2f;
      touch.Hit.Point = runner.Position() + touch.MoveDelta + Up * 1.42f + from * 0.34f;
      return runner.Find<BodyForgivenessMap>()->GetForgivenessResultFor(touch).IsForgiven;
    };
    EXPECT_FALSE(isBrush(runner.Forward()));
    EXPECT_TRUE(isBrush(runner.Right()));
    EXPECT_TRUE(isBrush(-runner.Right()));
  }
}

// ---- what it tells ----

TEST(ABend, IsNotToldOnStraightRoad) {
  // 359 degrees lies just before the wrap to 0. A lane change or a jump there must not pass for a
  // bend either.
  for (const float degrees : {0, 90, 180, 270, 359}) {
    RunnerWorld world({.Heading = AngleAxis(degrees, Up) * Forward});
    int bends = 0;
    world.runner().OnRunnerTakingTurn.Add(&world.runner(), [&](bool, LaneChangeDirection) { ++bends; });
    for (const auto move : {ChangeLaneLeft, Jump, ChangeLaneRight}) {
      world.Do(move);
      world.Step(Seconds{1});
    }
    EXPECT_EQ(bends, 0) << degrees;
  }
}

TEST_F(RunnerOnTheRoad, TellsOfEachMoveOnce) {
  std::string said;
  // Appends a word for each event, so that a single string shows both the order and the number of
  // the events. A drop, which is not asked for, would show up as an extra word.
  const auto listen = [&](Event<>& event, const char* word) { event.Add(&runner, [&said, word] { said += word; }); };
  listen(runner.OnJumpDetected, "jump ");
  listen(runner.OnLandEvent, "land ");
  listen(runner.OnSlideDetected, "slide ");
  listen(runner.OnFastFallDetected, "drop ");
  listen(runner.OnLeftLaneChangeStarted, "left ");
  listen(runner.OnRightLaneChangeStarted, "right ");
  int &jumps = Count(GameEvents::Jump), &scores = Count(CoreEvents::GainScore);
  for (const auto move : {Jump, Slide, ForceChangeLaneLeft, ForceChangeLaneRight}) {
    world.Do(move);
    Step(1);
  }
  EXPECT_EQ(said, "jump land slide left right ");
  EXPECT_EQ(jumps, 1);
  // Four moves of 1 s at 60 frames a second make 240 frames.
  EXPECT_EQ(scores, 240);  // reported in each frame, whatever the amount
}

// Has a free revive on offer at any time, so a death leads to the offer.
struct FreeRevives final : IReviveOffer {
  int ReviveFreeAmount() const override { return 1; }
  int ReviveWithAdAmount() const override { return 0; }
  bool ShouldShowRevivePopup(int, int) const override { return true; }
};

TEST_F(RunnerOnTheRoad, DiesAndIsRevivedOnce) {
  Services().Register<IReviveOffer>(std::make_shared<FreeRevives>());
  int &deaths = Count(GameEvents::Death), &revivals = Count(GameEvents::Revive), gained = 0;
  runner.OnHeartsGained.Add(&runner, [&](int) { ++gained; });
  runner.DeactivateAllEffects();  // the runner was not frozen, so nothing resumes
  // Takes the three hearts at once.
  runner.TakeDamage(Damage(3));
  Step(2);
  EXPECT_EQ(deaths, 1);
  runner.BeginSaveMe(runner.Position());
  Step(0.1f);
  EXPECT_EQ(runner.CurrentState(), &runner.States().Running);
  // The revived runner has one heart. This hit falls between BeginSaveMe and EndSaveMe and must
  // not take it.
  runner.TakeDamage(Damage(1));
  EXPECT_EQ(Hearts(), 1);
  runner.EndSaveMe();
  Step(4);
  EXPECT_EQ(revivals, 1);
  // The heart that comes with the revive is not reported as a gain.
  EXPECT_EQ(gained, 0);
  EXPECT_FALSE(runner.HasInvincibilityOfType(InvincibilityType::NoDamage));
}

TEST(RunnerInARun, IsSafeAfterEachRevive) {
  RunWithPowers run;
  RunnerPawnExtension& runner = run.Runner();
  assets->AddText("early", R"({"guid": "2c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "ReviveSettings",
      "PowerTiming": "BeforeCountdown", "PostSaveMePower": {"PowerID": 104}})");
  // The flag tells whether protection still holds 2 s after EndSaveMe. With PowerTiming set to
  // BeforeCountdown it has run out by then. Two seconds later it is gone in both cases, so the
  // next round starts without any left over.
  for (const auto& [settings, isSafeAfterCountdown] : {std::pair("runner/revive", true), {"early", false}}) {
    runner.ReviveSettings = assets->Find<ReviveSettings>(settings);
    runner.BeginSaveMe(runner.Position());
    run.World.Step(Seconds{4});
    EXPECT_TRUE(runner.HasInvincibilityOfType(InvincibilityType::NoDamage)) << settings;
    runner.EndSaveMe();
    run.World.Step(Seconds{2});
    EXPECT_EQ(runner.HasInvincibilityOfType(InvincibilityType::NoDamage), isSafeAfterCountdown) << settings;
    run.World.Step(Seconds{2});
    EXPECT_FALSE(runner.HasInvincibilityOfType(InvincibilityType::NoDamage)) << settings;
  }
}

TEST_F(RunnerOnTheRoad, StrikesAsItMoves) {
  EXPECT_EQ(runner.GetMeleeAttackState(), MeleeAttackState::Running);
  // The state is read 0.1, 0.3 and 0.6 s after the lane change begins; it has gone back to Running
  // by the last of these.
  world.Do(ChangeLaneLeft);
  Step(0.1f);
  EXPECT_EQ(runner.GetMeleeAttackState(), MeleeAttackState::StandingLaneChange);
  Step(0.2f);
  EXPECT_EQ(runner.GetMeleeAttackState(), MeleeAttackState::StandingLaneChange);  // for a moment more
  Step(0.3f);
  EXPECT_EQ(runner.GetMeleeAttackState(), MeleeAttackState::Running);
  world.Do(Slide);
  Step(0.1f);
  EXPECT_EQ(runner.GetMeleeAttackState(), MeleeAttackState::Sliding);
}

// ---- what it gets ----

TEST_F(RunnerOnTheRoad, CountsEachCoinOnceForTheRunAndForTheKeystone) {
  // The meter is made with 10, so the fill is expected as the coin's share of 10. It must be
  // registered before the pickup.
  auto meter = std::make_shared<CoinMeterController>(10);
  Services().Register<ICoinMeter>(meter);
  int coins = 0;
  runner.OnCoinPickUp.Add(&runner, [&](int amount) { coins += amount; });
  auto& coin = *Instantiate(*assets->Find<SceneObject>("coins/blue")).Find<CoinPickup>();
  runner.PickupCoin(coin);
  EXPECT_EQ(coins, coin.CoinValue());
  EXPECT_FLOAT_EQ(meter->NormalizedMeterFillAmount(), static_cast<float>(coin.CoinMeterFill()) / 10);
  runner.AddCoinsToInventory(7, false);
  EXPECT_EQ(coins, coin.CoinValue() + 7);
  runner.AddCoinsToInventory(7, true);  // true: the run adds the coins itself
  EXPECT_EQ(coins, coin.CoinValue() + 7);
}

struct TwoHearts final : IGameEffect {
  std::shared_ptr<IGameEffectInstanceData> Activate(Power&, const KeywordResolver&) const override {
    // Raises the maximum by two and then fills the new hearts, which makes 5 of the 3 the world
    // starts with. Health is borrowed from the runner and must be set before the effect is
    // activated.
    Health->AddMaxHealth(2);
    Health->AddHealth(2);
    return nullptr;
  }
  RunnerPawnHealth* Health = nullptr;
};
struct Chosen final : IChosenRunner {
  std::string Id() const override { return "test"; }
  Ref<SceneObject> BodyTemplate() const override { return Body; }
  // Builds the power from Trait at the time of the call, so a test must fill in the effects before
  // the starting abilities are activated. Body can be exchanged in the same way between two calls
  // of InitializeCharacter.
  std::vector<std::shared_ptr<Power>> StartingPowers() const override { return {Power::CreateFrom(*Trait)}; }
  Ref<SceneObject> Body = assets->Find<SceneObject>("animation/runner/body");
  std::shared_ptr<PowersTableEntry> Trait = std::make_shared<PowersTableEntry>();
};

TEST_F(RunnerOnTheRoad, StartsWithTheBodyAndTheHeartsOfTheChosenRunner) {
  auto trait = std::make_shared<TwoHearts>();
  trait->Health = &runner.PawnHealth();
  auto chosen = std::make_shared<Chosen>();
  chosen->Trait->AdvancedPowerEffects = {trait};
  ReplaceService<IChosenRunner>(chosen);
  int gained = 0;
  runner.OnHeartsGained.Add(&runner, [&](int) { ++gained; });
  const Ref<RunnerPawnBodyWrapper> former = runner.BodyWrapper();
  runner.InitializeCharacter(false, nullptr);
  // The reference turns false because the old body is destroyed when the new one is put on.
  EXPECT_FALSE(former);
  EXPECT_TRUE(runner.BodyWrapper());
  runner.ActivateStartingAbilities();
  EXPECT_EQ(Hearts(), 5);
  EXPECT_EQ(gained, 0);
  Step(0.5f);

  const Ref<RunnerPawnBodyWrapper> worn = runner.BodyWrapper();
  // A chosen runner without a body leaves the one he wears in place and logs an error. The log
  // must be watched before the call that writes to it.
  chosen->Body = nullptr;
  const auto log = LogWatch::Start();
  runner.InitializeCharacter(false, nullptr);
  EXPECT_EQ(runner.BodyWrapper(), worn.Get());
  EXPECT_EQ(log->Last(), "[RunnerPawnExtension] Tried to get runner config with ID test but got null config");
}

TEST(HeartsOfTalents, AreThereWhenTheRunStartsAndNotGainedInIt) {
  // Hearts added before StartRunning belong to the start and raise no event. Once he runs, the
  // loss of a heart is not reported as a gain, and getting it back is, which makes one.
  RunnerWorld world({.Started = false});
  int gained = 0;
  world.runner().OnHeartsGained.Add(&world.runner(), [&](int) { ++gained; });
  world.runner().PawnHealth().AddMaxHealth(2);
  world.runner().PawnHealth().FullHeal();
  world.runner().StartRunning();
  EXPECT_EQ(gained, 0);
  world.runner().PawnHealth().AddHealth(-1);
  world.runner().PawnHealth().AddHealth(1);
  EXPECT_EQ(gained, 1);
}

}  // namespace
}  // namespace Vantor
