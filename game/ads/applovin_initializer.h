#pragma once
#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "framework/objects/service_locator.h"
#include "game/ads/placements.h"
#include "game/ads/video_network.h"
#include "services/backend/economy_system.h"

namespace Vantor::Ads {

// Shows videos: rewarded ones, which the player chooses to watch, and interstitials, which appear between two screens.
// Each place in the game has a name, such as "RV_SaveMe", which all events pass on. To show a video for a reward, call
// WatchVideo (watch_video.h).
class ApplovinInitializer final : public Component {
 public:
  static void Describe(TypeBuilder<ApplovinInitializer>& type);

  // Called once, when age, backend and live flags are known. Players below 16 get no videos.
  Task<> Initialize();
  void SetPlacements(const Entries<Entries<std::string>>& placements);  // as configured in the backend
  VideoNetwork& Network() const { return *network_; }

  bool ShouldShowRewardedVideo(std::string_view placement) const;  // whether a video may be offered at this place
  bool IsRewardedAdReady() const;
  bool ShowRewardedAd(std::string_view placement);  // returns false if no video is shown; then no event follows
  // Null if the backend does not configure this place.
  const RewardedConfig* TryGetRewardedConfig(std::string_view placement) const;

  bool ShouldShowInterstitial(std::string_view placement) const;
  bool IsInterstitialAdReady() const;
  bool ShowInterstitial(std::string_view placement);  // returns false if no video is shown; then no event follows
  void ClearInterstitialStates();

  // LateLoading: the first videos are loaded after the first run, which some devices need.
  inline static constinit bool SelectiveInit = false, CanTrack = false, LateLoading = false;
  inline static constinit bool DoNotSell = true;  // set it by SetDoNotSell
  inline static constinit bool InterstitialAdsEnabled = true, LogsAllOfNetwork = false;  // for developers
  void LateLoadAds();

  // Raised when the player has earned the reward, before or after OnAdHiddenEvent, and before RVWatched is counted.
  Event<std::string_view /*placement*/, const std::string& /*request of RVWatched*/> OnRewardedAdReceived;
  Event<std::string_view> OnAdHiddenEvent, OnAdFailedToDisplayEvent;
  Event<std::string_view> OnInterstitialDismissed, OnInterstitialDisplayFailed;
  Event<> ReadinessChanged;

  void OnCreate() override;

 private:
  static constexpr int MinimumAge = 16;

  struct Loading {
    std::string AdUnit;  // the network's name for this kind of video; the backend may configure another
    int FailedTries = 0;  // number of failed loads since the last successful one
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
  bool isTooYoung_ = false;
  Ref<VideoNetwork> network_;
  Entries<RewardedConfig> rewardedConfigs_;
  Entries<InterstitialConfig> interstitialConfigs_;
  OrderedMap<std::string, InterstitialState> interstitialStates_;
  Loading rewarded_, interstitials_;
  bool started_ = false;
};

// True: partners may not sell the player's data. Holds for a network that starts later, too.
void SetDoNotSell(bool on);

// Null if the service does not exist.
inline ApplovinInitializer* Find() { return ServiceLocator::Find<ApplovinInitializer>(); }

}  // namespace Vantor::Ads
