#pragma once
#include "engine/ui/slider.h"
#include "game/coin_meter.h"
#include "game/coins/coin_pickup.h"
#include "game/runner/coin_meter/flying_pictures.h"
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"

namespace engine {
class Animator;
}

namespace Vantor {

// The keystone's meter on the screen. Pictures of coins fly to it. A service while it is enabled.
class UICoinMeter final : public Component {
 public:
  static void Describe(TypeBuilder<UICoinMeter>& type);

  void ProcessCoinCollected(const CoinPickup& coin, std::function<void()> arrived);
  Vec3 RelicIconWorldPosition() const;  // position in the world, near the runner; zero without a camera
  void PlayActivateAnimation() { SetTrigger("Activate"); }  // the keystone leaves the meter for the road
  void PlayResetAnimation() { SetTrigger("Reset"); }  // the empty meter comes back
  void PlayDamageAnimation() { SetTrigger("Damage"); }
  void PlayCoinsAnimation(float delay = 0);  // the purse's icon receives coins; seconds
  UI::RunnerHUDMeterAutoHider Hider;

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void ShowFill(float fill);
  void HandleDamageTaken();
  void SetTrigger(std::string_view name);

  Ref<engine::Slider> Slider_;
  Ref<Animator> Animator_;  // gets "Reset", "MeterFull", "Activate" and "Damage"
  FlyingPictures CoinsInFlight_;
  std::vector<Ref<engine::ParticleSystem>> CollectVfx_;  // start anew with each coin that arrives in view
  Ref<SceneObject> Purse_;  // the icon beside the number of coins

  bool isFull_ = false;
  ICoinMeter* meter_ = nullptr;  // the runner's meter, whose fill this one shows
};

}  // namespace Vantor
