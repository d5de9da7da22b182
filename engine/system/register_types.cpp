#include "engine/data/register.h"
#include "engine/system/browser.h"

template <>
void engine::RegisterFolder<"engine/system">() {
  KeepWhileRunning<browser>();
}
