#pragma once
#include "game/run/hud/health_view.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The screen over a run.
class RunnerPawnHUD final : public UIView {
 public:
  static void Describe(TypeBuilder<RunnerPawnHUD>& type);

  Routine ShowCountdownSequence();  // ends with it, after 6 seconds at the latest
  void TogglePausebuttonVisibility(bool visible) { PauseButton_->SetActive(visible); }

  void OnCreate() override;  // unseen until it is shown
  void OnUpdate() override;

 private:
  Ref<SceneObject> PauseButton_;
  Ref<HealthView> Hearts_;
  Ref<UICountdownSequence> Countdown_;
};

}  // namespace Vantor::UI
