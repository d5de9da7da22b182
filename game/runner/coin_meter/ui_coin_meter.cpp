/*
 * Shows the fill of the runner's coin meter on a slider and lets pictures of collected coins fly
 * to it. OnUpdate looks the meter up among the services, copies its fill and feeds the idle time
 * to the hider. A changed fill brings the slider back into view, and so does a collected coin if
 * the meter has a limit. Damage plays an animation, and the runner's death lands all coins at
 * once.
 */
#include "game/runner/coin_meter/ui_coin_meter.h"

#include "engine/animation/animator.h"
#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

void UICoinMeter::Describe(TypeBuilder<UICoinMeter>& type) {
  type.Field("Slider", &UICoinMeter::Slider_)
      .Field("Animator", &UICoinMeter::Animator_)
      .Field("CoinsInFlight", &UICoinMeter::CoinsInFlight_)
      .Field("CollectVfx", &UICoinMeter::CollectVfx_)
      .Field("Purse", &UICoinMeter::Purse_)
      .Field("MeterShowController", &UICoinMeter::Hider);
}

void UICoinMeter::OnStart() {
  CoinsInFlight_.Arrived.Add(this, [this](int) {
    if (ActiveAndEnabled() && !Hider.IsHidden()) PlayAnew(CollectVfx_);
  });
}

void UICoinMeter::PlayCoinsAnimation(float delay) { PunchScale(*Purse_, Vec3(0.2f), 0.2f, 1).SetDelay(delay); }

void UICoinMeter::OnEnable() {
  Hider.Initialize(PartOf<RectTransform>(Owner()));
  Slider_->SetWithoutEvent(0);
  // The first one registered keeps the place; a second meter on the screen works without being the
  // service.
  if (ServiceLocator::Exists() && !Services().Contains<UICoinMeter>()) {
    Services().Register(this);
  }
}

void UICoinMeter::OnDisable() {
  // Coins still in the air land now, so that their callbacks are not left waiting for a disabled
  // meter.
  if (ServiceLocator::Exists()) CoinsInFlight_.ArriveAll();
  // Another meter may hold the place, so only its own entry is removed.
  if (ServiceLocator::Find<UICoinMeter>() == this) Services().Unregister<UICoinMeter>();
}

void UICoinMeter::OnUpdate() {
  auto* const meter = ServiceLocator::Find<ICoinMeter>();
  // The exchange runs only when a meter is found. If the same one is absent for a while and
  // returns, the handler is not added twice.
  if (meter && std::exchange(meter_, meter) != meter) {
    meter->OnDamageReceived.Add(this, &UICoinMeter::HandleDamageTaken);
  }
  const float fill = meter ? std::min(meter->NormalizedMeterFillAmount(), 1.f) : 0;
  // ShowFill resets the idle time, so calling it with an unchanged fill would keep the meter from
  // ever hiding.
  if (!Approximately(fill, Slider_->Value())) ShowFill(fill);
  // Time does not count while coins are in the air, so the meter does not time out before they
  // arrive.
  if (!CoinsInFlight_.Any()) Hider.AddTimeSpentIdle(Time::Delta());
}

void UICoinMeter::ShowFill(float fill) {
  const bool isFull = fill >= 1;
  // The exchange stands first so that the flag also follows a falling fill. From 0.9 to 1 the
  // trigger fires, at 1 it stays quiet, and after a drop to 0.4 the next 1 fires it again.
  if (!std::exchange(isFull_, isFull) && isFull) SetTrigger("MeterFull");
  Hider.ShowMeter();
  Slider_->SetWithoutEvent(fill);
}

void UICoinMeter::ProcessCoinCollected(const CoinPickup& coin, std::function<void()> arrived) {
  if (meter_ && meter_->Limit > 0) Hider.ShowMeter();
  CoinsInFlight_.Start(coin.Owner().Position(), coin.CoinValue(), std::move(arrived));
}

Vec3 UICoinMeter::RelicIconWorldPosition() const {
  const Camera* const camera = Camera::Main();
  const IRunnerPawn* const runner = FindRunner();
  if (!camera || !runner) return Vec3(0);
  const SceneObject& eye = camera->Owner();
  // The runner's place in the camera's own axes. Only his height and depth are used: at (0.5, -2,
  // 6) the icon goes to (-2.3, -0.7, 6), so it does not sway when he changes lanes.
  const Vec3 place = glm::inverse(eye.Rotation()) * (runner->Transform().Position() - eye.Position());
  return eye.Position() + eye.Rotation() * Vec3(-2.3f, place.y + 1.3f, place.z);
}

void UICoinMeter::HandleDamageTaken() {
  PlayDamageAnimation();
  const IRunnerPawn* const runner = FindRunner();
  if (runner && runner->Health().IsDead()) CoinsInFlight_.ArriveAll();
}

void UICoinMeter::SetTrigger(std::string_view name) { Animator_->SetTrigger(name); }

}  // namespace Vantor
