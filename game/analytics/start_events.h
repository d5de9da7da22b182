#pragma once
#include "game/analytics/analytics_event.h"

// What is counted of the start of the game and of the first steps in it. Field names are part of what is sent.
namespace Vantor::Analytics {

// What the player has answered about age and data.
struct ConsentFlowEvent final : AnalyticsEvent {
  std::string ConsentPlacement, Response;
  bool Retrigger = false;  // asked again, by the player's own wish
  std::string EventName() const override { return "consent_flow_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// On what he plays.
struct SessionDeviceInfoEvent final : AnalyticsEvent {
  std::string DeviceLocaleCode, DeviceName, DeviceModel, Cpu, Gpu;
  int Memory = 0;  // megabytes
  std::string EventName() const override { return "session_device_info_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A step of a lesson, or of a new player's way to the first runs.
struct FTUEStep final : AnalyticsEvent {
  int StepOrder = 0;  // within its lesson
  std::string SequenceId, CollectionId, StepName;
  int CollectionVersion = -1;
  std::string EventName() const override { return "ftue_step"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct GiveStartingPerksFailureEvent final : AnalyticsEvent {
  std::string ErrorMessage;
  std::string EventName() const override { return "give_perks_failure"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
