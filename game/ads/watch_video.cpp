#include "game/ads/watch_video.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>
#include <vector>

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/uncounted_events.h"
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

// Collects the events of one video. Networks name only its place, and may report the reward when the next video plays
// already: so a report counts for the latest video of its place that has none yet.
class Viewing final : public Object {
 public:
  Viewing(std::string place, std::function<nlohmann::ordered_json()> reward)
      : place_(std::move(place)), reward_(std::move(reward)) {
    unreported_.push_back(this);
    auto& videos = *Ads::Find();
    videos.OnRewardedAdReceived.Add(this, &Viewing::Earn);
    videos.OnAdHiddenEvent.Add(this, &Viewing::End);
    videos.OnAdFailedToDisplayEvent.Add(this, &Viewing::End);
  }
  ~Viewing() override { std::erase(unreported_, this); }
  const std::string& Name() const override { return place_; }

  bool IsEarned() const { return isEarned_; }
  bool IsOver() const { return isOver_; }

 private:
  void Earn(std::string_view place, const std::string& request) {
    const auto latest = std::ranges::find(unreported_.rbegin(), unreported_.rend(), place, &Viewing::place_);
    if (latest == unreported_.rend() || *latest != this) return;
    std::erase(unreported_, this);
    isEarned_ = true;
    if (!reward_) return;
    auto requests = UncountedEvents::Prepare(request, {{MetaGameEvents::RVWatched, 1}});
    if (nlohmann::ordered_json booking = reward_(); !booking.is_null()) requests.push_back(std::move(booking));
    Services().Resolve<NakamaSystem>().Outbox().SendPrepared(requests);
  }
  void End(std::string_view place) { isOver_ |= place == place_; }

  inline static std::vector<const Viewing*> unreported_;  // the latest last
  std::string place_;
  std::function<nlohmann::ordered_json()> reward_;
  bool isEarned_ = false, isOver_ = false;
};

// The page that offered the video shows its reward no more, so all that the player owns is loaded anew.
Task<> ShowLateReward(Owned<Viewing> viewing) {
  constexpr float Patience = 60;  // seconds; the player may as well have left the video early
  const Viewing* const seen = viewing.get();
  const double end = Time::Real() + Patience;
  co_await Until([seen, end] { return seen->IsEarned() || Time::Real() > end; });
  if (seen->IsEarned()) Services().Resolve<NakamaSystem>().LoadAnew();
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
  if (!isEarned && bringsReward) ShowLateReward(std::move(viewing));
  co_return isEarned;
}

}  // namespace Vantor::Ads
