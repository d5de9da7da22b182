#pragma once
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor::Ads {

// How one place in the game offers videos, as the backend has it.
struct RewardedConfig {
  bool Enabled = true;
  Entries<std::string> Properties;

  std::string GetStringProperty(std::string_view key, std::string otherwise = {}) const;
  int GetIntProperty(std::string_view key, int otherwise = 0) const;
  float GetFloatProperty(std::string_view key, float otherwise = 0) const;
};

// When a video may come by itself at such a place.
struct InterstitialConfig {
  static InterstitialConfig From(const RewardedConfig& place);

  bool Enabled = false;
  int AdsPerSession = 0;  // 0: none at all
  int TimeSinceLast = 0;  // seconds
  int AdRunsInterval = 0;
  std::vector<std::string> FtueSequenceBlacklist;  // not during these lessons
};

// What has come there so far, also in former games.
struct InterstitialState {
  static void Describe(TypeBuilder<InterstitialState>& type);
  bool Allows(const InterstitialConfig& config, std::int64_t now, int runs) const;

  int AdsShownInSession = 0;
  std::int64_t LastAdTime = 0;  // Unix seconds
  int LastAdRunCount = 0;
};

}  // namespace Vantor::Ads
