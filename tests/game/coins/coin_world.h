#pragma once
#include "engine/data/assets.h"
#include "engine/scenes/scenes.h"
#include "framework/objects/service_locator.h"
#include "game/coins/coin_chime.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"
#include "game/run/coins/vnt_track_coin_manager.h"
#include "game/runner/runner_pawn.h"

namespace Vantor {

// Lays coins in a run that a test has set up, such as RunnerWorld or BuiltRoad.
inline VNTTrackCoinManager& LayCoinsFor(RunnerPawn& runner) {
  auto& coins = *Instantiate(*assets->Find<SceneObject>("coins/coins")).Find<VNTTrackCoinManager>();
  coins.Initialize(*assets->Find<TrackCoinManagerSettings>("coins/laying"), &runner);
  coins.Owner().Find<CoinChime>()->ListenTo(*runner.CoinMagnetizer());
  Services().Register<ITrackCoinManager>(&coins);
  return coins;
}

inline std::vector<CoinPickup*> CoinsInSight() { return scenes->FindAll<CoinPickup>(); }

}  // namespace Vantor
