#pragma once
#include "engine/data/asset_link.h"
#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackOrchestratorConfiguration;
class TrackSystemConfiguration;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::FTUE {
class FTUERunnerConfiguration;
}

namespace Vantor::Expo {

// The first screen after the start. Part of the title scene, since a change of scenes removes all other views.
class TitleMenu final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<TitleMenu>& type);
  void OnCreate() override;
  void OnStart() override;

  void ToggleButtonsInteractable(bool interactable);  // those that start the game or empty the account
  void ResetNeededNotifications() {}

 private:
  // Buttons for developers.
  void GetFreeCoins();
  void ForceFirstRun();
  void ShowVideo();
  void GetPerks();  // grants all perks; a tap on one then removes it from the runs' decks
  void ClearSaveDataClicked();  // empties the account; the game goes on with it

  void CheckConnection();  // without the backend the start button cannot be pressed
  void OpenDiscord();
  Routine LiftCurtain();
  void HandleStartOnlineClicked();
  Routine StartRunner();
  void PostLogin(bool goToFirstRun);

  std::vector<AssetLink<Object>> LoadedAhead_;  // assets of the hub, loaded one per frame while the title waits
  Ref<Button> StartButton_, ClearSaveButton_, BtnDiscord_;
  std::string DiscordURL_;  // address of the players' community, https; empty: no button
  Ref<SceneObject> DeveloperButtons_;
  Ref<TrackSystemConfiguration> FirstRunTrackSystemConfiguration_;  // road for players without a finished run
  Ref<TrackOrchestratorConfiguration> FirstRunTrackOrchestratorConfiguration_;
  Ref<FTUE::FTUERunnerConfiguration> FirstRunRunnerConfiguration_;
};

}  // namespace Vantor::Expo
