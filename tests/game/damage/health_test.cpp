/*
 * Sends hits, heals, modifiers and invincibility to a Health and compares the hit points left with
 * what its events reported. Damage is fractional while hit points are whole, so the cases dwell on
 * rounding, on the limits at 0 and at the maximum, and on which rule wins when several apply.
 */
#include "game/damage/health.h"

#include <gtest/gtest.h>

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct Halving final : IDamageModifier {
  void ModifyDamage(Damage& damage) override { damage.ModifiedValue /= 2; }
};

using enum InvincibilityType;

TEST(Health, LosesTheCostOfEachKindOfHit) {
  const Damage hit(10), lethal(0, {DamageTags::LethalTag}), ignored(10, {DamageTags::IgnoreTag}),
      overriding(10, {DamageTags::OverrideNoDeathFlagTag});
  // Ties round to even, so 10 hit points become 8 after 2.5 and 6 after 3.5. A hit of 0.5 changes
  // nothing and is reported all the same.
  const struct {
    const char* What;
    int Before;
    std::vector<InvincibilityType> Invincibility;
    Damage Hit;
    int After, Reports = 1;
  } cases[] = {
      {"halves go to the even neighbour", 10, {}, Damage(2.5f), 8},
      {"and up as well", 10, {}, Damage(3.5f), 6},
      {"nothing is reported, too", 10, {}, Damage(0.5f), 10},
      {"never below 0", 3, {}, hit, 0},
      {"never above the maximum", 3, {}, Damage(-10), 3},
      {"lethal", 7, {}, lethal, 0},
      {"ignored", 7, {}, ignored, 7, 0},
      {"safe", 7, {NoDamage}, hit, 7, 0},
      {"lethal although safe", 7, {NoDamage}, lethal, 0},
      {"cannot die", 3, {NoDeath}, hit, 1},
      {"cannot survive that", 3, {NoDeath}, overriding, 0},
      {"dead stays dead", 0, {NoDeath}, hit, 0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.What);
    Health health(c.Before);
    int reports = 0;
    health.OnHealthChanged.Add([&](int, int) { ++reports; });
    for (const InvincibilityType type : c.Invincibility) health.AddInvincibility(type);
    health.TakeDamage(c.Hit);
    EXPECT_EQ(health.HitPointsRemaining(), c.After);
    EXPECT_EQ(reports, c.Reports);
  }
}

TEST(Health, HasRoomForAnyNumber) {
  constexpr int many = std::numeric_limits<int>::max();
  Health health(3, 5);
  // 3 plus the largest int does not fit an int, so the sum has to stop at the maximum instead of
  // wrapping to a negative number.
  health.AddHealth(many);
  EXPECT_EQ(health.HitPointsRemaining(), 5);
  health.AddMaxHealth(many);
  health.AddHealth(many);
  EXPECT_EQ(health.HitPointsRemaining(), many);
}

TEST(Health, ModifiersWeakenNoLethalHit) {
  Health health(7);
  health.AddDamageModifier(std::make_shared<Halving>());
  std::vector<float> hits;
  health.DamageApplied.Add([&](const Damage& damage) { hits.push_back(damage.ModifiedValue); });
  health.TakeDamage(Damage(4));
  // The first hit is halved to 2 and leaves 5. The lethal one then takes exactly those 5, whatever
  // its own value of 1 and the modifier say.
  health.TakeDamage(Damage(1, {DamageTags::LethalTag}));
  EXPECT_EQ(hits, (std::vector<float>{2, 5}));
}

TEST(Health, IsSafeUntilEachGrantHasEnded) {
  Health health(2);
  // If this removal without a grant counted as -1, the two grants would add up to 1 and the next
  // removal would already end the protection.
  health.RemoveInvincibility(NoDamage);
  for (int i = 0; i < 2; ++i) health.AddInvincibility(NoDamage);
  health.RemoveInvincibility(NoDamage);
  EXPECT_TRUE(health.HasInvincibilityOfType(NoDamage));
  health.RemoveInvincibility(NoDamage);
  EXPECT_FALSE(health.HasInvincibilityOfType(NoDamage));
}

TEST(Health, HealsUpToItsMaximum) {
  Health health(5);
  std::vector<int> healed;
  health.Healed.Add([&](int amount) { healed.push_back(amount); });
  health.TakeDamage(Damage(3));
  health.FullHeal();
  health.TakeDamage(Damage(1));
  // Only 1 point is missing here, yet Healed reports the 4 that were asked for.
  health.AddHealth(4);
  EXPECT_EQ(health.HitPointsRemaining(), 5);
  EXPECT_EQ(healed, (std::vector<int>{3, 4}));

  // A lower maximum does not cut the hit points by itself; the next hit does, even one of 0.
  health.RemoveMaxHealth(3);
  EXPECT_EQ(health.HitPointsRemaining(), 5);
  health.TakeDamage(Damage(0));
  EXPECT_EQ(health.HitPointsRemaining(), 2);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
