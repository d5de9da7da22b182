/*
 * Switches a puddle between hazard and coins by changing its look, its colliders and the coin
 * group together, with isHazardActive_ as the shared state. Enabling the component asks for the
 * hazard. SpawnCoins prepares the coins but does not switch their group on;
 * ReplaceHazardForCoins(true) does that. A delayed check then applies the recorded state to the
 * puddle and the group once more, but not to the colliders.
 */
#include "game/coins/fx_poison_coins_helper.h"

#include "engine/log/log.h"
#include "engine/rendering/particle_system.h"
#include "engine/text/format.h"
#include "game/coins/fx_coin_helper.h"
#include "game/track/blueprints/coin_string_info.h"

namespace Vantor {

void FX_PoisonCoinsHelper::Describe(TypeBuilder<FX_PoisonCoinsHelper>& type) {
  type.Field("VFXPuddle", &FX_PoisonCoinsHelper::VFXPuddle_)
      .Field("VFXPuddleRenderer", &FX_PoisonCoinsHelper::VFXPuddleRenderer_)
      .Field("VFXPoisonCoinGroup", &FX_PoisonCoinsHelper::VFXPoisonCoinGroup_)
      .Field("CoinsDistance", &FX_PoisonCoinsHelper::CoinsDistance_)
      .Field("FloatToAnimate", &FX_PoisonCoinsHelper::FloatToAnimate_)
      .Field("DissolveDuration", &FX_PoisonCoinsHelper::DissolveDuration_)
      .Field("Colliders", &FX_PoisonCoinsHelper::Colliders_)
      .Field("Debug", &FX_PoisonCoinsHelper::Debug_)
      .Operation("DoSanityCheck", &FX_PoisonCoinsHelper::DoSanityCheck);
}

void FX_PoisonCoinsHelper::OnStart() {
  Owner().SetName(Format("{0} - {1}", Owner().Name(), Owner().InstanceId()));
}

void FX_PoisonCoinsHelper::SpawnCoins(IRunnerPawn& runner, const CoinPickup& coinTemplate, int amount) {
  if (amount < 1) {
    return Log("<color=red> - 03 - Spawn Coins: </color> Amount is 0 or less, no coins will be spawned", this);
  }
  // Each coin lies in the middle of its share of the row: 4 coins on 4 metres get a spacing of 1
  // and lie at 0.5, 1.5, 2.5 and 3.5.
  const float spacing = CoinsDistance_ / static_cast<float>(amount);
  const int missing = coins_.empty() ? amount : 0;
  for (int i = 0; i < missing; ++i) {
    SceneObject& coin = Instantiate(coinTemplate.Owner(), VFXPoisonCoinGroup_.Get());
    coin.SetLocalPose({0, CoinFloorOffset, spacing * (static_cast<float>(i) + 0.5f)}, Quat(1, 0, 0, 0));
    coins_.push_back(coin.Find<CoinPickup>());
  }
  for (const Ref<CoinPickup>& coin : coins_) {
    // Coins from an earlier call may have been disabled since, so each one is enabled and then
    // bound to the current runner and direction.
    coin->Owner().SetActive(true);
    coin->Initialize(&runner, runner.Rotation() * Forward);
  }
}

void FX_PoisonCoinsHelper::ReplaceHazardForCoins(bool active) {
  constexpr float UntilChecked = 0.5f;  // seconds
  // Scheduled before the early return, so a call that changes nothing still leads to a check.
  StartSequence(this).AppendInterval(UntilChecked).AppendCall([this] { DoSanityCheck(); });
  // The two flags are opposites once a switch is done, so equal values mean there is work. Asking
  // for coins (true) while the hazard is active (true) goes on; asking again finds true and false
  // and returns.
  if (active != isHazardActive_) return;
  isHazardActive_ = !active;
  SetVFXPuddleActive(isHazardActive_);
  SetCollidersEnabled(isHazardActive_);
  VFXPoisonCoinGroup_->SetActive(active);
}

void FX_PoisonCoinsHelper::SetCollidersEnabled(bool on) {
  for (const Ref<Collider>& collider : Colliders_) collider->SetEnabled(on);
  if (!Colliders_.empty()) return;
  // Looked for each time: the road gives a puddle new colliders when it uses it again.
  for (Collider* const collider : Owner().FindAllInChildren<Collider>(Which::All)) {
    // Colliders of coins are left alone, as they must stay on when those of the hazard go off.
    if (!collider->Owner().FindInParents<CoinPickup>()) collider->SetEnabled(on);
  }
}

void FX_PoisonCoinsHelper::DoSanityCheck() {
  if (VFXPuddle_ && VFXPuddle_->ActiveItself() != isHazardActive_) SetVFXPuddleActive(isHazardActive_);
  VFXPoisonCoinGroup_->SetActive(!isHazardActive_);
}

void FX_PoisonCoinsHelper::SetVFXPuddleActive(bool active) {
  // Without a renderer there is nothing to dissolve, so the puddle object is switched at once.
  if (!VFXPuddleRenderer_) {
    if (VFXPuddle_) VFXPuddle_->SetActive(active);
    return;
  }
  if (VFXPuddle_) {
    for (ParticleSystem* const bubbles : VFXPuddle_->FindAllInChildren<ParticleSystem>()) {
      // Stops only the emission, so bubbles already in the air live out their time.
      active ? bubbles->Play(false) : bubbles->Stop(ParticleStop::Emission, false);
    }
  }
  const ValueId dissolve(FloatToAnimate_);
  // Ends a dissolve that is still running, or two tweens would write the same material value when
  // the puddle switches back quickly.
  dissolving_.Kill();
  dissolving_ =
      ValueTo(
          *VFXPuddleRenderer_, [dissolve](MeshRenderer& puddle) { return puddle.OwnMaterial().Values.Float(dissolve); },
          [dissolve](MeshRenderer& puddle, float value) { puddle.OwnMaterial().Values.SetFloat(dissolve, value); },
          active ? 0.f : 1.f, DissolveDuration_)
          .SetEase(Ease::Linear);
}

void FX_PoisonCoinsHelper::SetCoinsWarningActive(bool active) {
  for (const Ref<CoinPickup>& coin : coins_) {
    if (auto* const warning = coin->Owner().Find<FX_CoinHelper>()) warning->SetCoinWarning(active);
  }
}

}  // namespace Vantor
