#pragma once
#include <map>
#include <string>
#include <vector>

#include "game/analytics/analytics_event.h"
#include "game/analytics/analytics_service_manager.h"

namespace Vantor {

struct RecordedAnalytics final : Analytics::IAnalyticsService {
  std::map<std::string, std::map<std::string, std::string>> Events;  // latest parameters of each event
  std::vector<std::string> Steps;  // steps of a new player's start, as reported
  void SetUserProperty(std::string_view, std::string_view) override {}
  void LogEvent(const Analytics::AnalyticsEvent& event) override {
    const auto fields = event.GetEventParams();
    auto& told = Events[event.EventName()] = {fields.begin(), fields.end()};
    if (event.EventName() == "ftue_step") Steps.push_back(told["step_name"]);
  }
};

}  // namespace Vantor
