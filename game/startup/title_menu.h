#pragma once
#include "engine/data/asset_link.h"
#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackOrchestratorConfiguration;
class TrackSystemConfiguration;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Expo {

// The first screen after the start. Stands in the title's scene, since a change of scenes removes all other views.
class TitleMenu final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<TitleMenu>& type);
  void OnCreate() override;
  void OnStart() override;

  Event<> Leaving;  // the player has pressed Start

 private:
  // For developers.
  void GetFreeCoins();
  void ForceFirstRun();
  void ShowVideo();
  void GetPerks();  // one of each; then a touch keeps one out of the decks of runs
  void ClearSaveDataClicked();  // the account too; ends the game

  void OpenDiscord();
  Routine LiftCurtain();
  void HandleStartOnlineClicked();
  void PostLogin(bool goToFirstRun);

  std::vector<AssetLink<Object>> LoadedAhead_;  // for the hub, one a frame while nobody waits
  Ref<Button> StartButton_, BtnDiscord_;
  std::string DiscordURL_;  // where players meet, https; without it there is no button
  Ref<SceneObject> DeveloperButtons_;
  Ref<TrackSystemConfiguration> FirstRunTrackSystemConfiguration_;  // of who has never run
  Ref<TrackOrchestratorConfiguration> FirstRunTrackOrchestratorConfiguration_;
  float TimeToLeave_ = 0.2f;  // seconds until the hub is loaded: by then the buttons are gone
};

}  // namespace Vantor::Expo
