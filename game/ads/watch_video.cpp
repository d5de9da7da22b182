#include "game/ads/watch_video.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/unfinished_purchase.h"
#include "game/ads/applovin_initializer.h"
#include "game/game_events.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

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
  Viewing(std::string place, std::function<nlohmann::ordered_json()> reward)
      : place_(std::move(place)), reward_(std::move(reward)) {
    auto& videos = *Ads::Find();
    videos.OnRewardedAdReceived.Add(this, &Viewing::Earn);
    videos.OnAdHiddenEvent.Add(this, &Viewing::End);
    videos.OnAdFailedToDisplayEvent.Add(this, &Viewing::End);
  }
  const std::string& Name() const override { return place_; }

  bool IsEarned() const { return isEarned_; }
  bool IsOver() const { return isOver_; }

 private:
  void Earn(std::string_view place, const std::string& request) {
    if (place != place_ || std::exchange(isEarned_, true) || !reward_) return;
    auto requests = UnfinishedPurchase::Prepare(request, {{MetaGameEvents::RVWatched, 1}});
    requests.push_back(reward_());
    Services().Resolve<NakamaSystem>().Outbox().TakeOver(requests);
  }
  void End(std::string_view place) { isOver_ |= place == place_; }

  std::string place_;
  std::function<nlohmann::ordered_json()> reward_;
  HeldPause pause_;
  bool isEarned_ = false, isOver_ = false;
};

}  // namespace

Task<bool> WatchVideo(std::string place, std::function<nlohmann::ordered_json()> reward) {
  constexpr float LateAnswer = 0.5f;  // seconds; some networks report the reward after the video has closed
  ApplovinInitializer* const videos = Find();
  if (!videos || !videos->ShowRewardedAd(place)) co_return false;
  const auto viewing = MakeOwned<Viewing>(std::move(place), std::move(reward));
  const Viewing* const seen = viewing.get();
  co_await Until([seen] { return seen->IsOver(); });
  const double latest = Time::Real() + LateAnswer;
  co_await Until([seen, latest] { return seen->IsEarned() || Time::Real() > latest; });
  co_return seen->IsEarned();
}

}  // namespace Vantor::Ads
