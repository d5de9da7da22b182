/*
 * Makes the three data assets of the older runner progression known to the engine by name.
 */
#include "engine/data/register.h"
#include "samples/older/runner/runner_progression.h"

template <>
void engine::RegisterFolder<"samples/older/runner">() {
  using namespace Vantor::Characters;
  Register<RunnerData>("RunnerData");
  Register<RunnerUpgradesTable>("RunnerUpgradesTable");
  Register<RunnerUpgradesSettings>("RunnerUpgradesSettings");
}
