#include "game/ads/watch_video.h"

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "game/ads/applovin_initializer.h"

namespace Vantor::Ads {

bool MayOfferVideo(std::string_view place) {
  const ApplovinInitializer* const videos = Find();
  return !videos || videos->ShouldShowRewardedVideo(place);
}

bool OffersVideo(std::string_view place) {
  const ApplovinInitializer* const videos = Find();
  return videos && videos->ShouldShowRewardedVideo(place) && videos->IsRewardedAdReady();
}

namespace {

// Collects the events of one video, from its start to the last one that may still follow its end.
class Viewing final : public Object {
 public:
  explicit Viewing(std::string place) : place_(std::move(place)) {
    auto& videos = *Ads::Find();
    videos.OnRewardedAdReceived.Add(this,
                                    [this](std::string_view place, const auto&) { isEarned_ |= place == place_; });
    videos.OnAdHiddenEvent.Add(this, &Viewing::End);
    videos.OnAdFailedToDisplayEvent.Add(this, &Viewing::End);
  }
  const std::string& Name() const override { return place_; }

  bool IsEarned() const { return isEarned_; }
  bool IsOver() const { return isOver_; }

 private:
  void End(std::string_view place) { isOver_ |= place == place_; }

  std::string place_;
  HeldPause pause_;
  bool isEarned_ = false, isOver_ = false;
};

}  // namespace

Task<bool> WatchVideo(std::string place) {
  constexpr float LateAnswer = 0.5f;  // seconds; some networks report the reward after the video has closed
  ApplovinInitializer* const videos = Find();
  if (!videos || !videos->ShowRewardedAd(place)) co_return false;
  const auto viewing = MakeOwned<Viewing>(std::move(place));
  const Viewing* const seen = viewing.get();
  co_await Until([seen] { return seen->IsOver(); });
  const double latest = Time::Real() + LateAnswer;
  co_await Until([seen, latest] { return seen->IsEarned() || Time::Real() > latest; });
  co_return seen->IsEarned();
}

}  // namespace Vantor::Ads
