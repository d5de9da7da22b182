#include "game/run/hud/runner_pawn_hud.h"

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/pets/meter/active_pet_meter.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/run/hud/runner_pawn_meters_hud.h"
#include "game/run/popups/pause_menu.h"
#include "game/runner/coin_meter/ui_coin_meter.h"
#include "game/runner/hearts/runner_health_display.h"
#include "game/runner/input/input_actions_instance.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/runner/find_runner.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void RunnerPawnHUD::Describe(TypeBuilder<RunnerPawnHUD>& type) {
  type.Base<UIView>()
      .Field("PauseButton", &RunnerPawnHUD::PauseButton_)
      .Field("Hearts", &RunnerPawnHUD::Hearts_)
      .Field("RunnerMetersHUD", &RunnerPawnHUD::RunnerMetersHUD_)
      .Field("CoinMeter", &RunnerPawnHUD::CoinMeter_)
      .Field("PetMeter", &RunnerPawnHUD::PetMeter_)
      .Field("NotificationsQueue", &RunnerPawnHUD::NotificationsQueue_)
      .Field("Countdown", &RunnerPawnHUD::Countdown_)
      .Field("IceNote", &RunnerPawnHUD::IceNote_)
      .Field("OnPauseStartChange", &RunnerPawnHUD::OnPauseStartChange)
      .Field("OnPauseEndChange", &RunnerPawnHUD::OnPauseEndChange)
      .Operation("Pause", &RunnerPawnHUD::GamePaused);
}

void RunnerPawnHUD::OnCreate() {
  UIView::OnCreate();
  PartOf<CanvasGroup>(Owner()).SetAlpha(0);
}

void RunnerPawnHUD::OnUpdate() {
  UIView::OnUpdate();
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;
  Hearts_->SetHealth(runner->Health());
  IceNote_->SetActive(runner->IsIced());
}

void RunnerPawnHUD::HideMeters(bool instant) {
  CoinMeter_->Hider.HideMeter(instant);
  PetMeter_->Hider.HideMeter(instant);
}
void RunnerPawnHUD::ShowPetMeter() { PetMeter_->Hider.ShowMeter(); }
void RunnerPawnHUD::ShowScoreMultiplier() { RunnerMetersHUD_->ShowScoreBonus(); }

void RunnerPawnHUD::ShowGoalProgress(const std::string& goalName, float goalProgress) {
  NotificationsQueue_->ShowGoalProgress(goalName, goalProgress);
}
void RunnerPawnHUD::ShowNotificationBanner(const std::string& text) {
  NotificationsQueue_->ShowNotificationBanner(text);
}
void RunnerPawnHUD::ShowWarning(const std::string& text, bool& isTold) {
  NotificationsQueue_->ShowWarning(text, isTold);
}

// ---- pause ----

void RunnerPawnHUD::GamePaused() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const bool plays = run && run->IsRunning() && Shown();  // the screen hides when the runner dies
  ITimeScaleManager& time = Services().TimeScaleManager();
  const bool countsDown = Countdown_->Owner().ActiveItself();
  if (!plays || (time.IsPaused() && !countsDown)) return;  // also paused while a video is running
  isPaused_ = true;
  time.RequestPause();
  Countdown_->Stop();  // the menu has its own
  ActiveInputActionsInstances::RequestDisableActions();
  PauseButton_->SetActive(false);
  OnPauseStartChange();
  StartRoutine(pauseMenu_, ShowPauseMenu());
}

// The menu also disappears when an offer below it closes, for example after its video. It is then shown again, because
// only the menu resumes the run.
Routine RunnerPawnHUD::ShowPauseMenu() {
  co_await NextFrame();  // the score of the current frame is still counted
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (runner && runner->Health().IsDead()) co_return GameResumed();  // he died in that frame, too
  const auto isNeeded = [this] {
    const auto* const run = IRunnerGameLifetime::ActiveInstance();
    return isPaused_ && run && run->IsRunning();
  };
  do {
    const Ref<PauseMenu> shown =
        co_await Manager().Load<PauseMenu>(ViewId::PauseMenu, [self = Ref(this)](PauseMenu& menu) {
          menu.Initialize();
          if (!self) return;
          menu.UnpauseButtonClicked.Add(self.Get(), &RunnerPawnHUD::GameResumed);
          menu.OnResumingChange.Add(self.Get(), &RunnerPawnHUD::ToggleDisplay);
          if (self->isPaused_) self->ToggleDisplay(false);
        });
    if (!shown && isPaused_) GameResumed();  // the menu was not loaded, so the player could not resume the run
    co_await Until([&] { return !shown || !isPaused_; });
  } while (isNeeded());
}

void RunnerPawnHUD::ToggleDisplay(bool on) {
  if (std::exchange(isDisplayed_, on) == on || !Shown()) return;
  // At the first step of a run the display still fades in. Show ends that fade and plays PlayShowTween in its place.
  if (IsShowing()) return Show();
  FadeTo(PartOf<CanvasGroup>(Owner()), on ? 1.f : 0.f, 0.15f).SetUnscaled();
}

// Also called when a page over the pause menu closes.
Tween RunnerPawnHUD::PlayShowTween() {
  return isDisplayed_ ? UIView::PlayShowTween() : FadeTo(PartOf<CanvasGroup>(Owner()), 0, 0);
}

// At a death the picture's red edge, and the hazard that has killed the runner, stay to be seen.
Tween RunnerPawnHUD::PlayHideTween() {
  const IRunnerPawn* const runner = FindRunner();
  if (!runner || !runner->Health().IsDead()) return UIView::PlayHideTween();
  return FadeTo(PartOf<CanvasGroup>(Owner()), 0, 0.6f).SetDelay(0.6f);
}

void RunnerPawnHUD::GameResumed() {
  ToggleDisplay(true);
  ReleasePause();
  OnPauseEndChange();
  PauseButton_->SetActive(true);
  if (const UIView* const menu = Manager().GetView(ViewId::PauseMenu)) Manager().Close(*menu);
  RunnerHealthDisplay::Instance()->QueueShowHearts();
}

void RunnerPawnHUD::ReleasePause() {
  if (!std::exchange(isPaused_, false)) return;
  ActiveInputActionsInstances::RequestEnableActions();
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->RequestUnpause();
}

Routine RunnerPawnHUD::ShowCountdownSequence() {
  constexpr double Longest = 6;  // seconds
  Countdown_->Play();
  const double end = Time::UnscaledNow() + Longest;
  while (Countdown_->Owner().ActiveItself() && Time::UnscaledNow() < end) co_await NextFrame();
}

}  // namespace Vantor::UI
