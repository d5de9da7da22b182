/*
 * Checks the damage of a runner's strikes, which depends on the settings table, the global values
 * with their modifiers and a talent percentage. Both tests build the component through Add, which
 * hands it the table.
 */
#include "game/runner/strikes/player_damage_component.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/values/game_value_modifiers.h"
#include "framework/values/global_game_values.h"

namespace Vantor {
namespace {

struct RunnerStrikes : testing::Test {
  PlayerDamageComponent& Add() {
    return game.Create("Runner").Add<PlayerDamageComponent>([](PlayerDamageComponent& strikes) {
      strikes.DamageSettings = assets->Find<PlayerDamageSettings>("tables/player_damage");
    });
  }
  TestGame game;
};

TEST_F(RunnerStrikes, HurtAsTheirKindAndPowersSay) {
  const PlayerDamageComponent& strikes = Add();
  using enum MeleeAttackState;
  for (const auto& [state, value] : {std::pair{Running, 0}, {Sliding, 1}, {FastFalling, 2}, {StandingLaneChange, 1}}) {
    EXPECT_EQ(strikes.GetDamage(state).RawValue(), value);
    EXPECT_EQ(strikes.GetDamage(state).HasTag(DamageTags::KnockbackTag), state == Sliding || state == FastFalling);
  }
  // 1 and 3.7 make 4.7, and the expected 4 shows that the fraction is cut off, not rounded.
  GlobalGameValues::Get<float>("RunnerSlidingAttackDamage").AddModifier(std::make_shared<FloatAdditionModifier>(3.7f));
  EXPECT_EQ(strikes.GetSlidingAttackDamage().RawValue(), 4);
  EXPECT_TRUE(strikes.DoesFastFallDestroyObstacles());
  EXPECT_FALSE(strikes.DoesSlamDownSplashDestroyObstacles());
}

TEST_F(RunnerStrikes, GrowWithTalentsByAtLeastOneAndOnlyOnceARun) {
  Destroy(&Add().Owner());  // left from the former run
  game.Step(0.1);
  PlayerDamageComponent& strikes = Add();
  GameVariable<float>& slide = GlobalGameValues::Get<float>("RunnerSlidingAttackDamage");
  strikes.DamageIncreasePercentage = 10;
  // With 10 percent, 1 would become 1.1 and be cut to 1, so it is raised to 2, while 0 stays 0.
  // Growth counted for the former component as well would make 36 of 30.
  for (const auto& [base, value] : {std::pair{0, 0}, {1, 2}, {5, 6}, {30, 33}}) {
    slide.SetBaseValue(static_cast<float>(base));
    EXPECT_EQ(strikes.GetSlidingAttackDamage().RawValue(), value);
  }
}

}  // namespace
}  // namespace Vantor
