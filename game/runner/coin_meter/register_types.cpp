/*
 * Registers the coin meter's component under the name by which data refers to it.
 */
#include "engine/data/register.h"
#include "game/runner/coin_meter/ui_coin_meter.h"

template <>
void engine::RegisterFolder<"game/runner/coin_meter">() {
  Register<Vantor::UICoinMeter>("UICoinMeter");
}
