/*
 * Looks for the exact argument "-Developer" before the first scene and sets two flags by it, one
 * for the game and one for the local service; a reset clears both, so they don't outlast it.
 */
#include <algorithm>

#include "engine/data/register.h"
#include "framework/platform/runtime_command_line.h"
#include "game/platform/developer.h"
#include "services/local/local_service.h"

static void FindOutWhoPlays() {
  const auto arguments = Ostrel::Nembra::Utilities::RuntimeCommandLine::GetCommandLineArgs();
  Vantor::isDeveloper = std::ranges::find(arguments, "-Developer") != arguments.end();
  services::LocalService::ServesDevelopers = Vantor::isDeveloper;
}

template <>
void engine::RegisterFolder<"tools">() {
  AtStart(Moment::BeforeFirstScene, FindOutWhoPlays);
  AtReset([] { services::LocalService::ServesDevelopers = Vantor::isDeveloper = false; });
}
