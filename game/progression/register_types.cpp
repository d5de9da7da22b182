/*
 * Registers the server clock to be kept while the game runs.
 */
#include "engine/data/register.h"
#include "game/progression/server_clock.h"

template <>
void engine::RegisterFolder<"game/progression">() {
  KeepWhileRunning<Vantor::Progression::serverClock>();
}
