/*
 * Runs the title screen from the end of the loading picture to the change into the next scene.
 * OnCreate connects the buttons and locks the start button if the backend session is not
 * initialised; OnStart then begins the routine that uncovers the screen and loads assets ahead. A
 * tap on start goes through PostLogin to the scene loader, or to the waiting runner in the expo
 * demo. The developers' methods reach the account through the same services and singletons as the
 * rest of the game.
 */
#include "game/startup/title_menu.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/system/browser.h"
#include "engine/text/format.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/account/session/game_coordinator.h"
#include "game/account/session/new_account_util.h"
#include "game/account/wallet.h"
#include "game/ads/watch_video.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/game_state.h"
#include "game/gear/gear_helper.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/land_of_next_run.h"
#include "game/perks/perk_management_popup.h"
#include "game/platform/developer.h"
#include "game/scenes.h"
#include "game/startup/expo_scene_swap.h"
#include "game/startup/loading_scene_controller.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/ftue_runner_configuration.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::Expo {

// The methods for developers are not connected to buttons in OnCreate. They are registered here by
// name as operations, so a renamed method must keep its string.
void TitleMenu::Describe(TypeBuilder<TitleMenu>& type) {
  type.Base<UIView>()
      .Field("LoadedAhead", &TitleMenu::LoadedAhead_)
      .Field("StartButton", &TitleMenu::StartButton_)
      .Field("ClearSaveButton", &TitleMenu::ClearSaveButton_)
      .Field("BtnDiscord", &TitleMenu::BtnDiscord_)
      .Field("DiscordURL", &TitleMenu::DiscordURL_)
      .Field("DeveloperButtons", &TitleMenu::DeveloperButtons_)
      .Field("FirstRunTrackSystemConfiguration", &TitleMenu::FirstRunTrackSystemConfiguration_)
      .Field("FirstRunTrackOrchestratorConfiguration", &TitleMenu::FirstRunTrackOrchestratorConfiguration_)
      .Field("FirstRunRunnerConfiguration", &TitleMenu::FirstRunRunnerConfiguration_)
      .Operation("ToggleButtonsInteractable", &TitleMenu::ToggleButtonsInteractable)
      .Operation("ResetNeededNotifications", &TitleMenu::ResetNeededNotifications)
      .Operation("GetFreeCoins", &TitleMenu::GetFreeCoins)
      .Operation("ForceFirstRun", &TitleMenu::ForceFirstRun)
      .Operation("ShowVideo", &TitleMenu::ShowVideo)
      .Operation("GetPerks", &TitleMenu::GetPerks)
      .Operation("ClearSaveDataClicked", &TitleMenu::ClearSaveDataClicked);
}

void TitleMenu::OnCreate() {
  UIView::OnCreate();
  StartButton_->Clicked.Add(this, &TitleMenu::HandleStartOnlineClicked);
  BtnDiscord_->Clicked.Add(this, &TitleMenu::OpenDiscord);
  BtnDiscord_->Owner().SetActive(!DiscordURL_.empty());
  DeveloperButtons_->SetActive(IsDeveloper());
  CheckConnection();
}

// Runs once, from OnCreate. No later check unlocks the start button, which is why the message asks
// for a restart. If there is no GameCoordinator at all, nothing is checked and the button stays as
// it is.
void TitleMenu::CheckConnection() {
  const auto* const server = ServiceLocator::Find<GameCoordinator>();
  if (!server || server->IsInitialized()) return;
  StartButton_->SetInteractable(false);
  UI::ShowMessage({.Text = Format("Impossible to connect to the server. Error : {0}.\nPlease verify your internet "
                                  "connection and restart the game.",
                                  server->InitializationException()),
                   .Title = "No Connection",
                   .TapToClose = true,
                   .CallsToAction = true});
}

void TitleMenu::OnStart() {
  UIView::OnStart();
  StartRoutine(LiftCurtain());
}

// The order matters: the loader must be idle before its loading scene is removed, and the picture
// fades out while that scene still exists. Without a picture the fade is skipped, but the scene is
// unloaded all the same.
Routine TitleMenu::LiftCurtain() {
  ISceneLoader& loader = Services().SceneLoader();
  co_await Until([&loader] { return !loader.IsLoading(); });
  if (auto* const picture = scenes->FindAny<SceneManagement::LoadingSceneController>()) co_await picture->FadeOut();
  co_await loader.UnloadLoadingScene();
  Hub::LandOfNextRun::PaintSky();
  for (const AssetLink<Object>& asset : LoadedAhead_) {
    // The wait stands before the load, so the frame that uncovers the title has no loading work of
    // this loop in it.
    co_await NextFrame();
    asset.LoadNow();
  }
}

void TitleMenu::HandleStartOnlineClicked() {
  if (ExpoSceneSwap::IsRunningExpoDemo()) {
    StartRoutine(StartRunner());
  } else {
    PostLogin(IsFirstRun());
  }
}

// At a fair the visitor runs at once.
Routine TitleMenu::StartRunner() {
  // The tap may come before anything has been connected to SwitchedToRunner. Waiting for that
  // keeps the tap from being lost.
  co_await Until([] { return !ExpoSceneSwap::SwitchedToRunner.Empty(); });
  ExpoSceneSwap::SwitchedToRunner();
}

// Even the first run starts through the hub, which passes the road on to the run.
void TitleMenu::PostLogin(bool goToFirstRun) {
  std::string scene = Scenes::ExplorationScoutMode;
  // The overrides are static members, so they outlast this menu and its scene. They must be set
  // before the load is requested, since the hub's controller may read them as soon as it exists.
  // Without a first run they are left untouched.
  if (goToFirstRun) {
    scene = FirstRunRunnerConfiguration_->FirstFTUEScene;
    ExplorationController::TrackSystemConfigurationOverride = FirstRunTrackSystemConfiguration_;
    ExplorationController::TrackOrchestratorConfigurationOverride = FirstRunTrackOrchestratorConfiguration_;
  }
  Services().SceneLoader().LoadAndActivateScene(scene, true);
}

void TitleMenu::ToggleButtonsInteractable(bool interactable) {
  StartButton_->SetInteractable(interactable);
  ClearSaveButton_->SetInteractable(interactable);
}

void TitleMenu::OpenDiscord() { browser->Open(DiscordURL_); }

// ---- for developers ----

void TitleMenu::GetFreeCoins() {
  Log("GET COINS");
  // The amount is added to the balance, not set: two calls give 200000 coins more.
  Services().Resolve<IWallet>().AddCurrency("coins", 100000);
}

void TitleMenu::ForceFirstRun() {
  FTUE::FTUEManager::TeachAgain("firstRunFTUE");
  // The true is passed directly and IsFirstRun is not asked, so an account with finished runs
  // takes the first run's road too.
  PostLogin(true);
}

void TitleMenu::ShowVideo() { Ads::WatchVideo(""); }

static Task<> ChoosePerks() {
  // The list of missing perks is worked out from the inventory that GrantMissing passes in. The
  // filter accepts every item, so it holds back no perk. The popup waits for the grant, otherwise
  // it could open without the new perks.
  co_await Services().Resolve<InventorySystem>().GrantMissing([](const InventorySystem& inventory) {
    return Perks::DovuPerkHelper::MissingPerks(inventory, [](const IInventoryItem&) { return true; });
  });
  co_await UI::PerkManagementPopup::ShowPerksPopup();
}

// The task is not awaited, so this returns before the popup has been dealt with. ChoosePerks uses
// no member of the menu and does not depend on it staying alive.
void TitleMenu::GetPerks() { ChoosePerks(); }

static void TakeOffAllGear() {
  using GearSystem::GearHelper;
  for (const auto& [id, runner] : Characters::CharactersSystem::Instance().OwnedRunners()) {
    // The number of slots is asked for each runner, as it may differ. Only filled slots are
    // changed: a runner with 4 slots and gear in 0 and 2 causes two calls.
    for (int slot = 0; slot < GearHelper::GetNumGearSlots(runner); ++slot)
      if (GearHelper::GetEquippedGear(runner, slot)) GearHelper::SetEquippedGear(runner, slot, nullptr);
  }
}

// Acts at once, without asking the player. Each kind of record is emptied by its own call, so a
// new kind needs a line here or it survives the clearing.
void TitleMenu::ClearSaveDataClicked() {
  GameState::Instance()->ClearGameStateData();
  VNTPlayerData& player = *VNTPlayerData::Instance();
  player.ClearData();
  player.Backpack().ClearInventory();
  TakeOffAllGear();
  player.Wallet().SetAllCurrencyToZero();
  player.ResetUserStats();
  NewAccountUtil::DeleteSettings();
}

}  // namespace Vantor::Expo
