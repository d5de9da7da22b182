#pragma once
#include "game/analytics/analytics_event.h"

// Events about the start of the game and its lessons. Field names are part of the sent data.
namespace Vantor::Analytics {

// The player's answer about his age or his data.
struct ConsentFlowEvent final : AnalyticsEvent {
  std::string ConsentPlacement, Response;
  bool Retrigger = false;  // the player reopened the question himself
  std::string EventName() const override { return "consent_flow_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The device that the game runs on.
struct SessionDeviceInfoEvent final : AnalyticsEvent {
  std::string DeviceLocaleCode, DeviceName, DeviceModel, Cpu, Gpu;
  int Memory = 0;  // megabytes
  std::string EventName() const override { return "session_device_info_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A step of a lesson, or of a new player's first runs.
struct FTUEStep final : AnalyticsEvent {
  int StepOrder = 0;  // within its lesson
  std::string SequenceId, CollectionId, StepName;
  int CollectionVersion = -1;
  std::string EventName() const override { return "ftue_step"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A screen or popup was shown.
struct ScreenViewEvent final : AnalyticsEvent {
  std::string ScreenName;
  std::string EventName() const override { return "custom_screen_view"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A notification of the operating system was shown, or has led the player back.
struct LocalNotificationEvent final : AnalyticsEvent {
  static constexpr const char *LocalNotificationOpenedEventName = "localnotification_opened",
                              *LocalNotificationSentEventName = "localnotification_sent";
  LocalNotificationEvent(std::string eventName, std::string notificationId, std::string variantId)
      : NotificationId(std::move(notificationId)), VariantId(std::move(variantId)), name_(std::move(eventName)) {}
  std::string NotificationId, VariantId;
  std::string EventName() const override { return name_; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;

 private:
  std::string name_;
};

struct GiveStartingPerksFailureEvent final : AnalyticsEvent {
  std::string ErrorMessage;
  std::string EventName() const override { return "give_perks_failure"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
