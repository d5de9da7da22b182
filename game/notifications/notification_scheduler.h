#pragma once
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Notifications {

// A notification that was handed to the desktop.
struct LocalNotificationTrigger {
  std::string Id;  // unique id of this notification
  std::string NotificationId, Variant;  // NotificationId: kind of notification; Variant: text key of its message
  std::string FireTime;  // UTC, in a format whose texts sort by time
  std::string Message;
  static void Describe(TypeBuilder<LocalNotificationTrigger>& type);
};

// Hands notifications to the desktop. They are also stored in a file, from which a later start learns which were
// delivered.
class NotificationScheduler {
 public:
  void Schedule(const std::vector<LocalNotificationTrigger>& triggers);
  void CancelAll();

  std::vector<LocalNotificationTrigger> Delivered() const;
  // The notification with which the player opened the game; returned only once. Its Id is empty if there was none.
  LocalNotificationTrigger TakeOpened();

 private:
  std::string LastNotificationLaunchId_;
};

}  // namespace Vantor::Notifications
