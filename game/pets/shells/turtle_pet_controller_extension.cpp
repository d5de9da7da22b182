/*
 * Moves an activated pet down below the road beside the runner and then hides it.
 * OverrideToggleActiveVisibility starts the routine that plays the animation and hides the pet at
 * its end, while OverrideMovement sets the position from the time since activation. Both use the
 * same duration.
 */
#include "game/pets/shells/turtle_pet_controller_extension.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Pets {

void TurtlePetControllerExtension::Describe(TypeBuilder<TurtlePetControllerExtension>& type) {
  type.Field("SpecialActivateAnimationDuration", &TurtlePetControllerExtension::SpecialActivateAnimationDuration_);
}

bool TurtlePetControllerExtension::OverrideMovement(PetController& controller) {
  if (!controller.IsActivated()) return false;
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  constexpr float Depth = 2, Aside = 0.5f;  // metres below the runner, and to his left
  // The start is worked out anew in each call, so the pet keeps up with the runner while it sinks.
  const Vec3 start = controller.PlaceBeside(runner), right = runner.Owner().Right();
  const Vec3 end = Vec3(start.x, runner.Position().y - Depth, start.z) - right * Aside;
  const float elapsed = static_cast<float>(Time::Now() - controller.ActivatedTime());
  // The lower limit avoids a division by zero. Halfway through the time, the cube puts the pet at
  // 0.125 of the way.
  const float part = std::min(elapsed / std::max(SpecialActivateAnimationDuration_, 0.01f), 1.f);
  controller.Owner().SetPose(Lerp(start, end, part * part * part), runner.Rotation());  // slowly at first
  return true;
}

bool TurtlePetControllerExtension::OverrideToggleActiveVisibility(bool on) {
  // Stopping the routine also cancels a hide that is still waiting.
  on ? StartRoutine(sinking_, Sink()) : sinking_.Stop();
  return on;
}

Routine TurtlePetControllerExtension::Sink() {
  Owner().FindInChildren<Animator>()->CrossFade(Animator::StringToHash("TurtleActivate"), 0.04f);
  co_await Seconds(SpecialActivateAnimationDuration_);
  PetController_->ToggleVisiblePet(false, true);
}

}  // namespace Vantor::Pets
