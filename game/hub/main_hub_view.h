#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackSystemConfiguration;
}

namespace Vantor::Hub {

// The hub's screen, in front of the runner who waits on the road.
class MainHubUIView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<MainHubUIView>& type);

  static void Reset() { showAppLaunchAd_ = true; }  // called at each start of the game

  Event<> ExploreButtonClicked;  // called when the player wants to run
  // For buttons that start a run on the map's cell. The configuration replaces the cell's own; null: the cell's.
  Event<const Ref<TrackSystemConfiguration>&> PlayButtonSelected, PlayExperimentalButtonSelected;
  void ToggleExploreButton(bool isOn);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void OnExploreButtonClicked();
  void ShowLevelUp();
  Task<> CheckForLevelUp();
  bool ReturnsToMap() const;
  Tween PlayShowTween() override;
  void ShowRewardsPaidAtMidnight();
  Routine TellOfRunThatWasCutOff();
  void ShowHowDailyQuestsOpen();
  Routine ShowAppLaunchAd();
  void HandleShowStarted() override;
  void HandleShowCompleted() override;
  void HandleHideStarted() override;

  Ref<Button> RunButton_, SecondaryRunButton_;  // the second one presses the first; it may be null
  bool returnsToMap_ = false;
  bool hasShownHowQuestsOpen_ = false;
  bool wasOnMap_ = false;  // true once the map was opened after a run, so that it opens only once

  // Shown once per start of the game, if the player stays in the hub long enough.
  inline static constinit bool showAppLaunchAd_ = true;
};

}  // namespace Vantor::Hub
