#include "game/runner/coin_meter/ui_coin_meter.h"

#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

void UICoinMeter::Describe(TypeBuilder<UICoinMeter>& type) {
  type.Field("Slider", &UICoinMeter::Slider_)
      .Field("Keystone", &UICoinMeter::Keystone_)
      .Field("CoinsInFlight", &UICoinMeter::CoinsInFlight_)
      .Field("MeterShowController", &UICoinMeter::Hider);
}

void UICoinMeter::OnStart() {
  CoinsInFlight_.Arrived.Add(this, [this](int) {
    if (ActiveAndEnabled()) PlayCoinsAnimation();
  });
}

void UICoinMeter::PlayCoinsAnimation(float delay) {
  PunchScale(CoinsInFlight_.Target(), Vec3(0.2f), 0.2f, 1).SetDelay(delay);
}

void UICoinMeter::OnEnable() {
  Hider.Initialize(PartOf<RectTransform>(Owner()));
  Slider_->SetWithoutEvent(0);
  if (ServiceLocator::Exists() && !Services().Contains<UICoinMeter>()) {
    Services().Register(this);
  }
}

void UICoinMeter::OnDisable() {
  if (ServiceLocator::Exists()) CoinsInFlight_.ArriveAll();
  if (ServiceLocator::Find<UICoinMeter>() == this) Services().Unregister<UICoinMeter>();
}

void UICoinMeter::OnUpdate() {
  auto* const meter = ServiceLocator::Find<ICoinMeter>();
  if (meter && std::exchange(meter_, meter) != meter) {
    meter->OnDamageReceived.Add(this, &UICoinMeter::PlayDamageAnimation);
  }
  constexpr float DrainSeconds = 0.6f;  // seconds for a full meter, slow enough to see what a hit has cost
  const float fill = meter ? std::min(meter->NormalizedMeterFillAmount(), 1.f) : 0;
  const float shown = std::max(fill, Slider_->Value() - Time::Delta() / DrainSeconds);
  if (!Approximately(shown, Slider_->Value())) ShowFill(shown);
  if (!CoinsInFlight_.Any()) Hider.AddTimeSpentIdle(Time::Delta());
}

void UICoinMeter::ShowFill(float fill) {
  Slider_->SetWithoutEvent(fill);
  Hider.ShowMeter();
  const bool isFull = fill >= 1;
  if (!std::exchange(isFull_, isFull) && isFull) PunchScale(*Keystone_, Vec3(0.6f), 0.8f, 4);
}

void UICoinMeter::ProcessCoinCollected(const CoinPickup& coin, std::function<void()> arrived) {
  if (meter_ && meter_->Limit > 0) Hider.ShowMeter();
  CoinsInFlight_.Start(coin.Owner().Position(), coin.CoinValue(), std::move(arrived));
}

Vec3 UICoinMeter::IdolIconWorldPosition() const {
  const Camera* const camera = Camera::Main();
  const IRunnerPawn* const runner = FindRunner();
  if (!camera || !runner) return Vec3(0);
  const SceneObject& eye = camera->Owner();
  const Vec3 place = glm::inverse(eye.Rotation()) * (runner->Transform().Position() - eye.Position());
  return eye.Position() + eye.Rotation() * Vec3(-2.3f, place.y + 1.3f, place.z);
}

void UICoinMeter::PlayActivateAnimation() { ScaleTo(*Keystone_, 0, 0.3f).SetEase(Ease::InBack); }
void UICoinMeter::PlayResetAnimation() { ScaleTo(*Keystone_, 1, 0.3f).SetEase(Ease::OutBack); }
void UICoinMeter::PlayDamageAnimation() {
  const IRunnerPawn* const runner = FindRunner();
  if (runner && runner->Health().IsDead()) CoinsInFlight_.ArriveAll();
  Hider.ShowMeter();
  ShakePosition(*Keystone_, Vec3(16, 0, 0), 0.4f);
}

}  // namespace Vantor
