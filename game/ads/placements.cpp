/*
 * Reads the settings of video places, which are stored as text by key, and decides from them
 * whether an interstitial has to wait. A number that is absent or can't be parsed becomes the
 * caller's default, so InterstitialConfig::From gets 0 for it.
 */
#include "game/ads/placements.h"

#include "engine/text/names_in.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Vantor::Ads {

std::string RewardedConfig::GetStringProperty(std::string_view key, std::string otherwise) const {
  const std::string* const value = Lookup(Properties, key);
  return value ? *value : otherwise;
}
int RewardedConfig::GetIntProperty(std::string_view key, int otherwise) const {
  return ParseNumber<int>(Trim(GetStringProperty(key))).value_or(otherwise);
}
float RewardedConfig::GetFloatProperty(std::string_view key, float otherwise) const {
  return ParseNumber<float>(Trim(GetStringProperty(key))).value_or(otherwise);
}

InterstitialConfig InterstitialConfig::From(const RewardedConfig& place) {
  InterstitialConfig config{.Enabled = place.Enabled,
                            .AdsPerSession = place.GetIntProperty("adsPerSession"),
                            .TimeSinceLast = place.GetIntProperty("timeSinceLast"),
                            .AdRunsInterval = place.GetIntProperty("adRunsInterval")};
  config.FtueSequenceBlacklist = NamesIn(place.GetStringProperty("ftueSequenceBlacklist"));
  return config;
}

void InterstitialState::Describe(TypeBuilder<InterstitialState>& type) {
  type.Field("AdsShownInSession", &InterstitialState::AdsShownInSession)
      .Field("LastAdTime", &InterstitialState::LastAdTime)
      .Field("LastAdRunCount", &InterstitialState::LastAdRunCount);
}

std::string InterstitialState::ReasonToWait(const InterstitialConfig& config, std::int64_t now, int runs) const {
  // With a limit of 0 this already holds at 0 shown, so a place without adsPerSession gets no
  // interstitials.
  if (AdsShownInSession >= config.AdsPerSession) return "AdsPerSession";
  if (now - LastAdTime < config.TimeSinceLast) return "LastAdTime";
  const int since = runs - LastAdRunCount;  // negative if the count of runs was reset
  // The rule applies once runs has reached the interval. With an interval of 3 and the last ad at
  // run 5, runs 5 to 8 have to wait, and run 9 is free because 4 > 3.
  return runs < config.AdRunsInterval || since < 0 || since > config.AdRunsInterval ? "" : "AdRunsInterval";
}

}  // namespace Vantor::Ads
