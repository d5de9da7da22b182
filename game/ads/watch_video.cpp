#include "game/ads/watch_video.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/unfinished_purchase.h"
#include "game/ads/applovin_initializer.h"
#include "game/game_events.h"
#include "services/backend/economy_system.h"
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

// Collects the events of one video, until the next one begins.
class Viewing final : public Object {
 public:
  Viewing(std::string place, std::function<nlohmann::ordered_json()> reward)
      : place_(std::move(place)), reward_(std::move(reward)) {
    latest_ = this;
    auto& videos = *Ads::Find();
    videos.OnRewardedAdReceived.Add(this, &Viewing::Earn);
    videos.OnAdHiddenEvent.Add(this, &Viewing::End);
    videos.OnAdFailedToDisplayEvent.Add(this, &Viewing::End);
  }
  const std::string& Name() const override { return place_; }

  bool IsEarned() const { return isEarned_; }
  bool IsOver() const { return isOver_; }
  bool IsLatest() const { return latest_ == this; }

 private:
  void Earn(std::string_view place, const std::string& request) {
    if (place != place_ || !IsLatest() || std::exchange(isEarned_, true) || !reward_) return;
    auto requests = UnfinishedPurchase::Prepare(request, {{MetaGameEvents::RVWatched, 1}});
    requests.push_back(reward_());
    Services().Resolve<NakamaSystem>().Outbox().TakeOver(requests);
  }
  void End(std::string_view place) { isOver_ |= place == place_; }

  inline static constinit const Viewing* latest_ = nullptr;  // only compared: that object may be gone
  std::string place_;
  std::function<nlohmann::ordered_json()> reward_;
  bool isEarned_ = false, isOver_ = false;
};

// The caller is gone by then, so the purse is loaded anew: it would not learn of a season's reward.
Task<> BookLateReward(Owned<Viewing> viewing) {
  const Viewing* const seen = viewing.get();
  co_await Until([seen] { return seen->IsEarned() || !seen->IsLatest(); });
  if (!seen->IsEarned()) co_return;
  const Outbox& outbox = Services().Resolve<NakamaSystem>().Outbox();
  co_await Until([&outbox] { return outbox.IsEmpty(); });
  co_await Services().Resolve<EconomySystem>().Refresh();
}

}  // namespace

Task<bool> WatchVideo(std::string place, std::function<nlohmann::ordered_json()> reward) {
  constexpr float LateAnswer = 0.5f;  // seconds; some networks report the reward after the video has closed
  ApplovinInitializer* const videos = Find();
  if (!videos || !videos->ShowRewardedAd(place)) co_return false;
  const HeldPause pause;
  const bool bringsReward = reward != nullptr;
  auto viewing = MakeOwned<Viewing>(std::move(place), std::move(reward));
  const Viewing* const seen = viewing.get();
  co_await Until([seen] { return seen->IsOver(); });
  const double latest = Time::Real() + LateAnswer;
  co_await Until([seen, latest] { return seen->IsEarned() || Time::Real() > latest; });
  const bool isEarned = seen->IsEarned();
  if (!isEarned && bringsReward) BookLateReward(std::move(viewing));
  co_return isEarned;
}

}  // namespace Vantor::Ads
