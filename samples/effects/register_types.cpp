#include "engine/data/register.h"
#include "samples/effects/effects_show.h"

template <>
void engine::RegisterFolder<"samples/effects">() {
  Register<samples::EffectsShow>("EffectsShow");
}
