#pragma once
#include <memory>
#include <optional>

#include "framework/pools/game_object_pool_collection.h"
#include "framework/values/global_game_values.h"
#include "game/coins/coin_density.h"
#include "game/coins/coin_pickup.h"
#include "game/powers/active_powers.h"
#include "game/track/building/track_coin_manager.h"

namespace Vantor {

class TrackCoinManagerSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<TrackCoinManagerSettings>& type) {
    type.Base<ModifiableOperationsProvider>().Field("CoinsPerSpawnPoint",
                                                    &TrackCoinManagerSettings::CoinsPerSpawnPoint_);
  }
  const ModifiableAttributeConfiguration& StartingCoinsPerSpawnPoint() const { return CoinsPerSpawnPoint_; }

 private:
  ModifiableAttributeConfiguration CoinsPerSpawnPoint_;  // number of coins side by side, before powers change it
};

// Places gold, red and blue coins along the road, and removes them with their stretch. Richer stretches and powers
// raise the share of red and blue coins, or place several coins side by side. All visible coins then change at once,
// and collected ones come back.
class VNTTrackCoinManager final : public Component, public ITrackCoinManager {
 public:
  static void Describe(TypeBuilder<VNTTrackCoinManager>& type);

  // Called before the first coins are placed.
  void Initialize(const TrackCoinManagerSettings& settings, IRunnerPawn* pawn);
  void SetPawn(IRunnerPawn* pawn);  // the runner who collects the coins; may be null
  // Lets the events for external modifiers change CoinsPerSpawnPoint.
  void SubscribeToPowersModifications(ActivePowers& powers) { powers.ForwardExternalModifiers(this, *operations_); }

  std::string CreateCoinGroup(std::span<const CoinInitData> spots) override;
  void DestroyCoinGroup(std::string_view id) override;

  void ReissueAllCoins();  // collected coins on the road come back
  int CoinsPerSpawnPoint() const;
  int GetCurrentCoinDensity() const;  // index of the density's pattern; 0 has the fewest valuable coins

  void OnUpdate() override;
  void OnDestroy() override;

 private:
  using CoinTemplate = Ref<CoinPickup>;
  struct LaidCoin {
    Ref<CoinPickup> Coin;
    CoinTemplate Kind;
  };
  struct CoinGroup {
    std::string Id;
    std::vector<CoinInitData> Spots;
    std::vector<LaidCoin> Coins;  // in the order of the group's spots
  };
  // State while a group's coins are placed again.
  struct Laying {
    std::vector<LaidCoin>& Coins;
    std::size_t Count = 0;  // number of coins that are in place already
  };

  void ReissueCoinsForGroup(CoinGroup& group);
  void Lay(Laying& laying, const CoinTemplate& kind, const CoinInitData& spot, Vec3 position);
  void Release(const LaidCoin& coin);
  void ReadPattern();

  CoinTemplate GoldCoin_, RedCoin_, BlueCoin_;
  Ref<CoinDensitySettings> BaseCoinDensitySettings_;  // for roads without density settings of their own
  float MaxCoinDistanceFromCenter_ = 0.75f;  // metres from the outermost coins of a spot to each other
  bool UseDebugCoinDensityEscalation_ = false;  // for developers: the density rises with the distance run
  float DistanceBetweenDensityEscalations_ = 1000;  // metres between two such rises

  std::optional<ModifiableOperations> operations_;  // those of TrackCoinManagerSettings; empty before Initialize
  std::shared_ptr<const ReadOnlyOperationTarget<float>> startingCoinsPerSpawnPoint_;
  Ref<IRunnerPawn> pawn_;
  GameVariable<float>*coinsPerSpawnPoint_ = nullptr, *coinDensityIndex_ = nullptr;
  GameObjectPoolCollection pools_{false};
  std::vector<CoinGroup> groups_;  // sorted by time of creation

  // The values for which the visible coins were placed.
  int laidPerSpawnPoint_ = 0, laidDensity_ = 0;
  std::vector<CoinTemplate> pattern_;
};

}  // namespace Vantor
