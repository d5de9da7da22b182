/*
 * Passes both shared generator pointers, which start as null, to the engine's KeepWhileRunning
 * when this folder is registered.
 */
#include "engine/data/register.h"
#include "framework/random/random_utilities.h"
#include "framework/random/system_random.h"

template <>
void engine::RegisterFolder<"framework/random">() {
  using namespace Ostrel::Nembra::Utilities::RandomUtilities;
  using namespace Ostrel::Nembra::Utilities;
  KeepWhileRunning<SystemRandomRandomNumberGenerator::globalSharedInstance>();
  KeepWhileRunning<sharedRandomNumberGenerator>();
}
