#include "engine/data/register.h"
#include "game/run/score/vnt_runner_score_keeper.h"

template <>
void engine::RegisterFolder<"game/run/score">() {
  using namespace Vantor;
  Register<ChainScoreMultiplierSettings>("ChainScoreMultiplierSettings");
  Register<ChainScoreMultiplierUpdater>("ChainScoreMultiplierUpdater");
  Register<ScoreMultipliersSettings>("ScoreMultipliersSettings");
  Register<InitializeVNTScoreKeeperBootStep>("InitializeVNTScoreKeeperBootStep");
}
