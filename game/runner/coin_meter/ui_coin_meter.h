#pragma once
#include "engine/ui/slider.h"
#include "game/coin_meter.h"
#include "game/coins/coin_pickup.h"
#include "game/runner/coin_meter/flying_pictures.h"
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"

namespace Vantor {

// The keystone's meter on the screen. Pictures of coins fly to it. A service while it is enabled.
class UICoinMeter final : public Component {
 public:
  static void Describe(TypeBuilder<UICoinMeter>& type);

  void ProcessCoinCollected(const CoinPickup& coin, std::function<void()> arrived);
  Vec3 IdolIconWorldPosition() const;  // position in the world, near the runner; zero without a camera
  void PlayActivateAnimation();  // the keystone leaves the meter for the road
  void PlayResetAnimation();  // the empty meter comes back
  void PlayDamageAnimation();
  void PlayCoinsAnimation(float delay = 0);  // the purse's icon receives coins; seconds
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
  ICoinMeter* meter_ = nullptr;  // the runner's meter, whose fill this one shows
};

}  // namespace Vantor
