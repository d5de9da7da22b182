#pragma once
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Notifications {

// One that was handed to the desktop.
struct LocalNotificationTrigger {
  std::string Id;  // of its own
  std::string NotificationId, Variant;  // what it is about, and the key of the text that was drawn
  std::string FireTime;  // UTC; texts of this form sort by time
  std::string Message;
  static void Describe(TypeBuilder<LocalNotificationTrigger>& type);
};

// Hands notifications to the desktop. They lie in a file, too: a later start asks which of them have come.
class NotificationScheduler {
 public:
  void Schedule(const std::vector<LocalNotificationTrigger>& triggers);
  void CancelAll();

  std::vector<LocalNotificationTrigger> Delivered() const;
  // The one by which the player has come back, told once; without an id: none.
  LocalNotificationTrigger TakeOpened();

 private:
  std::string LastNotificationLaunchId_;
};

}  // namespace Vantor::Notifications
