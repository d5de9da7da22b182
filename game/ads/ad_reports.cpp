/*
 * Turns what happens with videos into analytics events, user properties and player statistics.
 * Describe builds the one event that both LogImpression and LogRevenue send, so an impression and
 * its payment carry the same fields. Statistics go to the backend in the background, and their
 * failures end in the log.
 */
#include "game/ads/ad_reports.h"

#include "engine/log/log.h"
#include "engine/routines/task.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/ad_events.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/attribution.h"
#include "game/game_events.h"
#include "services/backend/connection.h"
#include "services/backend/stats_system.h"

namespace Vantor::Ads {

using Analytics::AnalyticsServiceManager;

// Takes the name by value, because the coroutine still needs it after the caller has gone on. The
// statistic is a number: 1 for true, 0 for false.
static Task<> UpdateStatistic(std::string name, bool isTrue) {
  try {
    co_await Services().Resolve<StatsSystem>().Update({}, {{name, isTrue ? 1 : 0}});
  } catch (const std::exception&) {
    // Nobody awaits this task, so an exception has to end here.
    LogException(std::current_exception(), name);
  }
}
void SendStatistic(std::string name, bool isTrue) { UpdateStatistic(std::move(name), isTrue); }

void LogConsent(bool didConsent) {
  AnalyticsServiceManager::SetUserProperty("GDPR_Consent", didConsent ? "yes" : "no");
  SendStatistic("GDPR_Consent", didConsent);
}

void LogStart(const VideoNetwork& network, bool mayShow) {
  // Consent is optional: neither a refusal nor a missing answer equals true, and both leave the
  // property as it was.
  if (network.Consent() == true) AnalyticsServiceManager::SetUserProperty("app_lovin_consent", "yes");
  Analytics::SessionConsentEvent event;
  event.ConsentPlacement = network.Platform();
  event.Response = mayShow;
  event.LogEvent();
}

static Analytics::CustomAdImpression Describe(const VideoNetwork& network, const AdInfo& ad, std::string interaction) {
  const auto* const connection = ServiceLocator::Find<Connection>();
  Analytics::CustomAdImpression event;
  event.AdInteraction = std::move(interaction);
  event.AdPlatform = network.Platform();
  event.AdSource = ad.Network;
  event.AdUnitName = ad.AdUnit;
  // An empty name is reported as "none".
  event.AdDspName = ad.DemandSide.empty() ? "none" : ad.DemandSide;
  event.AdFormat = ad.Format == AdFormat::Rewarded ? "REWARDED" : "INTER";
  event.Currency = "USD";
  event.Location = network.Country();
  // Without a connection service the status counts as "offline".
  event.NetworkStatus = connection && connection->Online() ? "online" : "offline";
  event.ValueInUsd = static_cast<float>(ad.Revenue);
  return event;
}

void LogImpression(const VideoNetwork& network, const AdInfo& ad, std::string interaction) {
  Describe(network, ad, std::move(interaction)).LogEvent();
}

// Sends two analytics events for one payment: AdImpression, which wraps the common event and gets
// the revenue separately, without the cast to float, and then the common event itself.
void LogRevenue(const VideoNetwork& network, const AdInfo& ad, std::string interaction) {
  GameEventSystem::Report(MetaGameEvents::LtvUsd, {ad.Revenue, 0});
  // Attribution is optional; the other reports are sent without it.
  if (auto* const attribution = ServiceLocator::Find<Analytics::IAttributionService>())
    attribution->TrackAdRevenue({ad.Network, ad.AdUnit, ad.Placement, ad.Revenue});
  const Analytics::CustomAdImpression event = Describe(network, ad, std::move(interaction));
  Analytics::AdImpression(event, ad.Revenue).LogEvent();
  event.LogEvent();
}

}  // namespace Vantor::Ads
