/*
 * Makes the boot step and the pause listener of the notifications known to the engine by name.
 */
#include "engine/data/register.h"
#include "game/notifications/notification_pause_listener.h"

template <>
void engine::RegisterFolder<"game/notifications">() {
  using namespace Vantor::Notifications;
  Register<InitializeNotificationsBootStep>("InitializeNotificationsBootStep");
  Register<NotificationPauseListener>("NotificationPauseListener");
}
