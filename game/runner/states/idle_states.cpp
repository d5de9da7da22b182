/*
 * Looks after the runner before and after a run: on the screen for choosing him, at the hub's
 * door, in the intro and after a death. The places come from the active run, and where one is
 * missing he keeps his position and only the animation plays. The hub states pass him on to
 * running at once if the run has already started.
 */
#include "game/runner/states/idle_states.h"

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

const Vantor::UI::MenuActorPositions* Places() {
  const auto* run = Vantor::IRunnerGameLifetime::ActiveInstance();
  return run ? run->MenuActorPositions() : nullptr;
}

}  // namespace

// The runner stays in the hole until the result is shown.
void IdleState::Update(RunnerPawn& runner, float) { DeathState::StayInHole(runner); }

void UIIdleState::Enter(RunnerPawn& runner) {
  PlayAnimation(runner);
  runner.BodyEffects().StopAll();
}

void UIIdleState::PlayAnimation(RunnerPawn& runner) {
  const auto* places = Places();
  if (places && places->CharacterScreenStandingPoint) {
    const SceneObject& point = *places->CharacterScreenStandingPoint;
    Vec3 offset{0}, angles{0};
    if (places->ActorSettings) {
      offset = places->ActorSettings->CharacterScreenRunnerPositionOffset;
      angles = places->ActorSettings->CharacterScreenRunnerAnglesOffset;
    }
    // The angles turn him relative to the point, but the offset is added unrotated: (1, 0, 0)
    // shifts x by 1 whichever way the point faces.
    runner.Transform().SetPose(point.Position() + offset, point.Rotation() * Euler(angles));
  }
  runner.Play(CHAR_RunnerPawn_Base::States().UI_Idle);
}

void HubIdleState::Enter(RunnerPawn& runner) {
  if (runner.RunStarted()) return runner.ChangeState(runner.States().Running);
  const auto* places = Places();
  if (places && places->HubVorholdDoorPoint) {
    const SceneObject& door = *places->HubVorholdDoorPoint;
    runner.Transform().SetPose(door.Position(), door.Rotation());
  }
  runner.Play(CHAR_RunnerPawn_Base::States().IdleA);
  runner.SetPaused(true);
  runner.BodyEffects().StopAll();
}

void HubIdleState::Exit(RunnerPawn& runner) { runner.SetPaused(false); }

void HubStartRunState::Enter(RunnerPawn& runner) {
  if (runner.RunStarted()) return runner.ChangeState(runner.States().Running);
  // The object is reused, so the flag from an earlier start must go before the intro plays.
  StartRunning_ = false;
  introListener_ = runner.AnimationEvents().RunStartIntro.Add(&runner, [this] { StartRunning_ = true; });
  runner.Play(CHAR_RunnerPawn_Base::States().RunStartIntro);
  // The speed stays on the animator beyond this animation, which is why Exit sets it back to 1.
  runner.AnimatorWrapper().Internal()->Speed =
      1.5f;  // faster than the authored animation, because the player wants to run
  runner.SetPaused(true);
}

void HubStartRunState::Update(RunnerPawn& runner, float deltaTime) {
  // Until the intro's event this state leaves the motor alone; after it, the state moves him
  // itself each frame, until Exit switches the motor to Move.
  if (StartRunning_) runner.Motor().Move(deltaTime);
}

void HubStartRunState::Exit(RunnerPawn& runner) {
  runner.AnimatorWrapper().Internal()->Speed = 1;
  runner.SetPaused(false);
  runner.Motor().SwitchMode(RunnerMotorMode::Move);
  runner.AnimationEvents().RunStartIntro.Remove(introListener_);
}

}  // namespace Ostrel::Nembra::RunnerMode
