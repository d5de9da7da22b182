#pragma once
#include "engine/ui/label.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

class UI_Tooltip;

// What the player sees while a run is paused. Going on takes a countdown; leaving the run takes a second press.
class PauseMenu final : public UIView {
 public:
  static void Describe(TypeBuilder<PauseMenu>& type);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { LetPlayerAct(false); }
  void OnApplicationFocus(bool focused) override;
  void Initialize();  // with the run as it is now, before it is seen
  Event<> UnpauseButtonClicked;  // the countdown is over

 private:
  void HandleUnpauseButtonClicked();
  void StayPaused();  // in the middle of the countdown
  void ResumeOrStay();
  void LetPlayerAct(bool on);  // already in the last second: it counts as soon as time goes on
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
  Ref<SceneObject> ActivePerks_, ActiveTraits_;  // rows, each with a sample in its Icons
  Ref<UI_Tooltip> Tooltip_;
  Ref<UICountdownSequence> Countdown_;
  bool isResuming_ = false, canPlayerAct_ = false;
};

}  // namespace Vantor::UI
