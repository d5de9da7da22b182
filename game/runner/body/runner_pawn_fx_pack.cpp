/*
 * Plays effects in two ways: particle systems held as fields are played again where they are,
 * while FX templates are spawned for each use. Amounts of coins or berries become the size of a
 * particle burst through GetVisualCoinsCount.
 */
#include "game/runner/body/runner_pawn_fx_pack.h"

#include "engine/objects/scene_object.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void RunnerPawnFXPack::Describe(TypeBuilder<RunnerPawnFXPack>& type) {
  type.Field("CoinPickupParticle", &RunnerPawnFXPack::CoinPickupParticle_)
      .Field("ExtraCoinsParticle", &RunnerPawnFXPack::ExtraCoinsParticle_)
      .Field("ExtraFoodParticle", &RunnerPawnFXPack::ExtraFoodParticle_)
      .Field("SubtlePetChargeParticle", &RunnerPawnFXPack::SubtlePetChargeParticle_)
      .Field("SlamFX", &RunnerPawnFXPack::SlamFX_)
      .Field("SplashFX", &RunnerPawnFXPack::SplashFX_)
      .Field("ExtraJumpFX", &RunnerPawnFXPack::ExtraJumpFX_)
      .Field("DestroyObstacleDefaultFX", &RunnerPawnFXPack::DestroyObstacleDefaultFX);
}

void RunnerPawnFXPack::OnStart() {
  const Ref runner = Owner().FindInParents<RunnerPawnExtension>();
  runner->OnExtraJumpPerformed.Add(this, [this] { FX::SpawnAndPlayAt(*ExtraJumpFX_, Owner().Position()); });
}

int RunnerPawnFXPack::GetVisualCoinsCount(int amount) {
  if (amount < 20) return amount;
  // Exact up to 19, then in steps, so that large gifts don't flood the screen: 20 to 49 give 30,
  // 99 gives 40, 199 gives 50, and 200 or more give 75.
  if (amount < 50) return 30;
  if (amount < 100) return 40;
  return amount < 200 ? 50 : 75;
}

void RunnerPawnFXPack::Burst(const Ref<ParticleSystem>& particles, int amount) {
  // The size must be set before Play to count for this burst.
  particles->SetFirstBurst(GetVisualCoinsCount(amount));
  particles->Play();
}

void RunnerPawnFXPack::PlayExtraFood(int berries) {
  Burst(ExtraFoodParticle_, berries);
  PlaySubtlePetCharge();
}

void RunnerPawnFXPack::PlaySlam() const { FX::SpawnAndPlayAt(*SlamFX_, Owner().Position() + Owner().Forward()); }

void RunnerPawnFXPack::PlaySplash(float reach) const {
  // Spawned without playing, so that its place and size are set before it starts.
  FX& splash = FX::Spawn(*SplashFX_);
  splash.Owner().SetPose(Owner().Position() + Owner().Forward(), Owner().Rotation());
  // The reach counts from the middle outwards, so the full width is twice that: a reach of 3 gives
  // 6.
  for (auto* const wave : splash.Owner().FindAllInChildren<ParticleSystem>()) wave->GrowTo(2 * reach);
  splash.Play();
}

}  // namespace Vantor
