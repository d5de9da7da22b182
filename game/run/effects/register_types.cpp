#include "engine/data/register.h"
#include "game/run/effects/fx_coin_helper.h"
#include "game/run/effects/score_floater.h"

template <>
void engine::RegisterFolder<"game/run/effects">() {
  using namespace Vantor;
  Register<FX_CoinHelper>("FX_CoinHelper");
  Register<ScoreFloater>("ScoreFloater");
}
