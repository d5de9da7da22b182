/*
 * Makes RegionBuilder known to the engine by a text name.
 */
#include "engine/data/register.h"
#include "tools/map/region_builder.h"

template <>
void engine::RegisterFolder<"tools/map">() {
  Register<Vantor::ExplorationScoutMode::Regions::RegionBuilder>("RegionBuilder");
}
