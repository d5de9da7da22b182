#pragma once
#include "game/coins/coin_density.h"
#include "game/run/coins/coin_groups.h"

namespace Vantor {

// Lays the gold, red and blue coins of a run. Richer stretches and powers raise the share of red and blue coins. All
// visible coins then change at once, and collected ones come back.
class VNTTrackCoinManager final : public CoinGroups {
 public:
  static void Describe(TypeBuilder<VNTTrackCoinManager>& type);

  // Called before the first coins are placed.
  void Initialize(const TrackCoinManagerSettings& settings, IRunnerPawn* pawn);

  void ReissueAllCoins();  // collected coins on the road come back
  int CoinsPerSpawnPoint() const;
  // Index of the density's pattern. 0 has the fewest valuable coins, and holds without a run.
  int GetCurrentCoinDensity() const;

  void OnUpdate() override;

 private:
  std::vector<CoinTemplate> PatternOf(int density) const;

  CoinTemplate GoldCoin_, RedCoin_, BlueCoin_;
  Ref<CoinDensitySettings> BaseCoinDensitySettings_;  // for roads without density settings of their own
  bool UseDebugCoinDensityEscalation_ = false;  // for developers: the density rises with the distance run
  float DistanceBetweenDensityEscalations_ = 1000;  // metres between two such rises

  GameVariable<float>* coinDensityIndex_ = nullptr;  // null before Initialize
  int laidPerSpawnPoint_ = 0, laidDensity_ = 0;  // the values for which the visible coins were placed
};

}  // namespace Vantor
