/*
 * Registers no types, only the reset of the stored preferences helper.
 */
#include "engine/data/register.h"
#include "framework/utilities/settings/player_prefs_plus.h"

template <>
void engine::RegisterFolder<"framework/utilities/settings">() {
  AtReset(&Ostrel::Nembra::Utilities::PlayerPrefsPlus::Forget);
}
