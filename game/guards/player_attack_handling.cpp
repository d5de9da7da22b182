/*
 * Picks the response to a runner's attack from a list in the data, with one default for attacks
 * that the list leaves out. The config makes the feature, and the feature only reads the config.
 */
#include "game/guards/player_attack_handling.h"

#include <algorithm>

namespace Vantor::Enemies {

void PlayerAttackResponse::Describe(TypeBuilder<PlayerAttackResponse>& type) {
  type.Field("MeleeAttackType", &PlayerAttackResponse::MeleeAttackType, "AttackType")
      .Field("IgnoresPlayerDamage", &PlayerAttackResponse::IgnoresPlayerDamage)
      .Field("IgnoreHitKnockback", &PlayerAttackResponse::IgnoreHitKnockback)
      .Field("IgnoreAttackDirection", &PlayerAttackResponse::IgnoreAttackDirection)
      .Field("PawnLaunchHeight", &PlayerAttackResponse::PawnLaunchHeight)
      .Field("DamageBackToRunner", &PlayerAttackResponse::DamageBackToRunner, "MeleeDamageConfig");
}

void AdvancedPlayerAttackHandling::Config::Describe(TypeBuilder<Config>& type) {
  type.Field("DefaultResponse", &Config::DefaultResponse).Field("Responses", &Config::Responses);
}
// The feature keeps a reference to this config instead of a copy, so the config must outlive it.
std::unique_ptr<IEnemyFeature> AdvancedPlayerAttackHandling::Config::MakeFeature() const {
  return std::make_unique<AdvancedPlayerAttackHandling>(*this);
}

// The first matching entry wins if an attack is listed twice. The result refers into the config.
const PlayerAttackResponse& AdvancedPlayerAttackHandling::GetResponse(MeleeAttackState attack) const {
  const auto own = std::ranges::find(settings_.Responses, attack, &PlayerAttackResponse::MeleeAttackType);
  return own == settings_.Responses.end() ? settings_.DefaultResponse : *own;
}

}  // namespace Vantor::Enemies
