/*
 * Registers the components, settings and plotter actions for coins with the engine, each under a
 * string equal to its type's name.
 */
#include "engine/data/register.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/coins/plotter/coin_plotter_actions.h"
#include "game/run/coins/track_coin_manager.h"
#include "game/run/coins/vnt_track_coin_manager.h"

template <>
void engine::RegisterFolder<"game/run/coins">() {
  using namespace Vantor;
  Register<CollectCoinsSettings>("CollectCoinsSettings");
  Register<GetRunnerPawnCollectedCoins>("GetRunnerPawnCollectedCoins");
  // CoinPlotterDistanceAction, the base of the plotter actions, is not registered: it is abstract,
  // so no object of it can be created.
  Register<JumpAction>("JumpAction");
  Register<LaneChangeAction>("LaneChangeAction");
  Register<TrackCoinManager>("TrackCoinManager");
  Register<TrackCoinManagerSettings>("TrackCoinManagerSettings");
  Register<VelocityCurveAction>("VelocityCurveAction");
  Register<VitalityAction>("VitalityAction");
  Register<VNTTrackCoinManager>("VNTTrackCoinManager");
}
