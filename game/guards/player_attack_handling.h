#pragma once
#include <vector>

#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Vantor::Enemies {

// How a guard takes one kind of strike, when not as all others do.
struct PlayerAttackResponse {
  MeleeAttackState MeleeAttackType = MeleeAttackState::None;  // None: a mere touch
  bool IgnoresPlayerDamage = false;
  bool IgnoreHitKnockback = false;  // it stays where it is
  bool IgnoreAttackDirection = false;  // it is not pushed aside
  float PawnLaunchHeight = 0;  // metres that the runner is thrown up
  EnemyDamageConfig DamageBackToRunner;

  static void Describe(TypeBuilder<PlayerAttackResponse>& type);
};

// A guard with answers of its own to the runner's strikes.
class AdvancedPlayerAttackHandling final : public IEnemyFeature {
 public:
  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;

    PlayerAttackResponse DefaultResponse;  // to all strikes without one of their own
    std::vector<PlayerAttackResponse> Responses;
  };

  explicit AdvancedPlayerAttackHandling(const Config& settings) : settings_(settings) {}
  const PlayerAttackResponse& GetResponse(MeleeAttackState attack) const;

 private:
  const Config& settings_;
};

}  // namespace Vantor::Enemies
