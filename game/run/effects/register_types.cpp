#include "engine/data/register.h"
#include "game/run/effects/close_call_detector.h"
#include "game/run/effects/fx_coin_helper.h"

template <>
void engine::RegisterFolder<"game/run/effects">() {
  using namespace Vantor;
  Register<CloseCallDetector>("CloseCallDetector");
  Register<FX_CoinHelper>("FX_CoinHelper");
}
