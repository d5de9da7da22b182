/*
 * Shows the figures of a paused run and leads back to it through a countdown. Resuming hides the
 * panel and starts the countdown; its last number enables the run's actions, and its end withdraws
 * them and raises UnpauseButtonClicked. A second press of the pause key, or the loss of focus,
 * interrupts this and brings the panel back. The flags isResuming_ and canPlayerAct_ keep a step
 * from being taken twice, so change them only through the methods that test them.
 */
#include "game/run/popups/pause_menu.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/interface.h"
#include "engine/ui/text/texts.h"
#include "game/account/records/past_runs.h"
#include "game/powers/active_powers.h"
#include "game/powers/power.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/run/popups/runner_on_page.h"
#include "game/runner/input/input_actions_instance.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

void PauseMenu::Describe(TypeBuilder<PauseMenu>& type) {
  type.Base<UIView>()
      .Field("PausePanel", &PauseMenu::PausePanel_)
      .Field("ComfirmExitPopup", &PauseMenu::ComfirmExitPopup_)
      .Field("EndRunButton", &PauseMenu::EndRunButton_)
      .Field("SkipLessonsButton", &PauseMenu::SkipLessonsButton_)
      .Field("Body", &PauseMenu::Body_)
      .Field("Score", &PauseMenu::Score_)
      .Field("Distance", &PauseMenu::Distance_)
      .Field("Coins", &PauseMenu::Coins_)
      .Field("Hearts", &PauseMenu::Hearts_)
      .Field("Elevation", &PauseMenu::Elevation_)
      .Field("ActivePerks", &PauseMenu::ActivePerks_)
      .Field("ActiveTraits", &PauseMenu::ActiveTraits_, "ActivePerks")
      .Field("Tooltip", &PauseMenu::Tooltip_)
      .Field("TraitExplainTitle", &PauseMenu::TraitExplainTitle_)
      .Field("TraitExplainBody", &PauseMenu::TraitExplainBody_)
      .Field("PerksExplainTitle", &PauseMenu::PerksExplainTitle_)
      .Field("PerksExplainBody", &PauseMenu::PerksExplainBody_)
      .Field("Countdown", &PauseMenu::Countdown_)
      .Field("OnPauseCountDownStart", &PauseMenu::OnPauseCountDownStart)
      .Operation("Resume", &PauseMenu::HandleUnpauseButtonClicked)
      .Operation("AskToLeave", &PauseMenu::ShowConfirmExitPopup)
      .Operation("Stay", &PauseMenu::HideConfirmExitPopup)
      .Operation("Leave", &PauseMenu::HandleExitRunButtonClicked)
      .Operation("SkipLessons", &PauseMenu::SkipLessons)
      .Operation("ShowOptions", &PauseMenu::ShowOptionsMenu)
      .Operation("ExplainPerks", &PauseMenu::ExplainPerks)
      .Operation("ExplainTraits", &PauseMenu::ExplainTraits);
}

void PauseMenu::OnCreate() {
  UIView::OnCreate();
  // The last number comes before the countdown is complete, so the actions are already enabled
  // while the run still stands.
  Countdown_->OnLastNumber.Add(this, [this] { LetPlayerAct(true); });
  Countdown_->OnCountdownComplete.Add(this, [this] {
    LetPlayerAct(false);  // the run enables its own actions from now on
    UnpauseButtonClicked();
  });
}

// Lessons may keep the player in his first run. If he has left it before by closing the game, he can skip them.
void PauseMenu::ShowWaysOut() {
  const bool mustStay = FTUE::FTUEManager::Find()->HideEndRun;
  Log(Format("[PauseMenu] ftueManager.HideEndRun {0}", mustStay));
  // At most one of the two buttons is shown. A player who must stay and has begun 1 run sees
  // neither and can only resume; with 2 runs begun he sees the one that skips the lessons.
  EndRunButton_->SetActive(!mustStay);
  SkipLessonsButton_->SetActive(mustStay && FirstRunsBegun.Get() > 1);
}

void PauseMenu::Initialize() {
  ShowWaysOut();
  // The ways out and the body come before the check for a runner. If there is none, only the
  // figures and powers are missing, and the menu can still be used.
  ShowChosenRunner(*Body_);
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const auto* const runner = run ? run->ActivePawn() : nullptr;
  if (!runner) return LogError("[Game Pause] RunnerPawnExtension is Null", this);
  Score_->SetText(Format("{0}", runner->GetScore()));
  Distance_->SetText(Format("{0}m", run->GetCurrentRunMeters()));
  Coins_->SetText(Format("{0}", run->CoinsCollectedThisRun()));
  Hearts_->SetText(Format("{0}", runner->Health().HitPointsRemaining()));
  // Rounded to the nearest whole number: 12.6 is shown as 13.
  Elevation_->SetText(Format("{0}", RoundToInt(runner->CurrentElevation)));
  std::vector<std::shared_ptr<Power>> powers;
  // Both rows get the same full list, so it is up to them which of the powers they show.
  IRunnerGameLifetime::ActivePowers()->GetAllActivePowers(powers);
  ActivePerks_->Initialize(powers, Tooltip_.Get());
  ActiveTraits_->Initialize(powers, Tooltip_.Get());
}

void PauseMenu::ExplainPerks() {
  // The fields hold keys, which are looked up at each opening; a plain sentence set there would be
  // taken for a key.
  Tooltip_->Show(Vec2(ActivePerks_->Owner().Position()), texts->Find(PerksExplainTitle_),
                 texts->Find(PerksExplainBody_));
}
void PauseMenu::ExplainTraits() {
  Tooltip_->Show(Vec2(ActiveTraits_->Owner().Position()), texts->Find(TraitExplainTitle_),
                 texts->Find(TraitExplainBody_));
}

void PauseMenu::HandleUnpauseButtonClicked() {
  // Sets the flag and tests its former value in one step, so a second press does not start the
  // countdown anew. Only StayPaused clears the flag.
  if (std::exchange(isResuming_, true)) return;
  PausePanel_->SetActive(false);
  Tooltip_->Hide();
  Countdown_->Play();
  OnPauseCountDownStart();
  OnResumingChange(true);
}

void PauseMenu::LetPlayerAct(bool on) {
  // Passes on changes only. Each request to disable thus answers one earlier request to enable,
  // even though OnDisable, StayPaused and the end of the countdown all ask for false without
  // knowing the present state.
  if (std::exchange(canPlayerAct_, on) == on) return;
  on ? ActiveInputActionsInstances::RequestEnableActions() : ActiveInputActionsInstances::RequestDisableActions();
}

void PauseMenu::StayPaused() {
  // Does nothing unless the menu is resuming, so a loss of focus while the panel is open raises no
  // OnResumingChange.
  if (!std::exchange(isResuming_, false)) return;
  Countdown_->Stop();
  // The last number may already have enabled the actions, and they must not stay enabled behind
  // the panel.
  LetPlayerAct(false);
  PausePanel_->SetActive(true);
  OnResumingChange(false);
}

void PauseMenu::OnApplicationFocus(bool focused) {
  if (!focused) StayPaused();
}

// The key that pauses a run also resumes it. The run's own actions are switched off during the pause.
void PauseMenu::OnUpdate() {
  UIView::OnUpdate();
  // Ignores keys typed into a text field.
  const bool isPressed = ChoosingInput::Instance().ResumeTriggered() && !ui->Selection();
  // While the question about leaving is open, the key is ignored; otherwise the countdown would
  // start behind the question.
  if (HasFocus() && isPressed && !ComfirmExitPopup_->ActiveItself()) {
    // During the countdown the same key means the opposite: the first press starts it, and the
    // next one stops it.
    isResuming_ ? StayPaused() : HandleUnpauseButtonClicked();
  }
}

void PauseMenu::AskToLeave(bool ask) {
  // Panel and question take turns. The tooltip belongs to the rows of the panel and would be left
  // hanging over the question.
  PausePanel_->SetActive(!ask);
  ComfirmExitPopup_->SetActive(ask);
  Tooltip_->Hide();
}

void PauseMenu::HandleExitRunButtonClicked() {
  auto* const run = IRunnerGameLifetime::ActiveInstance();
  // Without a run there is nothing to end, and closing the menu is all that is left to do.
  if (!run) return Close();
  RunnerGameLifetime::PrevRun.IsForcingEndRun = true;  // set first, because the next call already ends the run
  run->HandlePauseMenuExitButtonClicked();
}

// The run goes on as if its lessons were learnt. The runner needs a new run-up, because a lesson may have stopped him
// right before an obstacle.
void PauseMenu::SkipLessons() {
  FTUE::FTUEManager::Find()->LeaveLesson();
  IRunnerGameLifetime::ActiveInstancePawn()->ReturnToStartOfStretch();
  // Follows LeaveLesson, because it reads HideEndRun again and has to see the state after the
  // lesson.
  ShowWaysOut();
  HandleUnpauseButtonClicked();
}

void PauseMenu::ShowOptionsMenu() { Manager().LoadView(ViewId::Options); }

}  // namespace Vantor::UI
