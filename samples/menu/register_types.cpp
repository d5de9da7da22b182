/*
 * Registers the samples' menu with the engine under a text name.
 */
#include "engine/data/register.h"
#include "samples/menu/sample_menu.h"

template <>
void engine::RegisterFolder<"samples/menu">() {
  Register<samples::SampleMenu>("SampleMenu");
}
