#pragma once
#include "game/analytics/analytics_event.h"

// Events about videos. Field names are part of the sent data.
namespace Vantor::Analytics {

// Whether the video network could be started for this player.
struct SessionConsentEvent final : AnalyticsEvent {
  std::string ConsentPlacement;  // the network
  bool Response = false, Retrigger = false;
  std::string EventName() const override { return "consent_flow"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct CustomAdImpression final : AnalyticsEvent {
  std::string AdInteraction;  // such as "rewardedAdShow"
  std::string AdPlatform, AdSource, AdUnitName, AdDspName, AdFormat, Currency, Location, NetworkStatus, ErrorMessage;
  float ValueInUsd = 0;
  std::string EventName() const override { return "custom_ad_impression"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// Sent in addition, for services that sum up advertising income and expect exactly these fields.
struct AdImpression final : AnalyticsEvent {
  AdImpression(const CustomAdImpression& ad, double revenue) : Ad(ad), Revenue(revenue) {}
  const CustomAdImpression& Ad;
  double Revenue;  // US dollars, with more digits than the other event has
  std::string EventName() const override { return "ad_impression"; }

 protected:
  void FillCommonParams(Parameters&) const override {}
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct RvWatchInFirstDay final : AnalyticsEvent {
  std::string EventName() const override { return "mkt_d0_rv_view"; }

 protected:
  void FillEventSpecificParams(Parameters&) const override {}
};

}  // namespace Vantor::Analytics
