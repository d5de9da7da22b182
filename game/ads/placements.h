#pragma once
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor::Ads {

// Configuration of one place for videos, as stored in the backend.
struct RewardedConfig {
  bool Enabled = true;
  Entries<std::string> Properties;

  std::string GetStringProperty(std::string_view key, std::string otherwise = {}) const;
  int GetIntProperty(std::string_view key, int otherwise = 0) const;
  float GetFloatProperty(std::string_view key, float otherwise = 0) const;
};

// Conditions under which an interstitial appears at a place.
struct InterstitialConfig {
  static InterstitialConfig From(const RewardedConfig& place);

  bool Enabled = false;
  int AdsPerSession = 0;  // 0: no interstitials
  int TimeSinceLast = 0;  // seconds
  int AdRunsInterval = 0;
  std::vector<std::string> FtueSequenceBlacklist;  // no interstitials during these lessons
};

// Interstitials shown at one place so far, also in former sessions.
struct InterstitialState {
  static void Describe(TypeBuilder<InterstitialState>& type);
  // The name of the rule that forbids an interstitial now; empty if none does.
  std::string ReasonToWait(const InterstitialConfig& config, std::int64_t now, int runs) const;

  int AdsShownInSession = 0;
  std::int64_t LastAdTime = 0;  // Unix seconds
  int LastAdRunCount = 0;
};

}  // namespace Vantor::Ads
