#include "game/run/popups/head_start_booster_popup.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "game/account/records/past_runs.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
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
  const auto* const config = Ads::OffersVideo(Placement) ? Ads::Find()->TryGetRewardedConfig(Placement) : nullptr;
  const int seconds = config ? config->GetIntProperty("durationSeconds") : 0;
  if (seconds < 1 || FinishedRuns() < config->GetIntProperty("minimumRuns")) return {};
  auto reward = RollPerkForVideo(*config);
  if (!reward) return {};
  return Offer{*std::move(reward), static_cast<float>(seconds)};
}

void HeadStartBoosterPopup::Initialize(Offer offer) {
  offer_ = std::move(offer);
  timeRemaining_ = offer_.Duration;
  AdPerkReward_->Initialize(*offer_.Reward.Perk, Tooltip_.Get());
}

void HeadStartBoosterPopup::OnUpdate() {
  UIView::OnUpdate();
  if (isWatching_ || timeRemaining_ <= 0) return;
  timeRemaining_ = std::max(timeRemaining_ - Time::Delta(), 0.f);
  TimerImage_->SetFillAmount(timeRemaining_ / offer_.Duration);
  if (timeRemaining_ == 0) Leave();
}

// One that was closed before its end can be started again.
Task<> HeadStartBoosterPopup::TakePerkForVideo() {
  if (isWatching_ || timeRemaining_ <= 0) co_return;
  if (!Ads::OffersVideo(Placement)) co_return Leave();
  isWatching_ = true;
  const bool isEarned = co_await Ads::WatchVideo(std::string(Placement));
  isWatching_ = false;
  if (!isEarned) co_return;
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) runner->ActivatePower(offer_.Reward.PerkPower);
  Leave();
}

void HeadStartBoosterPopup::Leave() {
  timeRemaining_ = 0;
  ShowAdButton_->SetInteractable(false);
  Close();
}

}  // namespace Vantor::UI
