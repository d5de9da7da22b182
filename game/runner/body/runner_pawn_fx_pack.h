#pragma once
#include "engine/rendering/particle_system.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor {

// Short effects for gifts, drops and extra jumps. Sits on an object that moves with the runner.
class RunnerPawnFXPack final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnFXPack>& type);
  void OnStart() override;

  void PlayCoinPickup() { CoinPickupParticle_->Play(); }
  void PlayExtraCoins(int coins) { Burst(ExtraCoinsParticle_, coins); }
  void PlayExtraFood(int berries);
  void PlaySubtlePetCharge() { SubtlePetChargeParticle_->Play(); }
  void PlaySlam() const;
  void PlaySplash(float reach) const;  // reach: metres around the runner

  static int GetVisualCoinsCount(int amount);  // number of coin pictures that fly when the runner gets `amount` coins

  Ref<FX> DestroyObstacleDefaultFX;  // template of the effect for each broken obstacle

 private:
  static void Burst(const Ref<ParticleSystem>& particles, int amount);

  Ref<ParticleSystem> CoinPickupParticle_, ExtraCoinsParticle_, ExtraFoodParticle_, SubtlePetChargeParticle_;
  Ref<FX> SlamFX_, SplashFX_;  // templates: the landing of a drop, and its splash
  Ref<FX> ExtraJumpFX_;  // template of the effect under the runner's feet
};

}  // namespace Vantor
