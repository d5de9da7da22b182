#include "engine/data/register.h"
#include "engine/system/browser.h"
#include "engine/system/keyring.h"
#include "engine/system/notifications.h"

template <>
void engine::RegisterFolder<"engine/system">() {
  KeepWhileRunning<browser>();
  KeepWhileRunning<keyring>();
  KeepWhileRunning<notifications>();
}
