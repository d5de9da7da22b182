/*
 * Registers the gear page, the one type listed for this folder.
 */
#include "engine/data/register.h"
#include "samples/older/older_gear_page.h"

template <>
void engine::RegisterFolder<"samples/older">() {
  Register<samples::OlderGearPage>("OlderGearPage");
}
