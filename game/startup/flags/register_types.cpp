#include "engine/data/register.h"
#include "game/startup/flags/flag_boot_steps.h"

template <>
void engine::RegisterFolder<"game/startup/flags">() {
  using namespace Vantor;
  Register<AddGameDesignerVariablesBootStep>("AddGameDesignerVariablesBootStep");
  Register<FetchDefaultOrchestratorConfigurationBootStep>("FetchDefaultOrchestratorConfigurationBootStep");
  Register<LinkGlobalVariablesBootStep>("LinkGlobalVariablesBootStep");
  Register<LoadPowersStatsBootStep>("LoadPowersStatsBootStep");
}
