// Stand-in: no video is ever ready, unless a test says so.
#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/data/event.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/names.h"

namespace Vantor::Ads {

// How one place in the game offers videos, as the backend has it.
struct RewardedConfig {
  bool Enabled = true;
  std::map<std::string, std::string, std::less<>> Properties;

  std::string GetStringProperty(std::string_view key, std::string otherwise = {}) const {
    const auto found = Properties.find(key);
    return found == Properties.end() ? otherwise : found->second;
  }
  int GetIntProperty(std::string_view key, int otherwise = 0) const {
    return ParseNumber<int>(GetStringProperty(key)).value_or(otherwise);
  }
};

// Videos that the player may watch for something, and those in between. Every place has a name, such as "RV_SaveMe".
// All events carry it: whoever has started a video listens for its own place only.
class ApplovinInitializer {
 public:
  inline static constinit bool CanTrack = false, LateLoading = false;

  bool ShouldShowRewardedVideo(std::string_view placement) const {  // whether to offer one there at all
    const RewardedConfig* const config = TryGetRewardedConfig(placement);
    return config && config->Enabled;
  }
  bool IsRewardedAdReady() const { return VideoIsReady; }
  bool ShowRewardedAd(std::string_view) { return VideoIsReady; }  // false: nothing will follow
  const RewardedConfig* TryGetRewardedConfig(std::string_view placement) const {  // null when there is none
    const auto found = RewardedConfigs.find(placement);
    return found == RewardedConfigs.end() ? nullptr : &found->second;
  }
  bool ShowInterstitial(std::string_view) { return InterstitialIsReady; }  // the same
  void LateLoadAds() {}

  Event<std::string_view> OnRewardedAdReceived;  // the player has earned it; before or after the next one
  Event<std::string_view> OnAdHiddenEvent, OnAdFailedToDisplayEvent;
  Event<std::string_view> OnInterstitialDismissed, OnInterstitialDisplayFailed;

  bool VideoIsReady = false, InterstitialIsReady = false;
  bool DoNotSell = true;  // the player's data, to partners
  std::map<std::string, RewardedConfig, std::less<>> RewardedConfigs;  // by place
};

inline ApplovinInitializer* Find() { return ServiceLocator::Find<ApplovinInitializer>(); }  // null while there is none

}  // namespace Vantor::Ads
