/*
 * Hands the engine's register the preferences and the clearing of replaced assets.
 */
#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "engine/storage/replaced_assets.h"

template <>
void engine::RegisterFolder<"engine/storage">() {
  KeepWhileRunning<preferences>();
  AtReset(&ForgetReplacedAssets);
}
