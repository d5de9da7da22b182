// Stand-in for the run that shows its runner in the hub.
#include "game/hub/hub_stage.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/intro_camera_controller.h"

namespace Vantor::Hub {

void HubStage::Describe(TypeBuilder<HubStage>& type) {
  type.Field("Theme", &HubStage::Theme_).Field("Runner", &HubStage::Runner_).Field("Pause", &HubStage::Pause_);
}

void HubStage::OnCreate() { renderer->SetTheme(Theme_); }
void HubStage::OnStart() {
  // Without a controller the cameras are left alone and the runner just idles.
  if (ExplorationController::Instance()) StartRoutine(ShowHub());
}

Routine HubStage::ShowHub() {
  auto& cameras = *scenes->FindAny<IntroCameraController>();
  co_await NextFrame();
  if (!ExplorationController::SkipFirstBootIntro) cameras.SwitchToFlyInCamera();
  // The hub's screen loads in its own time, and OnRunnerSceneReady below is held back until the
  // controller has it.
  co_await Until([] { return ExplorationController::Instance()->HUD() != nullptr; });
  // Set before the camera flight, while OnRunnerSceneReady follows after it.
  ExplorationController::RunnerSceneReady = true;
  if (!ExplorationController::SkipFirstBootIntro) co_await cameras.MoveFlyInCameraDolly();
  ExplorationController::Instance()->OnRunnerSceneReady();
  cameras.SwitchToIdleCamera();
}

Routine HubStage::PassTheTime() {
  static constexpr const char* moves[] = {"IdleA", "IdleB", "IdleD"};  // each goes back to standing by itself
  Runner_->Play("IdleBase");
  for (int i = 0;; ++i) {
    // Pause_ counts from the start of the last move, not its end. With the default of 5, IdleA
    // plays at 1 s, IdleB at 6, IdleD at 11 and IdleA again at 16.
    co_await Seconds(i == 0 ? 1 : Pause_);
    Runner_->Play(moves[i % std::size(moves)]);
  }
}

void HubStage::OnLateUpdate() { renderer->DrawBlob({.Ground = Runner_->Owner().Position()}); }

}  // namespace Vantor::Hub
