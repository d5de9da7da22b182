/*
 * Sends hits through a ShieldsState and compares the damage that remains with the strength that
 * the shields keep. A shield that is used up leaves the state, unless it waits there to recharge
 * as the obstacle shield does below. Where time matters, the tests step the game clock and then
 * tick the state or send the next hit.
 */
#include "game/damage/shields.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/objects/service_locator.h"
#include "game/coin_meter.h"

namespace Vantor {
namespace {

struct Shields : testing::Test {
  template <class T>
  std::shared_ptr<T> Put(const DamageLimitShieldSettings& settings) {
    auto shield = std::make_shared<T>(settings);
    state.AddShield(shield);
    return shield;
  }
  float Hit(Damage damage) {  // returns the damage that remains
    state.Handle(damage);
    return damage.ModifiedValue;
  }

  TestGame game;
  ShieldsState state;
};

TEST_F(Shields, BlockTheirOwnKindOfHit) {
  const Damage chaser(1, {DamageTags::ChaserTag}), enemy(1, {DamageTags::EnemyMeleeTag}),
      obstacle(1, {DamageTags::ObstacleTag}), projectile(1, {DamageTags::ProjectileTag});
  // The chaser shield gets a recharge rate and must still be gone once it is used up, unlike the
  // obstacle shield in the recharge test.
  const DamageLimitShieldSettings one{.ShieldStrength = 1}, recharging{.ShieldStrength = 1, .AutomaticRechargeRate = 1};
  const struct {
    std::shared_ptr<IShield> Shield;
    std::vector<float> Left;  // strength left of each shield
  } cases[] = {{std::make_shared<ChaserShield>(recharging), {0, 1, 1, 1}},
               {std::make_shared<EnemyShield>(one), {1, 0, 1, 1}},
               {std::make_shared<ObstacleShield>(one), {1, 1, 0, 1}},
               {std::make_shared<ProjectileShield>(one), {1, 1, 1, 0}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Shield->TypeName());
    state.AddShield(c.Shield);
    std::vector<float> left;
    // The hits come in the order of the columns in Left, so the single 0 in a row marks the kind
    // that this shield blocks.
    for (const Damage& hit : {chaser, enemy, obstacle, projectile}) left.push_back(Hit(hit));
    EXPECT_EQ(left, c.Left);
    // The state is shared by all cases, so a shield left behind could take part in the next one.
    EXPECT_TRUE(state.AllShields().empty());
  }
}

TEST_F(Shields, PassOnTheRestOfAHitOnlyIfTheyOverflow) {
  // Strength may fall below 0: 2 - 3 = -1 with or without overflow. The setting only decides
  // whether the missing 1 goes on as damage.
  const struct {
    int Strength;
    bool Overflows;
    float Hit, Left, StrengthAfter;
  } cases[] = {{2, true, 3, 1, -1}, {2, false, 3, 0, -1}, {3, true, 1, 0, 2}};
  for (const auto& c : cases) {
    const auto shield =
        Put<DamageLimitShield>({.ShieldStrength = c.Strength, .ExcessDamageShouldOverflow = c.Overflows});
    EXPECT_EQ(Hit(Damage(c.Hit)), c.Left);
    EXPECT_EQ(shield->ShieldStrength(), c.StrengthAfter);
    // The last shield still has 2 left and would not go by itself.
    state.RemoveAllShields();
  }
}

TEST_F(Shields, TheLatestTakesTheHitAndLeavesWhenItIsUsedUp) {
  std::vector<const IShield*> removed;
  state.OnShieldRemoved.Add([&](IShield& shield) { removed.push_back(&shield); });
  // The declarations run from left to right, so newer is added last and meets the hit first.
  const auto older = Put<DamageLimitShield>({.ShieldStrength = 1}),
             newer = Put<DamageLimitShield>({.ShieldStrength = 1});
  EXPECT_EQ(Hit(Damage(1)), 0);
  EXPECT_EQ(older->ShieldStrength(), 1);
  EXPECT_EQ(removed, (std::vector<const IShield*>{newer.get()}));
}

TEST_F(Shields, AreNotUsedUpByAPuddle) {
  const auto shield = Put<DamageLimitShield>({.ShieldStrength = 1});
  // Damage over time passes with its full value and costs the shield nothing.
  EXPECT_EQ(Hit(Damage(1, {DamageTags::DamageOverTime, DamageTags::PoisonTag})), 1);
  EXPECT_TRUE(shield->IsActive());
}

TEST_F(Shields, RechargeSomeTimeAfterTheLastHit) {
  const auto shield =
      Put<ObstacleShield>({.ShieldStrength = 1, .AutomaticRechargeRate = 0.5f, .AutomaticRechargeCooldown = 2});
  const auto wait = [&](double seconds) {
    for (int frames = static_cast<int>(seconds * 60); frames > 0; --frames) {
      game.Step(1.0 / 60);
      state.Tick(Time::Delta());
    }
  };
  Hit(Damage(1, {DamageTags::ObstacleTag}));
  // A strength of 0 makes the shield inactive, but it has to stay in the state, whose Tick
  // recharges it.
  EXPECT_FALSE(shield->IsActive());
  EXPECT_EQ(state.AllShields().size(), 1);
  wait(1.9);
  EXPECT_EQ(shield->ShieldStrength(), 0);
  // 3 s after the hit, 1 s of recharging lies behind the cooldown of 2 s, which gives 0.5 at this
  // rate.
  wait(1.1);
  EXPECT_NEAR(shield->ShieldStrength(), 0.5f, 0.02f);
  // 3 s more would add 1.5, but the strength stops at the initial 1.
  wait(3);
  EXPECT_EQ(shield->ShieldStrength(), 1);
}

TEST_F(Shields, MayLastForSomeSeconds) {
  const auto shield = std::make_shared<TimeLimitShield>(2, Time::Now());
  state.AddShield(shield);
  // The hits fall at 0, 1 and 2 s. The end of the 2 s no longer protects, so the third hit passes
  // whole, and the shield leaves without any Tick.
  for (const float left : {0, 0, 5}) {
    EXPECT_EQ(Hit(Damage(5)), left);
    game.Step(1);
  }
  EXPECT_TRUE(state.AllShields().empty());
}

TEST_F(Shields, OfCoinsSaveTheMeterAndNotTheHearts) {
  struct Meter final : ICoinMeter {
    int Protections = 0;
    float NormalizedMeterFillAmount() const override { return 0.5f; }
    void AddFillAmount(int) override {}
    void SetFillAmountToEmpty(bool) override {}
    void SetSingleUseProtection() override { ++Protections; }
  } meter;
  ServiceLocator::Initialize();
  Services().Register<ICoinMeter>(&meter);
  Put<CoinDamageLimitShield>({.ShieldStrength = 1});
  // The hit still reaches the hearts in full, although it uses up the shield and protects the
  // meter once.
  EXPECT_EQ(Hit(Damage(1)), 1);
  EXPECT_EQ(meter.Protections, 1);
  EXPECT_TRUE(state.AllShields().empty());
  // The locator was given the address of a local variable, so it is cleaned up while meter still
  // exists.
  ServiceLocator::Cleanup();
}

}  // namespace
}  // namespace Vantor
