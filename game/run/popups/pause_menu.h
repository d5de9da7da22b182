#pragma once
#include "engine/ui/label.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

class UI_Tooltip;

// The menu of a paused run. A countdown comes before the run goes on, and a question before it is left.
class PauseMenu final : public UIView {
 public:
  static void Describe(TypeBuilder<PauseMenu>& type);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { LetPlayerAct(false); }
  void OnApplicationFocus(bool focused) override;
  void Initialize();  // with the figures of the run, before the menu is shown
  Event<> UnpauseButtonClicked;  // the countdown is over

 private:
  void HandleUnpauseButtonClicked();
  void StayPaused();  // in the middle of the countdown
  void ResumeOrStay();
  void LetPlayerAct(bool on);  // in the last second of the countdown, so that no press is lost
  void HandleExitRunButtonClicked();
  void ShowConfirmExitPopup() { AskToLeave(true); }
  void HideConfirmExitPopup() { AskToLeave(false); }
  void AskToLeave(bool ask);
  void ShowOptionsMenu();
  void ExplainPerks();
  void ExplainTraits();
  void OnBackPressed() override;

  Ref<SceneObject> PausePanel_, ComfirmExitPopup_, EndRunButton_;
  Ref<Label> Score_, Distance_, Coins_, Hearts_, Elevation_;  // of the run so far
  Ref<SceneObject> ElevationTile_;  // hidden on the level of the start
  Ref<SceneObject> ActivePerks_, ActiveTraits_;  // rows, each with a sample in its Icons
  Ref<UI_Tooltip> Tooltip_;
  Ref<UICountdownSequence> Countdown_;
  bool isResuming_ = false, canPlayerAct_ = false;
};

}  // namespace Vantor::UI
