/*
 * Registers the map sample's component with the engine under a text name.
 */
#include "engine/data/register.h"
#include "samples/map/map_line_sample.h"

template <>
void engine::RegisterFolder<"samples/map">() {
  Register<samples::MapLineSample>("MapLineSample");
}
