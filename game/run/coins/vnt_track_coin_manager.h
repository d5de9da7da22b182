#pragma once
#include "framework/pools/game_object_pool_collection.h"
#include "framework/values/global_game_values.h"
#include "game/coins/coin_density.h"
#include "game/coins/coin_pickup.h"
#include "game/powers/modifiable_operations.h"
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
  ModifiableAttributeConfiguration CoinsPerSpawnPoint_;  // beside each other, before powers
};

// Lays gold, red and blue coins where strings of coins ask for them, and takes them away with their stretch. Richer
// experiences and powers mix in more red and blue ones, or lay several beside each other: then all coins in sight
// change, and those already taken come back.
class VNTTrackCoinManager final : public Component, public ITrackCoinManager {
 public:
  static void Describe(TypeBuilder<VNTTrackCoinManager>& type);

  void Initialize(const TrackCoinManagerSettings& settings, IRunnerPawn* pawn);  // before the first coins
  void SetPawn(IRunnerPawn* pawn);  // who takes the coins from now on; may be null

  std::string CreateCoinGroup(std::span<const CoinInitData> spots) override;
  void DestroyCoinGroup(std::string_view id) override;

  int CoinsPerSpawnPoint() const;
  int GetCurrentCoinDensity() const;  // the pattern asked for; 0 is the poorest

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
    std::vector<LaidCoin> Coins;  // in the order of the spots
  };
  // The coins of a group that is being laid anew.
  struct Laying {
    std::vector<LaidCoin>& Coins;
    std::size_t Count = 0;  // of those that lie as they shall
  };

  void ReissueAllCoins();
  void ReissueCoinsForGroup(CoinGroup& group);
  void Lay(Laying& laying, const CoinTemplate& kind, const CoinInitData& spot, Vec3 position);
  void Release(const LaidCoin& coin);
  void ReadPattern();

  CoinTemplate GoldCoin_, RedCoin_, BlueCoin_;
  Ref<CoinDensitySettings> BaseCoinDensitySettings_;  // of roads that name no others
  float MaxCoinDistanceFromCenter_ = 0.75f;  // metres between the outermost coins of a spot
  bool UseDebugCoinDensityEscalation_ = false;  // the density follows from the distance run
  float DistanceBetweenDensityEscalations_ = 1000;  // metres, then

  Ref<const TrackCoinManagerSettings> settings_;
  Ref<IRunnerPawn> pawn_;
  GameVariable<float>*coinsPerSpawnPoint_ = nullptr, *coinDensityIndex_ = nullptr;
  GameObjectPoolCollection pools_{false};
  std::vector<CoinGroup> groups_;  // in the order in which they came

  // As the coins lie now.
  int laidPerSpawnPoint_ = 0, laidDensity_ = 0;
  std::vector<CoinTemplate> pattern_;
};

}  // namespace Vantor
