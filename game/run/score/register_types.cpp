/*
 * Registers the score settings, the chain updater and a boot step with the engine under text
 * names, which are literals and do not follow a renamed class.
 */
#include "engine/data/register.h"
#include "game/run/score/score_settings.h"
#include "game/run/score/vnt_runner_score_keeper.h"

template <>
void engine::RegisterFolder<"game/run/score">() {
  using namespace Vantor;
  Register<ChainScoreMultiplierSettings>("ChainScoreMultiplierSettings");
  Register<ChainScoreMultiplierUpdater>("ChainScoreMultiplierUpdater");
  Register<ScoreSettings>("ScoreSettings");
  Register<ScoreMultipliersSettings>("ScoreMultipliersSettings");
  Register<InitializeVNTScoreKeeperBootStep>("InitializeVNTScoreKeeperBootStep");
}
