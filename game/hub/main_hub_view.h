#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Hub {

// The screen over the runner who waits on the road.
class MainHubUIView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<MainHubUIView>& type);

  static void Reset() { showAppLaunchAd_ = true; }  // at each start of the game

  Event<> ExploreButtonClicked;  // the player wants to run
  void ToggleExploreButton(bool isOn) { RunButton_->SetInteractable(isOn); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void OnExploreButtonClicked();
  void OpenOptions();
  void ShowLevelUp();
  Task<> CheckForLevelUp();
  bool ReturnsToMap() const;
  Tween PlayShowTween() override;
  void TellWhatMidnightPaid();
  Routine ShowAppLaunchAd();
  void HandleShowStarted() override;
  void HandleShowCompleted() override;
  void HandleHideStarted() override;

  Ref<Button> RunButton_;
  bool returnsToMap_ = false;
  bool wasOnMap_ = false;  // or would not come there

  inline static constinit bool showAppLaunchAd_ = true;  // once in a start of the game, if the player stays that long
};

}  // namespace Vantor::Hub
