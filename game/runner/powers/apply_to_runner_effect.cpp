#include "game/runner/powers/apply_to_runner_effect.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Powers {

std::shared_ptr<IGameEffectInstanceData> IApplyToRunnerEffect::Activate(Power& power,
                                                                        const KeywordResolver& parameters) const {
  if (RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn()) {
    return ActivateOn(*runner, power, parameters);
  }
  LogError(
      Format("[PowerEffect] Tried to activate a Power Effect ({0}) that requires a Runner Pawn, but the Runner "
             "Pawn is not available yet.",
             NameOf(*this)));
  return nullptr;
}

}  // namespace Vantor::Powers
