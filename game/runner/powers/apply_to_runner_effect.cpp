/*
 * Gives effects on the runner a common start and end. Activate looks up the current runner and
 * hands him to ActivateOn; Deactivate passes the remembered runner to DeactivateOn. Subclasses
 * fill in just these two hooks and can rely on getting a runner.
 */
#include "game/runner/powers/apply_to_runner_effect.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {

static void LogMissingRunner(std::string_view verb, const IApplyToRunnerEffect& effect) {
  LogError(
      Format("[PowerEffect] Tried to {0} a Power Effect ({1}) that requires a Runner Pawn, but the Runner "
             "Pawn is not available yet.",
             verb, NameOf(effect)));
}

std::shared_ptr<IGameEffectInstanceData> IApplyToRunnerEffect::Activate(Power& power,
                                                                        const KeywordResolver& parameters) const {
  if (RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn()) {
    return ActivateOn(*runner, power, parameters);
  }
  LogMissingRunner("activate", *this);
  return nullptr;
}

// The effect is held by reference for the log message, so it must outlive this state.
AppliedToRunner::AppliedToRunner(RunnerPawnExtension& runner, const IApplyToRunnerEffect& effect)
    : runner_(&runner), effect_(effect) {}

void AppliedToRunner::Deactivate() { runner_ ? DeactivateOn(*runner_) : LogMissingRunner("deactivate", effect_); }

}  // namespace Vantor::Powers
