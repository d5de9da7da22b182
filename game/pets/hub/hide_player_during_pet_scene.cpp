/*
 * Slides the runner to MoveTarget_ and later back to where he stood. Both directions share one
 * tween, so a new move takes over from one under way, starting where the runner is at that moment.
 * If the hub is left during a move, the move is completed at once.
 */
#include "game/pets/hub/hide_player_during_pet_scene.h"

#include <utility>

#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

void HidePlayerDuringPetScene::Describe(TypeBuilder<HidePlayerDuringPetScene>& type) {
  type.Field("MoveTarget", &HidePlayerDuringPetScene::MoveTarget_)
      .Field("MoveDuration", &HidePlayerDuringPetScene::MoveDuration_)
      .Field("MoveBackDuration", &HidePlayerDuringPetScene::MoveBackDuration_)
      .Field("ExitEasing", &HidePlayerDuringPetScene::ExitEasing_)
      .Operation("MovePlayerAway", &HidePlayerDuringPetScene::MovePlayerAway)
      .Operation("MovePlayerBack", &HidePlayerDuringPetScene::MovePlayerBack);
}

void HidePlayerDuringPetScene::OnEnable() {
  GameEventSystem::ListenFor(GameEvents::HubLeaveStart, this, &HidePlayerDuringPetScene::HandleHubLeaveStart);
}

static SceneObject& Runner() { return IRunnerGameLifetime::ActiveInstancePawn()->Owner(); }

void HidePlayerDuringPetScene::MovePlayerAway() {
  // Returns before RunnerHidden_ is set, so a later MovePlayerBack does nothing either.
  if (!IRunnerGameLifetime::ActiveInstancePawn()) return;
  // Halfway back the runner is not on his place.
  if (!std::exchange(RunnerHidden_, true) && !move_.Playing()) RunnerOrigin_ = Runner().Position();
  // A second call while he is hidden starts the move again but keeps the origin of the first call.
  Move(MoveTarget_->Position(), MoveDuration_);
}

void HidePlayerDuringPetScene::MovePlayerBack() {
  if (std::exchange(RunnerHidden_, false)) Move(RunnerOrigin_, MoveBackDuration_);
}

void HidePlayerDuringPetScene::Move(Vec3 target, float seconds) {
  // The old tween has to go first, or two tweens would set the runner's position at the same time.
  move_.Kill();
  move_ = MoveTo(Runner(), target, seconds).SetEase(ExitEasing_).SetUnscaled();
}

}  // namespace Vantor::UI
