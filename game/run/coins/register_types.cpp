#include "engine/data/register.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/coins/track_coin_manager.h"
#include "game/run/coins/vnt_track_coin_manager.h"

template <>
void engine::RegisterFolder<"game/run/coins">() {
  using namespace Vantor;
  Register<CollectCoinsSettings>("CollectCoinsSettings");
  Register<GetRunnerPawnCollectedCoins>("GetRunnerPawnCollectedCoins");
  Register<TrackCoinManager>("TrackCoinManager");
  Register<TrackCoinManagerSettings>("TrackCoinManagerSettings");
  Register<VNTTrackCoinManager>("VNTTrackCoinManager");
}
