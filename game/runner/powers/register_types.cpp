#include "game/powers/rows/power_effect_parsing.h"
#include "game/runner/powers/listen_for_gesture_effect.h"
#include "game/runner/powers/make_runner_invincible_effect.h"
#include "game/runner/powers/sub_power_effects.h"

template <>
void engine::RegisterFolder<"game/runner/powers">() {
  using namespace Vantor::Powers;
  RegisterEffect<ActivateSubPowerEffect>("ActivateSubPowerEffect");
  RegisterEffect<ListenForGestureEffect>("ListenForGestureEffect");
  RegisterEffect<DecreaseChargesOnTriggerEffect>("DecreaseChargesOnTriggerEffect");
  RegisterEffect<MakeRunnerInvincibleEffect>("MakeRunnerInvincibleEffect");
}
