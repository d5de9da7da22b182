#include "game/startup/flags/flag_boot_steps.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_command_line.h"
#include "framework/values/global_game_values.h"
#include "game/hub/exploration_controller.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/powers/values/vn_vars.h"
#include "game/track/planning/track_system_configuration.h"
#include "services/live/satori_system.h"

namespace Vantor {

// ---- the usual road ----

namespace {
struct DefaultRunConfigs {
  std::string OrchestratorConfigID, SystemConfigID;
  static void Describe(TypeBuilder<DefaultRunConfigs>& type) {
    type.Field("OrchestratorConfigID", &DefaultRunConfigs::OrchestratorConfigID)
        .Field("SystemConfigID", &DefaultRunConfigs::SystemConfigID);
  }
};
}  // namespace

void FetchDefaultOrchestratorConfigurationBootStep::Describe(
    TypeBuilder<FetchDefaultOrchestratorConfigurationBootStep>& type) {
  using Step = FetchDefaultOrchestratorConfigurationBootStep;
  type.Field("OrchestratorConfigurations", &Step::OrchestratorConfigurations_)
      .Field("SystemConfigurations", &Step::SystemConfigurations_);
}

// The command line may name another road for all runs until the game is closed. Lessons and the map keep their own.
static Ref<TrackSystemConfiguration> GetSessionTrackSystemConfigurationOverride() {
  const std::string road =
      RuntimeCommandLine::ValueOf(RuntimeCommandLine::GetCommandLineArgs(), "-SessionTrackSystemConfigurationOverride");
  Log(road.empty() ? "[RunnerGameLifetime] not using SessionTrackSystemConfigurationOverride"
                   : "[RunnerGameLifetime] using SessionTrackSystemConfigurationOverride=" + road);
  return road.empty() ? nullptr : assets->Find<TrackSystemConfiguration>(road);
}

Routine FetchDefaultOrchestratorConfigurationBootStep::Run() {
  const auto usual = co_await FetchFlag<DefaultRunConfigs>("RavAdod-DefaultRunConfigs");
  if (!usual) throw NotFound("Nobody says which road a run takes: there is no flag RavAdod-DefaultRunConfigs.");
  ExplorationController::DefaultTrackOrchestratorConfiguration =
      OrchestratorConfigurations_->GetDefaultOrchestrator(usual->OrchestratorConfigID);
  ExplorationController::DefaultTrackSystemConfiguration =
      SystemConfigurations_->GetDefaultSystem(usual->SystemConfigID);
  const Ref<TrackSystemConfiguration> ofSession = GetSessionTrackSystemConfigurationOverride();
  if (!ofSession) co_return;
  ExplorationController::DefaultTrackSystemConfiguration = ofSession;
  ExplorationController::DefaultTrackOrchestratorConfiguration = ofSession->OrchestratorConfig;
}

// ---- powers, and the variables that they change ----

// After a first start's outage the flags are asked for again. A refusal ends the step, so the player can try again.
static Task<> NeedFlags() {
  auto& live = Services().Resolve<SatoriSystem>();
  if (live.Flags().empty()) co_await live.Refresh();
}

Routine AddGameDesignerVariablesBootStep::Run() {
  co_await NeedFlags();
  const auto names = co_await Powers::FetchPowersUtility::FetchVariables();
  if (!names) co_return;  // some powers do nothing then, but the game can be played
  for (const std::string& name : *names) GlobalGameValues::Create<float>(name, 0);
}

Routine LinkGlobalVariablesBootStep::Run() {
  VNVars::FetchAllVariables();
  co_return;
}

Routine LoadPowersStatsBootStep::Run() {
  co_await NeedFlags();
  co_await Powers::FetchPowersUtility::LoadPowerStats();
}

}  // namespace Vantor
