/*
 * Makes this folder's boot steps and the live data check known to the engine by name.
 */
#include "engine/data/register.h"
#include "game/startup/flags/custom_config_sync.h"
#include "game/startup/flags/flag_boot_steps.h"

template <>
void engine::RegisterFolder<"game/startup/flags">() {
  using namespace Vantor;
  // The time stamp and retry times are static, so they outlive every CustomConfigSync object and
  // need clearing at each start.
  AtStart(Moment::AfterFirstScene, &CustomConfigSync::Reset);
  Register<AddGameDesignerVariablesBootStep>("AddGameDesignerVariablesBootStep");
  Register<CustomConfigSync>("CustomConfigSync");
  Register<FetchDefaultOrchestratorConfigurationBootStep>("FetchDefaultOrchestratorConfigurationBootStep");
  Register<InitializeRemoteConfigBootStep>("InitializeRemoteConfigBootStep");
  Register<LinkGlobalVariablesBootStep>("LinkGlobalVariablesBootStep");
  Register<LoadPowersStatsBootStep>("LoadPowersStatsBootStep");
}
