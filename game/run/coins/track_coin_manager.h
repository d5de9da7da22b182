#pragma once
#include "engine/text/numbers.h"
#include "game/run/coins/coin_groups.h"

namespace Ostrel::Nembra::RunnerMode {

// Lays coins of one kind, for scenes without a whole run.
class TrackCoinManager final : public CoinGroups {
 public:
  static void Describe(TypeBuilder<TrackCoinManager>& type) {
    type.Base<CoinGroups>().Field("Coin", &TrackCoinManager::Coin_);
  }

  // Called before the first coins are placed.
  void Initialize(const TrackCoinManagerSettings& settings) {
    CoinGroups::Initialize(settings, {&Coin_});
    ReissueAllCoins();
  }
  void ReissueAllCoins() {  // collected coins on the road come back
    laidPerSpawnPoint_ = CoinsPerSpawnPoint();
    Reissue(FloorToInt(laidPerSpawnPoint_), {Coin_});
  }
  float CoinsPerSpawnPoint() const { return CoinsPerSpot(); }

  void OnUpdate() override {
    if (CoinsPerSpawnPoint() != laidPerSpawnPoint_) ReissueAllCoins();
    SpinCoins();
  }

 private:
  CoinTemplate Coin_;
  float laidPerSpawnPoint_ = 0;  // the value for which the visible coins were placed
};

}  // namespace Ostrel::Nembra::RunnerMode
