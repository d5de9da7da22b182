/*
 * Builds a runner from JSON and checks how a percentage and a global modifier raise its attack
 * damage. The results are whole numbers, so the inputs are chosen to show how fractions are
 * rounded.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/values/global_game_values.h"
#include "game/damage/attacks/player_damage_component.h"

namespace Vantor {
namespace {

TEST(PlayerDamage, GrowsWithPowersAndTalents) {
  TestGame game;
  assets->AddText("attacks", R"({"type": "PlayerDamageSettings", "DefaultSlidingDamage": 5,
                                 "DefaultSlamDownSplashDamage": 30, "SlidingDamageTags": ["knockback"]})");
  assets->AddText("runner", R"({"type": "Template", "root": {"name": "Runner", "components": [
                                 {"type": "PlayerDamageComponent", "DamageSettings": "attacks"}]}})");
  Instantiate(*assets->Find<SceneObject>("runner"));  // of an earlier run
  auto& damage = *Instantiate(*assets->Find<SceneObject>("runner")).Find<PlayerDamageComponent>();
  auto& sliding = GlobalGameValues::Get<float>("RunnerSlidingAttackDamage");

  EXPECT_EQ(damage.GetDamage(MeleeAttackState::Sliding).ModifiedValue, 5);
  EXPECT_TRUE(damage.GetDamage(MeleeAttackState::Sliding).HasTag(Damage::GetTagID("knockback")));
  // 10 percent more turns 5 into 5.5, which rounds to 6, and 30 into 33.
  damage.DamageIncreasePercentage = 10;
  EXPECT_EQ(damage.GetDamage(MeleeAttackState::Sliding).ModifiedValue, 6);
  EXPECT_EQ(damage.GetSlamDownAttackSplashDamage().ModifiedValue, 33);
  // The global value is shared by both runners, so neither the earlier one nor repeated queries
  // may pile up modifiers in it.
  EXPECT_EQ(sliding.GetModifierCount(), 1);
  // Whether 0.7 is added before or after the percentage, the sum stays below 6.5 and rounds to 6.
  sliding.AddModifier(std::make_shared<FloatAdditionModifier>(0.7f));
  EXPECT_EQ(damage.GetDamage(MeleeAttackState::Sliding).ModifiedValue, 6);
  EXPECT_FALSE(damage.DoesFastFallDestroyObstacles());
}

}  // namespace
}  // namespace Vantor
