/*
 * Makes the folder's two component types known to the engine by name.
 */
#include "engine/data/register.h"
#include "samples/effects/effects_show.h"
#include "samples/effects/theme_choice.h"

template <>
void engine::RegisterFolder<"samples/effects">() {
  Register<samples::EffectsShow>("EffectsShow");
  Register<samples::ThemeChoice>("ThemeChoice");
}
