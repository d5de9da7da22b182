/*
 * Makes the two sound samples known to the engine under these names.
 */
#include "engine/data/register.h"
#include "samples/sound/marimba.h"
#include "samples/sound/sound_sample.h"

template <>
void engine::RegisterFolder<"samples/sound">() {
  Register<samples::Marimba>("Marimba");
  Register<samples::SoundSample>("SoundSample");
}
