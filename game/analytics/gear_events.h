/*
 * Turns equipping, merging and refilling gear into named events. A sender fills the public ids,
 * then FillEventSpecificParams appends them with emplace_back directly instead of through a
 * helper, so no step in between can respell the keys.
 */
#pragma once
#include "game/analytics/analytics_event.h"

// Events about gear. Their field names keep this spelling, because the receivers expect it.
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
  // Adds nothing: a refill has no fields, only its name.
  void FillEventSpecificParams(Parameters&) const override {}
};

}  // namespace Vantor::Analytics
