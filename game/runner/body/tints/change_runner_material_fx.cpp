/*
 * Lets an effect change the look of the active runner, by a named colour transition or by a whole
 * material. Both classes ask for the runner at each Play and Stop and keep no reference, so
 * without a runner the calls do nothing.
 */
#include "game/runner/body/tints/change_runner_material_fx.h"

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void ChangeRunnerMaterialFX::Describe(TypeBuilder<ChangeRunnerMaterialFX>& type) {
  using T = ChangeRunnerMaterialFX;
  type.Field("MaterialTransitionName", &T::MaterialTransitionName_)
      .Field("ExitTransitionName", &T::ExitTransitionName_)
      .Field("UseDefaultActivateDuration", &T::UseDefaultActivateDuration_)
      .Field("UseDefaultStopDuration", &T::UseDefaultStopDuration_)
      .Field("ActivateDurationOverride", &T::ActivateDurationOverride_)
      .Field("StopDurationOverride", &T::StopDurationOverride_);
}

static void Transition(const std::string& name, std::optional<float> duration) {
  const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // The controller looks the name up in the body's own collection and ignores one that it doesn't
  // find.
  if (runner) runner->BodyEffects().Controller()->TransitionVFX(name, duration);
}

void ChangeRunnerMaterialFX::Play() {
  // An empty duration leaves the choice to the transition. An override of 0 is still a duration
  // and makes the change at once.
  Transition(MaterialTransitionName_,
             UseDefaultActivateDuration_ ? std::nullopt : std::optional(ActivateDurationOverride_));
}
void ChangeRunnerMaterialFX::Stop() {
  Transition(ExitTransitionName_, UseDefaultStopDuration_ ? std::nullopt : std::optional(StopDurationOverride_));
}

void LegacySwapRunnerPawnMaterial::Describe(TypeBuilder<LegacySwapRunnerPawnMaterial>& type) {
  type.Field("Material", &LegacySwapRunnerPawnMaterial::Material_);
}

static Ostrel::Nembra::GameCore::Body* RunnersBody() {
  const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Null without a runner, or when the wrapper has no Body. Both callers check for it.
  return runner ? runner->BodyWrapper()->Body.Get() : nullptr;
}

void LegacySwapRunnerPawnMaterial::Play() {
  if (auto* const body = RunnersBody()) body->OverrideBaseMaterials(Material_);
}
void LegacySwapRunnerPawnMaterial::Stop() {
  // Hands over the same material as Play did, so Material_ must not change in between.
  if (auto* const body = RunnersBody()) body->RestoreBaseMaterials(Material_);
}

}  // namespace Vantor
