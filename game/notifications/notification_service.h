#pragma once
#include <optional>

#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/notifications/notification_scheduler.h"

namespace Vantor::Notifications {

struct LocalNotificationConfig {
  std::string NotificationID;
  int CooldownSeconds = 0;  // shortest time between two notifications of this kind
  std::vector<std::string> Variants;  // text keys, of which one is drawn
  static void Describe(TypeBuilder<LocalNotificationConfig>& type);
};
struct NotificationConfig {
  std::vector<LocalNotificationConfig> LocalNotifications;  // notifications are scheduled in this order
  static void Describe(TypeBuilder<NotificationConfig>& type);
};

// Notifies the player of things that wait for him while the game is in the background. Live data defines the kinds of
// notifications and how often they come.
class NotificationService final : public Object {
 public:
  static constexpr bool DebugEnabled = false;  // true: logs what is scheduled and why

  const std::string& Name() const override;
  Task<> Initialize();  // loads the configuration; without live data the last stored one is used, if any
  void OnApplicationPause(bool paused);

 private:
  static Task<std::optional<NotificationConfig>> FetchConfig();
  static std::optional<NotificationConfig> LoadFromCache();
  void ScheduleAllNotifications();
  void HandleAppActivated();

  std::optional<NotificationConfig> NotificationsConfig_;
  NotificationScheduler Scheduler_;
};

// Runs after the boot steps of all services that notifications ask for times.
class InitializeNotificationsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Notifications
