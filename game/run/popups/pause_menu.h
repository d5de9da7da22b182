#pragma once
#include "engine/ui/label.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/run/popups/active_powers_in_run.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

class UI_Tooltip;

// The menu of a paused run. A countdown precedes the return to the run, and a question the end of the run.
class PauseMenu final : public UIView {
 public:
  static void Describe(TypeBuilder<PauseMenu>& type);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { LetPlayerAct(false); }
  void OnApplicationFocus(bool focused) override;
  void Initialize();  // fills in the run's figures, before the menu is shown
  Event<> UnpauseButtonClicked;  // called after the countdown
  Event<> OnPauseCountDownStart;
  Event<bool> OnResumingChange;  // true: the countdown begins, false: it is interrupted

 private:
  void ShowWaysOut();
  void HandleUnpauseButtonClicked();
  void StayPaused();  // interrupts the countdown
  // Enables the run's actions in the last second of the countdown, so that no press is lost.
  void LetPlayerAct(bool on);
  void HandleExitRunButtonClicked();
  void ShowConfirmExitPopup() { AskToLeave(true); }
  void HideConfirmExitPopup() { AskToLeave(false); }
  void AskToLeave(bool ask);
  void SkipLessons();
  void ShowOptionsMenu();
  void ExplainPerks();
  void ExplainTraits();
  void OnBackPressed() override {  // does what the player can choose: to leave, or to run on if he must stay
    EndRunButton_->ActiveItself() ? HandleExitRunButtonClicked() : HandleUnpauseButtonClicked();
  }

  Ref<SceneObject> PausePanel_, ComfirmExitPopup_, EndRunButton_;
  Ref<SceneObject> SkipLessonsButton_;  // in place of EndRunButton while lessons are repeated
  Ref<SceneObject> Body_;  // contains a sample body, which is replaced by that of the runner
  Ref<Label> Score_, Distance_, Coins_, Hearts_, Elevation_;  // figures of the current run
  Ref<ActivePowersInRun> ActivePerks_, ActiveTraits_;
  Ref<UI_Tooltip> Tooltip_;
  // Keys of the texts in the tooltip.
  std::string TraitExplainTitle_ = "PauseMenu_TraitDetailsPopup";
  std::string TraitExplainBody_ = "PauseMenu_TraitsDetailsPopup_Desc";
  std::string PerksExplainTitle_ = "PauseMenu_PerksDetailesPopup";
  std::string PerksExplainBody_ = "PauseMenu_PerksDetailesPopup_Desc";
  Ref<UICountdownSequence> Countdown_;
  bool isResuming_ = false, canPlayerAct_ = false;
};

}  // namespace Vantor::UI
