/*
 * Asks the engine to keep the colour-blind post process while running.
 */
#include "engine/data/register.h"
#include "framework/utilities/shaders/colorblind_post_process.h"

template <>
void engine::RegisterFolder<"framework/utilities/shaders">() {
  KeepWhileRunning<Ostrel::Nembra::Utilities::colorblindPostProcess>();
}
