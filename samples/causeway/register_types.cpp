#include "engine/data/register.h"
#include "samples/causeway/coin.h"
#include "samples/causeway/course.h"
#include "samples/causeway/road.h"
#include "samples/causeway/road_tile.h"
#include "samples/causeway/theme_choice.h"

template <>
void engine::RegisterFolder<"samples/causeway">() {
  Register<samples::Course>("Causeway.Course");
  Register<samples::Road>("Causeway.Road");
  Register<samples::RoadTile>("Causeway.RoadTile");
  Register<samples::Coin>("Causeway.Coin");
  Register<samples::ThemeChoice>("Causeway.ThemeChoice");
}
