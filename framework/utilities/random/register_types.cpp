/*
 * Asks the engine to keep the two shared random number generators while running; no types are
 * registered.
 */
#include "engine/data/register.h"
#include "framework/utilities/random/random_utilities.h"

using namespace Ostrel::Nembra::Utilities;

template <>
void engine::RegisterFolder<"framework/utilities/random">() {
  KeepWhileRunning<SystemRandomRandomNumberGenerator::globalSharedInstance>();
  KeepWhileRunning<RandomUtilities::sharedRandomNumberGenerator>();
}
