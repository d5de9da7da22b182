#pragma once
#include <vector>

#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Vantor::Enemies {

// How a guard responds to one kind of attack.
struct PlayerAttackResponse {
  MeleeAttackState MeleeAttackType = MeleeAttackState::None;  // None: contact without an attack
  bool IgnoresPlayerDamage = false;
  bool IgnoreHitKnockback = false;  // the guard is not knocked ahead
  bool IgnoreAttackDirection = false;  // the guard is not pushed aside
  float PawnLaunchHeight = 0;  // metres that the runner is thrown up
  EnemyDamageConfig DamageBackToRunner;

  static void Describe(TypeBuilder<PlayerAttackResponse>& type);
};

// Replaces a guard's default responses to the runner's attacks. Defeating him counts, and pays, only if the runner's
// damage settings tag the attack with "player".
class AdvancedPlayerAttackHandling final : public IEnemyFeature {
 public:
  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;

    PlayerAttackResponse DefaultResponse;  // for attacks without an entry in Responses
    std::vector<PlayerAttackResponse> Responses;
  };

  explicit AdvancedPlayerAttackHandling(const Config& settings) : settings_(settings) {}
  const PlayerAttackResponse& GetResponse(MeleeAttackState attack) const;

 private:
  const Config& settings_;
};

}  // namespace Vantor::Enemies
