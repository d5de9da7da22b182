/*
 * Takes table rows along the whole path of a hit: the row makes a Damage, the shields may reduce
 * it, and the health takes what is left. Hearts and reports are checked apart, because a hit that
 * a shield has blocked is still reported, while one that NoDamage stops is not.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/damage/damage_table.h"
#include "game/damage/shields.h"
#include "game/runner/hurt/runner_pawn_health.h"

namespace Vantor {
namespace {

// Sends rows of the damage table through shields and invincibility to a runner with three hearts.
TEST(Hits, HurtUnlessAShieldOrInvincibilityHelps) {
  const TestGame game;
  const auto* const table = assets->Find<DamageTable>("tables/damage");
  const auto* const hazards = assets->Find<PoisonDamageSettings>("tables/hazards");
  const DamageLimitShieldSettings one{.ShieldStrength = 1};
  const auto all = std::make_shared<DamageLimitShield>(one);
  const auto obstacles = std::make_shared<ObstacleShield>(one);
  constexpr int obstacle = 2, fall = 4, guard = 8, graze = 13, poison = 1;
  // The fall costs all three hearts despite NoDamage or NoDeath, while the graze is reported
  // without costing one.
  const struct {
    int Row;
    std::shared_ptr<IShield> Shield;
    std::optional<InvincibilityType> Safe;
    int Hearts, Reports;
  } cases[] = {
      {obstacle, nullptr, {}, 2, 1},
      {obstacle, nullptr, InvincibilityType::NoDamage, 3, 0},
      {obstacle, obstacles, {}, 3, 1},
      {guard, obstacles, {}, 2, 1},
      {guard, all, {}, 3, 1},
      {fall, nullptr, {}, 0, 1},
      {fall, all, {}, 0, 1},
      {fall, nullptr, InvincibilityType::NoDamage, 0, 1},
      {fall, nullptr, InvincibilityType::NoDeath, 0, 1},
      {graze, nullptr, {}, 3, 1},
      {poison, nullptr, {}, 3, 0},  // fills the poison meter instead
  };
  for (const auto& c : cases) {
    const DamageTableEntry& row = *table->GetEntryByID(c.Row);
    SCOPED_TRACE(row.Name + (c.Shield ? " on a shield" : "") + (c.Safe ? " while safe" : ""));
    // Health and shield state are new for each case, so hearts lost and invincibility granted do
    // not carry over.
    RunnerPawnHealth health(3, hazards);
    int reports = 0;
    health.DamageApplied.Add([&](const Damage&) { ++reports; });
    if (c.Safe) health.AddInvincibility(*c.Safe);
    ShieldsState shields;
    if (c.Shield) shields.AddShield(c.Shield);

    Damage hit = row.Instantiate();
    // Handle changes the hit in place, so it has to come before TakeDamage.
    shields.Handle(hit);
    health.TakeDamage(hit);
    EXPECT_EQ(health.HitPointsRemaining(), c.Hearts);
    EXPECT_EQ(reports, c.Reports);
  }
}

}  // namespace
}  // namespace Vantor
