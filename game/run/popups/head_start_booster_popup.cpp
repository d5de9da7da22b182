#include "game/run/popups/head_start_booster_popup.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/past_runs.h"
#include "game/ads/applovin_initializer.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

static constexpr std::string_view Placement = "RV_HeadStartBooster";

void HeadStartBoosterPopup::Describe(TypeBuilder<HeadStartBoosterPopup>& type) {
  type.Base<UIView>()
      .Field("Tooltip", &HeadStartBoosterPopup::Tooltip_)
      .Field("TimerImage", &HeadStartBoosterPopup::TimerImage_)
      .Field("ShowAdButton", &HeadStartBoosterPopup::ShowAdButton_)
      .Field("AdPerkReward", &HeadStartBoosterPopup::AdPerkReward_)
      .Operation("WatchVideo", &HeadStartBoosterPopup::ShowAd);
}

std::optional<HeadStartBoosterPopup::Offer> HeadStartBoosterPopup::FindOffer() {
  const auto* const ads = Ads::Find();
  if (!ads || !ads->ShouldShowRewardedVideo(Placement) || !ads->IsRewardedAdReady()) return {};
  const Ads::RewardedConfig& config = *ads->TryGetRewardedConfig(Placement);
  const int seconds = config.GetIntProperty("durationSeconds");
  if (seconds < 1 || FinishedRuns() < config.GetIntProperty("minimumRuns")) return {};
  auto reward = RollPerkForVideo(config);
  if (!reward) return {};
  return Offer{*std::move(reward), static_cast<float>(seconds)};
}

void HeadStartBoosterPopup::Initialize(Offer offer) {
  offer_ = std::move(offer);
  timeRemaining_ = offer_.Duration;
  AdPerkReward_->Initialize(*offer_.Reward.Perk, Tooltip_.Get());
  auto& ads = *Ads::Find();
  ads.OnRewardedAdReceived.Add(this, &HeadStartBoosterPopup::OnRewardedAdReceived);
  ads.OnAdHiddenEvent.Add(this, &HeadStartBoosterPopup::OnAdHidden);
  ads.OnAdFailedToDisplayEvent.Add(this, &HeadStartBoosterPopup::OnAdHidden);
}

void HeadStartBoosterPopup::OnUpdate() {
  UIView::OnUpdate();
  if (isWatching_ || timeRemaining_ <= 0) return;
  timeRemaining_ = std::max(timeRemaining_ - Time::Delta(), 0.f);
  TimerImage_->SetFillAmount(timeRemaining_ / offer_.Duration);
  if (timeRemaining_ == 0) Leave();
}

void HeadStartBoosterPopup::ShowAd() {
  if (isWatching_ || timeRemaining_ <= 0) return;
  if (!Ads::Find()->ShowRewardedAd(Placement)) return Leave();
  isWatching_ = true;
  ServiceLocator::Current().TimeScaleManager().RequestPause();
}

void HeadStartBoosterPopup::OnRewardedAdReceived(std::string_view placement) {
  if (placement == Placement && isWatching_) isEarned_ = true;
}

// One that was closed before its end can be started again.
void HeadStartBoosterPopup::OnAdHidden(std::string_view placement) {
  if (placement != Placement || !std::exchange(isWatching_, false)) return;
  ServiceLocator::Current().TimeScaleManager().RequestUnpause();
  if (!isEarned_) return;
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) runner->ActivatePower(offer_.Reward.PerkPower);
  Leave();
}

void HeadStartBoosterPopup::Leave() {
  timeRemaining_ = 0;
  ShowAdButton_->SetInteractable(false);
  Close();
}

void HeadStartBoosterPopup::OnDisable() {
  if (!std::exchange(isWatching_, false)) return;
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->RequestUnpause();
}

}  // namespace Vantor::UI
