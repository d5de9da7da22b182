#pragma once
#include <optional>

#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/notifications/notification_scheduler.h"

namespace Vantor::Notifications {

struct LocalNotificationConfig {
  std::string NotificationID;
  int CooldownSeconds = 0;  // at least, between two of them
  std::vector<std::string> Variants;  // text keys; one is drawn
  static void Describe(TypeBuilder<LocalNotificationConfig>& type);
};
struct NotificationConfig {
  std::vector<LocalNotificationConfig> LocalNotifications;  // in the order in which they are scheduled
  static void Describe(TypeBuilder<NotificationConfig>& type);
};

// Reminds the player of what waits for him while the game lies in the background. Live data says of what, and how
// often.
class NotificationService final : public Object {
 public:
  const std::string& Name() const override;
  Task<> Initialize();  // without live data, now and ever before, nobody is reminded
  void OnApplicationPause(bool paused);

 private:
  static Task<std::optional<NotificationConfig>> FetchConfig();
  static std::optional<NotificationConfig> LoadFromCache();
  void ScheduleAllNotifications();
  void HandleAppActivated();

  std::optional<NotificationConfig> NotificationsConfig_;
  NotificationScheduler Scheduler_;
};

// After all that waits for the player.
class InitializeNotificationsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Notifications
