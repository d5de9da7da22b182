/*
 * Registers the component types of samples/lands with the engine under text names.
 */
#include "engine/data/register.h"
#include "samples/lands/journey.h"
#include "samples/lands/laid_parts.h"

template <>
void engine::RegisterFolder<"samples/lands">() {
  Register<samples::LaidParts>("Lands.LaidParts");
  Register<samples::Journey>("Lands.Journey");
}
