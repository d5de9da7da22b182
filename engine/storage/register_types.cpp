#include "engine/data/register.h"
#include "engine/storage/preferences.h"

template <>
void engine::RegisterFolder<"engine/storage">() {
  KeepWhileRunning<preferences>();
}
