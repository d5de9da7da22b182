/*
 * Registers StraightIntoRun by name for the folder samples/causeway.
 */
#include "engine/data/register.h"
#include "samples/causeway/straight_into_run.h"

template <>
void engine::RegisterFolder<"samples/causeway">() {
  Register<Vantor::StraightIntoRun>("StraightIntoRun");
}
