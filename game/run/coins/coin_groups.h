#pragma once
#include <initializer_list>
#include <memory>
#include <optional>

#include "framework/pools/game_object_pool_collection.h"
#include "framework/values/global_game_values.h"
#include "game/coins/coin_pickup.h"
#include "game/powers/active_powers.h"
#include "game/track/building/track_coin_manager.h"

namespace Ostrel::Nembra::RunnerMode {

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

// Base of the managers of coins: places groups of coins along the road, and removes them with their stretch. Where a
// spot has several coins, they lie side by side.
class CoinGroups : public Component, public ITrackCoinManager {
 public:
  static void Describe(TypeBuilder<CoinGroups>& type) {
    type.Field("MaxCoinDistanceFromCenter", &CoinGroups::MaxCoinDistanceFromCenter_);
  }

  void SetPawn(IRunnerPawn* pawn);  // the runner who collects the coins; may be null

  std::string CreateCoinGroup(std::span<const CoinInitData> spots) override;
  void DestroyCoinGroup(std::string_view id) override;
  void SubscribeToPowersModifications(ActivePowers& powers) override {
    powers.ForwardExternalModifiers(this, *operations_);
  }
  void OnDestroy() override;

 protected:
  using CoinTemplate = Ref<CoinPickup>;

  // Called before the first coins are placed, with all templates that patterns will name.
  void Initialize(const TrackCoinManagerSettings& settings, std::initializer_list<const CoinTemplate*> coins);
  float CoinsPerSpot() const;  // 0 before Initialize
  // Places the coins of all groups anew, so that collected ones come back. The pattern repeats along each group.
  void Reissue(int coinsPerSpot, std::vector<CoinTemplate> pattern);
  void SpinCoins();  // called each frame

  Ref<IRunnerPawn> pawn_;

 private:
  struct LaidCoin {
    Ref<CoinPickup> Coin;
    CoinTemplate Kind;
  };
  struct Group {
    std::string Id;
    std::vector<CoinInitData> Spots;
    std::vector<LaidCoin> Coins;  // in the order of the group's spots
  };
  // State while a group's coins are placed again.
  struct Laying {
    std::vector<LaidCoin>& Coins;
    std::size_t Count = 0;  // number of coins that are in place already
  };

  void Reissue(Group& group);
  void Lay(Laying& laying, const CoinTemplate& kind, const CoinInitData& spot, Vec3 position);
  void Release(const LaidCoin& coin);

  float MaxCoinDistanceFromCenter_ = 0.75f;  // metres from the outermost coins of a spot to each other

  std::optional<ModifiableOperations> operations_;  // those of TrackCoinManagerSettings; empty before Initialize
  std::shared_ptr<const ReadOnlyOperationTarget<float>> startingCoinsPerSpawnPoint_;
  GameVariable<float>* coinsPerSpawnPoint_ = nullptr;
  GameObjectPoolCollection pools_{false};
  std::vector<Group> groups_;  // sorted by time of creation
  int coinsPerSpot_ = 0;
  std::vector<CoinTemplate> pattern_;
};

}  // namespace Ostrel::Nembra::RunnerMode
