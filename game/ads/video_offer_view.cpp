/*
 * Runs an offer from its timer to its reward. Begin sets the time, OnUpdate counts it down in game
 * time, and Watch plays the video, during which the countdown rests. The reward is given when
 * Watch resumes or, if the network reports it later, by the next OnUpdate that finds isEarned_
 * set.
 */
#include "game/ads/video_offer_view.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/records/past_runs.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"

namespace Vantor::UI {

void VideoOfferView::Describe(TypeBuilder<VideoOfferView>& type) {
  type.Base<UIView>()
      .Field("Offer", &VideoOfferView::Offer_)
      .Field("TimerImage", &VideoOfferView::TimerImage_)
      .Field("ShowAdButton", &VideoOfferView::ShowAdButton_)
      .Operation("WatchVideo", &VideoOfferView::ShowAd);
}

float VideoOfferView::SecondsOf(std::string_view placement) {
  // OffersVideo is false without a video service, so Find() is dereferenced only if there is one.
  const auto* const config = Ads::OffersVideo(placement) ? Ads::Find()->TryGetRewardedConfig(placement) : nullptr;
  if (!config || FinishedRuns() < config->GetIntProperty("minimumRuns")) return 0;
  return std::max(config->GetFloatProperty("durationSeconds"), 0.f);
}

void VideoOfferView::Begin(float seconds) {
  duration_ = timeRemaining_ = seconds;
  isTimerRunning_ = seconds > 0;
  TimerImage_->Owner().Parent()->SetActive(isTimerRunning_);
  ShowAdButton_->SetInteractable(false);  // until the view has faded in
}

void VideoOfferView::OnUpdate() {
  UIView::OnUpdate();
  if (!Shown()) return;
  // Take reads this alpha too, so a key can't accept the offer while it is hidden.
  Offer_->SetAlpha(HasFocus() && Time::Scale() > 0 ? 1 : 0);
  ShowKey();
  if (isWatching_ || IsShowing()) return;
  if (isEarned_) return TakeReward();
  ShowAdButton_->SetInteractable(true);
  if (!isTimerRunning_) return;
  timeRemaining_ = std::max(timeRemaining_ - Time::Delta(), 0.f);
  // The exact comparison works because std::max has cut the remaining time off at 0. Leaving here
  // also avoids dividing by a duration_ of 0.
  if (timeRemaining_ == 0) return Leave();
  TimerImage_->SetFillAmount(timeRemaining_ / duration_);
}

void VideoOfferView::ShowKey() {
  // The sign is touched only when the device changes. As device_ starts as Touchscreen, a player
  // who only touches never gets past the next line.
  const InputDevice before = std::exchange(device_, input->LastDevice());
  if (before == device_) return;
  SceneObject& sign = *ShowAdButton_->Owner().Child("Key");
  sign.SetActive(!input->LastDeviceIsPointer());
  PartOf<Label>(*sign.Child("Text"))
      .SetText(texts->Find(device_ == InputDevice::Gamepad ? "Offer_PadButton" : "Offer_Key"));
}

void VideoOfferView::Take() {
  SceneObject& button = ShowAdButton_->Owner();
  if (Offer_->Alpha() > 0 && button.ActiveInScene()) ui->Click(button);
}

// A video that was closed early can be started again while the offer lasts. One without a timer ends with its video.
Task<> VideoOfferView::Watch() {
  co_await EndOfFrame();  // a pause or a deadly hit in the same frame comes first
  if (isWatching_ || Time::Scale() == 0 || !Shown()) co_return;
  if (!Ads::OffersVideo(placement_)) co_return Leave();
  isWatching_ = true;
  // The network may report the video only after it was closed, while the offer still lasts.
  const auto reward = [self = Ref(this), request = RewardRequest()] {
    // The view may be gone when a late report arrives. The request was copied into the callback,
    // so the reward can still be booked without the view.
    if (self) self->isEarned_ = true;
    return request ? request() : nullptr;
  };
  // The callback may have set isEarned_ already, so the result is added to it and can't clear it.
  isEarned_ |= co_await Ads::WatchVideo(placement_, reward);
  isWatching_ = false;
  // An offer begun with 0 seconds has no time left, so its next countdown in OnUpdate closes it.
  // One with a timer goes on from the time it had.
  isTimerRunning_ = true;
  if (isEarned_) TakeReward();
  VideoClosed();
}

void VideoOfferView::TakeReward() {
  GiveReward();
  Leave();
}

void VideoOfferView::Leave() {
  ShowAdButton_->SetInteractable(false);
  Close();
}

}  // namespace Vantor::UI
