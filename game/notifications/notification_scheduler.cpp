/*
 * Hands notifications to the desktop and keeps the same list in a JSON file. The desktop is asked
 * about ids alone, so Delivered and TakeOpened look up the kind, variant and time in that file.
 * CancelAll deletes it, so both must be asked before.
 */
#include "game/notifications/notification_scheduler.h"

#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/system/notifications.h"
#include "engine/ui/text/texts.h"

namespace Vantor::Notifications {

using Triggers = std::vector<LocalNotificationTrigger>;

void LocalNotificationTrigger::Describe(TypeBuilder<LocalNotificationTrigger>& type) {
  type.Field("Id", &LocalNotificationTrigger::Id)
      .Field("NotificationId", &LocalNotificationTrigger::NotificationId)
      .Field("Variant", &LocalNotificationTrigger::Variant)
      .Field("FireTime", &LocalNotificationTrigger::FireTime)
      .Field("Message", &LocalNotificationTrigger::Message);
}

namespace {
struct ScheduledNotificationData {
  Triggers Triggers;
  static void Describe(TypeBuilder<ScheduledNotificationData>& type) {
    type.Field("Triggers", &ScheduledNotificationData::Triggers);
  }
};
}  // namespace

static std::filesystem::path File() { return DataFolder() / "scheduled_notifications.json"; }

static Triggers Stored() {
  ScheduledNotificationData data;
  ReadOrSetAside(File(), [&](const std::string& text) { OverwriteFromJson(text, data); });
  return data.Triggers;
}

// Each FireTime must be a text that DateTime can parse, since value() throws without one.
void NotificationScheduler::Schedule(const Triggers& triggers) {
  for (const LocalNotificationTrigger& trigger : triggers)
    notifications->Schedule({.Id = trigger.Id,
                             .Title = "Vantor",
                             .Text = trigger.Message,
                             .When = DateTime::Parse(trigger.FireTime).value()});
  // Replaces the former list as a whole; nothing is merged.
  WriteFileOften(File(), ToJson(ScheduledNotificationData{triggers}));
}

void NotificationScheduler::CancelAll() {
  notifications->CancelAll();
  DeleteFile(File());
}

Triggers NotificationScheduler::Delivered() const {
  Triggers delivered = Stored();
  std::erase_if(delivered,
                [](const LocalNotificationTrigger& trigger) { return !notifications->WasShown(trigger.Id); });
  return delivered;
}

LocalNotificationTrigger NotificationScheduler::TakeOpened() {
  const std::string pressed = notifications->Pressed();
  // The exchange remembers the id and yields the one before, so a repeated call with the same id
  // returns nothing. The test for empty comes first, so that an answer without a press does not
  // erase the remembered id.
  if (pressed.empty() || std::exchange(LastNotificationLaunchId_, pressed) == pressed) return {};
  const Triggers stored = Stored();
  const auto found = std::ranges::find(stored, pressed, &LocalNotificationTrigger::Id);
  // An id that is not in the file also gives an empty trigger, and counts as taken.
  return found == stored.end() ? LocalNotificationTrigger{} : *found;
}

}  // namespace Vantor::Notifications
