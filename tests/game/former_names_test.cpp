/*
 * Reads the same settings once under former field names and once under the present ones and
 * expects equal objects. Whoever renames a field of these types has to keep the old name readable,
 * or data that still uses it would silently fall back to defaults. The last test covers a former
 * name that now stands for two fields.
 */
#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "game/damage/damage_table.h"
#include "game/guards/enemy_config.h"
#include "game/guards/moves/hop_movement.h"
#include "game/guards/moves/rush_movement.h"
#include "game/guards/player_attack_handling.h"
#include "game/run/score/score_multipliers_settings.h"
#include "game/track/planning/transitions/track_conditions.h"
#include "game/track/runner/acceleration_settings.h"

namespace Vantor::Enemies {
namespace {

// Equality alone would also hold if both names were ignored and both objects kept their defaults,
// so the result must differ from T() too. Values in the texts therefore must not be the defaults.
template <class T>
void ReadsAlike(const char* former, const char* now) {
  T a, b;
  OverwriteFromJson(former, a);
  OverwriteFromJson(now, b);
  EXPECT_EQ(ToJson(a), ToJson(b)) << former;
  EXPECT_NE(ToJson(a), ToJson(T())) << former;
}

TEST(FormerNames, AreStillRead) {
  ReadsAlike<PlayerAttackResponse>(R"({"AttackType": 2})", R"({"MeleeAttackType": 2})");
  // Both levels are renamed here, the outer object and the Element inside it.
  ReadsAlike<PlayerAttackResponse>(R"({"MeleeDamageConfig": {"Value": 3, "Element": 1}})",
                                   R"({"DamageBackToRunner": {"Value": 3, "DamageType": 1}})");
  ReadsAlike<EnemyConfig>(R"({"CoinsOnKilled": 7, "PetFoodOnKilled": 2, "DisplayName": "Hopper"})",
                          R"({"CoinsOnKilledBase": 7, "PetFoodOnKilledBase": 2, "DebugName": "Hopper"})");
  ReadsAlike<EnemyConfig::InteractWithOtherEnemySettings>(
      R"({"Shape": {"Extents": [1, 2, 3]}, "DamageOtherEnemiesAmount": 4, "BackRetaliateDamageAmount": 5})",
      R"({"EnemyCollisionBounds": {"Extents": [1, 2, 3]}, "FeetAttackDamageAmount": 4, "BackWinsDamageAmount": 5})");
  ReadsAlike<EnemyHopMovement::Config>(R"({"JumpDurationSeconds": 2})", R"({"MinJumpDurationSeconds": 2})");
  ReadsAlike<EnemyRushMovement::Config>(R"({"ObstacleBreakZone": [1, 2, 3]})",
                                        R"({"ObstacleBreakZoneExtents": [1, 2, 3]})");
  ReadsAlike<ScoreMultiplierPercentBrackets::Bracket>(R"({"PercentileThresholdToNextBracket": 0.5})",
                                                      R"({"PercentThresholdToNextBracket": 0.5})");
  ReadsAlike<DamageTableEntry>(R"({"Metered": true})", R"({"DamageOverTime": true})");
  ReadsAlike<DistanceSinceLastTransitionCondition>(R"({"DistanceToLastTransition": 90})", R"({"Distance": 90})");
  ReadsAlike<AccelerationSettings>(R"({"MinSpeed": 6, "MaxSpeed": 20})", R"({"StartingSpeed": 6, "FinalSpeed": 20})");
}

TEST(FormerNames, OfSeveralFieldsCountForThoseThatTheFileDoesNotNameItself) {
  // One former name sets both fields, so each gets 3.
  ReadsAlike<EnemyConfig>(R"({"DefeatAnimationDuration": 3})",
                          R"({"DeathAnimationDuration": 3, "DeathAnimationFlyBackSpeed": 3})");
  // The former name comes second in the text and still must not overwrite the 8 that the file
  // gives under the field's own name.
  ReadsAlike<EnemyConfig>(R"({"DeathAnimationFlyBackSpeed": 8, "DefeatAnimationDuration": 3})",
                          R"({"DeathAnimationDuration": 3, "DeathAnimationFlyBackSpeed": 8})");
}

}  // namespace
}  // namespace Vantor::Enemies
