#pragma once
#include "game/run/hud/health_view.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The screen over a run.
class RunnerPawnHUD final : public UIView {
 public:
  static void Describe(TypeBuilder<RunnerPawnHUD>& type);

  void GamePaused();  // by the player, or because the window is lost
  Routine ShowCountdownSequence();  // ends with it, after 6 seconds at the latest
  void TogglePausebuttonVisibility(bool visible) { PauseButton_->SetActive(visible); }
  void HideMeters(bool instant);  // those of coins and of the pet, until something happens to them
  void ShowScoreMultiplier();  // the score swells: something has made it worth more
  void ShowNotificationBanner(const std::string& text);
  void ShowGoalProgress(const std::string& goalName, float goalProgress);  // 0 to 1

  Event<> OnPauseStartChange, OnPauseEndChange;

  void OnCreate() override;  // unseen until it is shown
  void OnUpdate() override;
  void OnDisable() override { ReleasePause(); }

 private:
  void GameResumed();
  Routine ShowPauseMenu();
  void ReleasePause();
  void OnBackPressed() override { GamePaused(); }

  Ref<SceneObject> PauseButton_;
  Ref<HealthView> Hearts_;
  Ref<UICountdownSequence> Countdown_;
  Ref<SceneObject> IceNote_;  // tells how to get out, as long as the runner is wrapped in ice
  bool isPaused_ = false;
};

}  // namespace Vantor::UI
