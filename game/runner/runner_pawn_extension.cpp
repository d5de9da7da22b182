// Stand-in: no land hurts all the way yet.
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void RunnerPawnExtension::StartContinuousUnavoidablePoisonDamage() {}
void RunnerPawnExtension::StartContinuousUnavoidableIceDamage() {}
void RunnerPawnExtension::StartContinuousUnavoidableFireDamage() {}
void RunnerPawnExtension::StopContinuousUnavoidableDamage() {}

}  // namespace Vantor
