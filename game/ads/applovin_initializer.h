#pragma once
#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "framework/objects/service_locator.h"
#include "game/ads/placements.h"
#include "game/ads/video_network.h"
#include "services/backend/economy_system.h"

namespace Vantor::Ads {

// Videos that the player may watch for something, and those that come in between. Every place has a name, such as
// "RV_SaveMe", and all events carry it. Whoever wants to show one for a reward calls WatchVideo (watch_video.h).
class ApplovinInitializer final : public Component {
 public:
  static void Describe(TypeBuilder<ApplovinInitializer>& type);

  // Once, when age, backend and live flags are there. Players below 16 get no videos.
  Task<> Initialize();
  void SetPlacements(const Entries<Entries<std::string>>& placements);  // as the backend has them
  void SetDoNotSell(bool on);  // the player's data, to partners
  VideoNetwork& Network() const { return *network_; }

  bool ShouldShowRewardedVideo(std::string_view placement) const;  // whether to offer one there at all
  bool IsRewardedAdReady() const;
  bool ShowRewardedAd(std::string_view placement);  // false: nothing will follow
  const RewardedConfig* TryGetRewardedConfig(std::string_view placement) const;  // null when there is none

  bool ShouldShowInterstitial(std::string_view placement) const;
  bool ShowInterstitial(std::string_view placement);  // the same
  void ClearInterstitialStates();

  // On some devices the first videos are loaded after the first run.
  inline static constinit bool SelectiveInit = false, CanTrack = false, LateLoading = false;
  inline static constinit bool InterstitialAdsEnabled = true, LogsAllOfNetwork = false;  // for developers
  void LateLoadAds();

  Event<std::string_view> OnRewardedAdReceived;  // the player has earned it; before or after the next one
  Event<std::string_view> OnAdHiddenEvent, OnAdFailedToDisplayEvent;
  Event<std::string_view> OnInterstitialDismissed, OnInterstitialDisplayFailed;
  Event<> ReadinessChanged;

  void OnCreate() override;

 private:
  static constexpr int MinimumAge = 16;

  struct Loading {
    std::string AdUnit;  // what the network calls them; the backend may name another
    int FailedTries = 0;  // since the last that succeeded
    RoutineHandle NextTry;
  };
  Loading& Of(AdFormat format) { return format == AdFormat::Rewarded ? rewarded_ : interstitials_; }

  void ListenToNetwork();
  Task<> LoadPlacements();
  Task<std::vector<std::string>> ChooseAdUnits();
  void OnNetworkStarted();
  void LoadStates();
  bool IsRefused() const { return !network_->Consent().value_or(true); }

  void Load(AdFormat format);
  Routine LoadLater(AdFormat format, float seconds);
  void OnLoaded(AdFormat format);
  void OnLoadFailed(AdFormat format);
  void OnHidden(const AdInfo& ad);
  void OnDisplayFailed(const AdInfo& ad);
  void OnEarned(const AdInfo& ad);

  std::string InterstitialAdId_, RewardedAdId_;
  Ref<VideoNetwork> network_;
  Entries<RewardedConfig> rewardedConfigs_;
  Entries<InterstitialConfig> interstitialConfigs_;
  OrderedMap<std::string, InterstitialState> interstitialStates_;
  Loading rewarded_, interstitials_;
  bool started_ = false;
};

inline ApplovinInitializer* Find() { return ServiceLocator::Find<ApplovinInitializer>(); }  // null while there is none

// The lesson that is under way; registered by whoever teaches.
class ICurrentLesson {
 public:
  virtual std::string CurrentLesson() const = 0;  // its id; empty while there is none

 protected:
  ~ICurrentLesson() = default;
};

}  // namespace Vantor::Ads
