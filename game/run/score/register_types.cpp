#include "engine/data/register.h"
#include "game/run/score/chain_score_multiplier_updater.h"

template <>
void engine::RegisterFolder<"game/run/score">() {
  using namespace Vantor;
  Register<ChainScoreMultiplierSettings>("ChainScoreMultiplierSettings");
  Register<ChainScoreMultiplierUpdater>("ChainScoreMultiplierUpdater");
}
