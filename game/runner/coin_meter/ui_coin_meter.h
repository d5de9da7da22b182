#pragma once
#include "engine/ui/slider.h"
#include "game/coin_meter.h"
#include "game/coins/coin_pickup.h"
#include "game/runner/coin_meter/flying_pictures.h"
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"

namespace Vantor {

// The keystone's meter on the screen: each coin flies there, it fills, and shows when it is full. The coins count from
// the moment they are taken; only their pictures are on the way. A service while it is switched on.
class UICoinMeter final : public Component {
 public:
  static void Describe(TypeBuilder<UICoinMeter>& type);

  void ProcessCoinCollected(const CoinPickup& coin);
  Vec3 RelicIconWorldPosition() const;  // beside the runner, in the world; the world's middle without a camera
  void PlayActivateAnimation();  // the keystone leaves it
  void PlayResetAnimation();  // and it begins anew
  void PlayDamageAnimation();
  UI::RunnerHUDMeterAutoHider Hider;

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void ShowFill(float fill);

  Ref<engine::Slider> Slider_;
  Ref<SceneObject> Keystone_;  // the icon behind the bar
  FlyingPictures CoinsInFlight_;

  bool isFull_ = false;
  ICoinMeter* meter_ = nullptr;  // that it listens to
};

}  // namespace Vantor
