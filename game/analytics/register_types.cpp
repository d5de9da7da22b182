/*
 * Specialises the engine's folder hook for game/analytics and registers four types in it, each
 * under a text equal to its type name.
 */
#include "engine/data/register.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/event_journal.h"
#include "game/analytics/initialize_tolvane_analytics_boot_step.h"

template <>
void engine::RegisterFolder<"game/analytics">() {
  using namespace Vantor::Analytics;
  Register<AnalyticsConfiguration>("AnalyticsConfiguration");
  Register<AnalyticsServiceManager>("AnalyticsServiceManager");
  Register<EventJournal>("EventJournal");
  Register<InitializeTolvaneAnalyticsBootStep>("InitializeTolvaneAnalyticsBootStep");
}
