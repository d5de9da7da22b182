#include "game/startup/title_menu.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_command_line.h"
#include "game/account/session/new_account_util.h"
#include "game/account/wallet.h"
#include "game/hub/exploration_controller.h"
#include "game/run/flow/past_runs.h"
#include "game/startup/runtime_build_info.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::Expo {

void TitleMenu::Describe(TypeBuilder<TitleMenu>& type) {
  type.Base<UIView>()
      .Field("StartButton", &TitleMenu::StartButton_)
      .Field("DeveloperButtons", &TitleMenu::DeveloperButtons_)
      .Field("FirstRunTrackSystemConfiguration", &TitleMenu::FirstRunTrackSystemConfiguration_)
      .Field("FirstRunTrackOrchestratorConfiguration", &TitleMenu::FirstRunTrackOrchestratorConfiguration_)
      .Field("TimeToLeave", &TitleMenu::TimeToLeave_)
      .Field("Leaving", &TitleMenu::Leaving)
      .Operation("GetFreeCoins", &TitleMenu::GetFreeCoins)
      .Operation("ForceFirstRun", &TitleMenu::ForceFirstRun)
      .Operation("ClearSaveDataClicked", &TitleMenu::ClearSaveDataClicked);
}

void TitleMenu::OnCreate() {
  UIView::OnCreate();
  StartButton_->Clicked.Add(this, &TitleMenu::HandleStartOnlineClicked);
  const auto arguments = RuntimeCommandLine::GetCommandLineArgs();
  const bool wanted = std::ranges::find(arguments, "-DeveloperButtons") != arguments.end();
  DeveloperButtons_->SetActive(wanted && RuntimeBuildInfo::IsDebug());
}

void TitleMenu::OnStart() {
  UIView::OnStart();
  StartRoutine(LiftCurtain());
}

Routine TitleMenu::LiftCurtain() {
  ISceneLoader& loader = ServiceLocator::Current().SceneLoader();
  co_await Until([&loader] { return !loader.IsLoading(); });
  co_await loader.UnloadLoadingScene();
}

void TitleMenu::HandleStartOnlineClicked() { PostLogin(IsFirstRun()); }

// The hub is on the way to the first run, too: it tells the run which road that is.
void TitleMenu::PostLogin(bool goToFirstRun) {
  if (leave_.Running()) return;  // pressed twice
  if (goToFirstRun) {
    ExplorationController::TrackSystemConfigurationOverride = FirstRunTrackSystemConfiguration_;
    ExplorationController::TrackOrchestratorConfigurationOverride = FirstRunTrackOrchestratorConfiguration_;
  }
  StartRoutine(leave_, Leave());
  Leaving();
}

Routine TitleMenu::Leave() {
  ISceneLoader& loader = ServiceLocator::Current().SceneLoader();
  co_await RealSeconds(TimeToLeave_);
  co_await Until([&loader] { return !loader.IsLoading(); });
  loader.LoadAndActivateScene("ExplorationScoutMode", true);
}

// ---- for developers ----

void TitleMenu::GetFreeCoins() {
  Log("GET COINS");
  ServiceLocator::Current().Resolve<IWallet>().AddCurrency("coins", 100000);
}

void TitleMenu::ForceFirstRun() {
  CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("firstRunFTUE", 0);
  PostLogin(true);
}

void TitleMenu::ClearSaveDataClicked() { NewAccountUtil::RequestNewAccount(true); }

}  // namespace Vantor::Expo
