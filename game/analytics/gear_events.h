#pragma once
#include "game/analytics/analytics_event.h"

// What is counted of gear. Whoever reads these knows their fields in this spelling.
namespace Vantor::Analytics {

struct GearEquippedEvent final : AnalyticsEvent {
  std::string EquippedGearID;
  std::string EventName() const override { return "gear_equipped"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override {
    parameters.emplace_back("EquippedGearID", EquippedGearID);
  }
};

struct GearMergedEvent final : AnalyticsEvent {
  std::string ConsumedGearID, CreatedGearID;
  std::string EventName() const override { return "gear_merged"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override {
    parameters.emplace_back("ConsumedGearID", ConsumedGearID);
    parameters.emplace_back("CreatedGearID", CreatedGearID);
  }
};

struct GearEnergyRefillEvent final : AnalyticsEvent {
  std::string EventName() const override { return "gear_energy_refill"; }

 protected:
  void FillEventSpecificParams(Parameters&) const override {}
};

}  // namespace Vantor::Analytics
