#include "framework/files/player_prefs_plus.h"
#include "game/analytics/analytics_event.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static constexpr const char* UserSegment = "UserSegment";  // a setting

static void SetUserSegment(const std::string& segment) {
  if (segment.empty()) return;
  Analytics::AnalyticsServiceManager::SetUserProperty("user_segment", segment);
  PlayerPrefsPlus::TrySetString(UserSegment, segment);
}

static void ShowAnalytics(DebugRows& rows) {
  rows.Entry(
      "User segment", [] { return *PlayerPrefsPlus::GetString(UserSegment); }, &SetUserSegment);
}

const DebugPage DebugAnalyticsPage{"Analytics", &ShowAnalytics};

}  // namespace Vantor::Tools
