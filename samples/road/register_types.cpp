/*
 * Registers the road flight component by name for its folder.
 */
#include "engine/data/register.h"
#include "samples/road/road_flight.h"

template <>
void engine::RegisterFolder<"samples/road">() {
  Register<Ostrel::Nembra::RunnerMode::RoadFlight>("RoadFlight");
}
