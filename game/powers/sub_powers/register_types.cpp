/*
 * Registers the effects of this folder by class name for data files, and for rows under keywords
 * without "Effect", such as "ActivateSubPower".
 */
#include "game/powers/rows/power_effect_parsing.h"
#include "game/powers/sub_powers/listen_for_gesture_effect.h"
#include "game/powers/sub_powers/sub_power_effects.h"

template <>
void engine::RegisterFolder<"game/powers/sub_powers">() {
  using namespace Vantor::Powers;
  RegisterEffect<ActivateSubPowerEffect>("ActivateSubPowerEffect");
  RegisterEffect<ListenForGestureEffect>("ListenForGestureEffect");
  RegisterEffect<DecreaseChargesOnTriggerEffect>("DecreaseChargesOnTriggerEffect");
}
