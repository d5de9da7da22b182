/*
 * Lets a runner with three hearts stand in puddles frame by frame and watches the meters that cost
 * a heart when they are full. The fixture brings its own fill and drain times, so the expected
 * values follow from the JSON below. Stand passes the time, with or without hits, and Fill reads
 * the result.
 */
#include "game/runner/hurt/runner_pawn_health.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/values/game_value_modifiers.h"
#include "framework/values/global_game_values.h"
#include "game/damage/damage_table.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct HazardMeters : testing::Test {
  void Stand(int row, double seconds) {  // in a puddle with that row of the damage table; 0: beside the puddle
    // The small margin keeps rounding errors in the sum of sixtieths from adding one frame too
    // many.
    for (double time = 0; time < seconds - 0.001; time += 1.0 / 60) {
      game.Step(1.0 / 60);
      if (row) health.TakeDamage(assets->Find<DamageTable>("tables/damage")->GetEntryByID(row)->Instantiate());
      health.Tick(Time::Delta());
    }
  }
  float Fill(HazardTypes hazard) const { return health.Meters.at(hazard).FillPercent; }
  static const PoisonDamageSettings* Settings() {
    assets->AddText("meters", R"({"type": "PoisonDamageSettings",
      "PoisonSettings": {"ObstacleCategorySettings": {
        "VolumetricObstacle": {"FillTimeMultiplier": 1.2, "DrainTimeMultiplier": 6},
        "UnavoidableZone": {"FillTimeMultiplier": 2.4, "DrainTimeMultiplier": 3}}},
      "IceSettings": {"DamageAmount": 0, "Multipliers": {
        "VolumetricObstacle": {"FillTimeMultiplier": 1.5, "DrainTimeMultiplier": 6}}},
      "FireSettings": {"Multipliers": {
        "VolumetricObstacle": {"FillTimeMultiplier": 0.9, "DrainTimeMultiplier": 4}}}})");
    return assets->Find<PoisonDamageSettings>("meters");
  }

  TestGame game;
  // Declared after game, so that Settings() runs once the game exists and the health is destroyed
  // before it.
  RunnerPawnHealth health{3, Settings()};
};

TEST_F(HazardMeters, FillInTheTimeTheyShouldAndThenCostAHeart) {
  const struct {
    int Row;
    HazardTypes Hazard;
    double FullAfter;
    int Hearts;
  } cases[] = {{1, HazardTypes::Poison, 1.2, 1}, {20, HazardTypes::Ice, 1.5, 0}, {21, HazardTypes::Fire, 0.9, 1}};
  int filled = 0;
  health.OnMeterFilled.Add([&](HazardTypes) { ++filled; });
  for (const auto& c : cases) {
    SCOPED_TRACE(NameOfEnum(c.Hazard));
    // The case before may have cost a heart, and each one counts down from 3.
    health.FullHeal();
    filled = 0;
    // The moment is bracketed: poison fills after 1.2 s, so nothing may happen in the first 1.15
    // s, and the next 0.1 s must bring exactly one filling.
    Stand(c.Row, c.FullAfter - 0.05);
    EXPECT_EQ(filled, 0);
    EXPECT_EQ(health.HitPointsRemaining(), 3);
    Stand(c.Row, 0.1);
    EXPECT_EQ(filled, 1);
    EXPECT_EQ(health.HitPointsRemaining(), 3 - c.Hearts);
    // A full meter starts again from empty, so only the last few frames are in it.
    EXPECT_LT(Fill(c.Hazard), 0.1f);
  }
}

TEST_F(HazardMeters, FillFasterWhereHazardsAreWorse) {
  // 0.3 of 1.2 s would fill a quarter; level 2 doubles that to a half.
  health.HazardLevel = 2;
  Stand(1, 0.3);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.5f, 0.02f);
  // Without hazard damage the puddle no longer fills the meter, but it does not drain either.
  health.HazardDamage = 0;
  Stand(1, 0.3);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.5f, 0.02f);
}

TEST_F(HazardMeters, FillInOtherTimesInZonesThatNobodyCanAvoid) {
  // The other pair of times applies now: 1.2 of 2.4 s fills a half, and 0.75 of 3 s drains a
  // quarter.
  health.Meters.at(HazardTypes::Poison).MostRecentObstacle = PoisonObstacleType::Unavoidable;
  Stand(1, 1.2);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.5f, 0.02f);
  Stand(0, 0.75);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.25f, 0.02f);
}

TEST_F(HazardMeters, DrainBesideThePuddle) {
  Stand(1, 0.6);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.5f, 0.02f);
  Stand(0, 1.5);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.25f, 0.02f);
  // 2 of 6 s would drain a third, more than the quarter that is left, so the meter has to stop at
  // 0.
  Stand(0, 2);
  EXPECT_EQ(Fill(HazardTypes::Poison), 0);
}

TEST_F(HazardMeters, WithMoreStacksKeepThoseTheyHave) {
  Stand(1, 0.6);
  GlobalGameValues::Get<float>("BonusPoisonStacks").AddModifier(std::make_shared<FloatAdditionModifier>(1.0f));
  // No time passes, so nothing drains: the half stack stays and is now a quarter of two.
  health.Tick(0);
  EXPECT_NEAR(health.Meters.at(HazardTypes::Poison).CurrentStacks(), 0.5f, 0.02f);
  EXPECT_NEAR(Fill(HazardTypes::Poison), 0.25f, 0.01f);
}

TEST_F(HazardMeters, KillWithTheLastHeart) {
  int deaths = 0, shown = 0;
  health.OnDeath.Add([&] { ++deaths; });
  health.ReactToElementalDamage.Add([&](const Damage&, bool, bool) { ++shown; });
  // Three hits take the three hearts; the fourth meets a dead runner and may neither be shown nor
  // cause a second death.
  for (int i = 0; i < 4; ++i) {
    health.TakeDamage(Damage(1, {DamageTags::IceTag, DamageTags::PoisonTag}));  // a single hit with all its damage
    health.Tick(0);
  }
  // Of the two tags poison decides, both for the meter and for the reason of death.
  EXPECT_EQ(Fill(HazardTypes::Ice), 0);
  EXPECT_EQ(shown, 3);
  EXPECT_EQ(deaths, 1);
  ASSERT_TRUE(health.DeathReason());
  EXPECT_EQ(health.DeathReason()->DamageSource(), "PoisonHeartLoss");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
