#pragma once
#include "game/run/hud/health_view.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor {
class UICoinMeter;
}

namespace Vantor::UI {

class ActivePetMeter;
class RunnerHUDNotificationsQueue;
class RunnerPawnMetersHUD;

// The screen during a run.
class RunnerPawnHUD final : public UIView {
 public:
  static void Describe(TypeBuilder<RunnerPawnHUD>& type);

  void GamePaused();  // called when the player pauses or the window loses the focus
  Routine ShowCountdownSequence();  // ends with the countdown or with a pause, after 6 seconds at the latest
  void TogglePausebuttonVisibility(bool visible) { PauseButton_->SetActive(visible); }
  void HideMeters(bool instant);  // hides the meters of coins and pet until their values change
  void ShowPetMeter();
  void ShowScoreMultiplier();  // enlarges the score for a moment, after it has become worth more
  void ShowNotificationBanner(const std::string& text);
  void ShowWarning(const std::string& text, bool& isTold);
  void ShowGoalProgress(const std::string& goalName, float goalProgress);  // 0 to 1

  Event<> OnPauseStartChange, OnPauseEndChange;

  void OnCreate() override;  // keeps the screen invisible until it is shown
  void OnUpdate() override;
  void OnDisable() override { ReleasePause(); }

 protected:
  Tween PlayShowTween() override;
  Tween PlayHideTween() override;

 private:
  void GameResumed();
  Routine ShowPauseMenu();
  void ReleasePause();
  void ToggleDisplay(bool on);
  void OnBackPressed() override { GamePaused(); }

  Ref<SceneObject> PauseButton_;
  Ref<HealthView> Hearts_;
  Ref<RunnerPawnMetersHUD> RunnerMetersHUD_;
  Ref<UICoinMeter> CoinMeter_;
  Ref<ActivePetMeter> PetMeter_;
  Ref<RunnerHUDNotificationsQueue> NotificationsQueue_;
  Ref<UICountdownSequence> Countdown_;
  Ref<SceneObject> IceNote_;  // explains how to break the ice; visible while the runner is frozen
  RoutineHandle pauseMenu_;
  bool isPaused_ = false;
  bool isDisplayed_ = true;  // false while the pause menu shows the same figures
};

}  // namespace Vantor::UI
