/*
 * Makes RoadFlight known to the engine by its name.
 */
#include "engine/data/register.h"
#include "tools/road/road_flight.h"

template <>
void engine::RegisterFolder<"tools/road">() {
  Register<Ostrel::Nembra::RunnerMode::RoadFlight>("RoadFlight");
}
