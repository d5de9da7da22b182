#pragma once
#include "game/coins/coin_pickup.h"
#include "game/coins/pickup_magnet.h"
#include "game/powers/modifiable_operations.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawnCoinMagnetizerSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<RunnerPawnCoinMagnetizerSettings>& type);

  const ModifiableAttributeConfiguration& StartingCollectionRadius() const { return CollectionRadius_; }
  const ModifiableAttributeConfiguration& StartingCollectionAcceleration() const { return CollectionAcceleration_; }

  Vec3 CoinCollectionHitBox{1};  // size in metres; coins in this box are collected
  Vec3 CoinCollectionHitBoxOffset{0};  // metres from the runner's centre: right, up, forward

 private:
  ModifiableAttributeConfiguration CollectionRadius_;  // metres from the runner to the rim of a coin
  ModifiableAttributeConfiguration CollectionAcceleration_;  // m/s²; the coins must be faster than the runner
};

// Pulls coins near the runner and collects those that reach him. Both searches cover the runner's path since the last
// frame, so no coin is missed at high speed.
class RunnerPawnCoinMagnetizer final : public PickupMagnet<CoinPickup> {
 public:
  RunnerPawnCoinMagnetizer(const RunnerPawnCoinMagnetizerSettings& settings, const IRunnerPawn& runner);

  void Tick(float seconds);
  void UpdateCoins();  // rotates all coins
  bool CanPickupCoin(const CoinPickup& /*coin*/, const Pickups& /*coinsInRadius*/) const { return true; }
  void PickupCoin(CoinPickup& coin) { PickedUpCoin(coin); }

  Event<CoinPickup&> PickedUpCoin;

 private:
  void GetCoinsInBox();

  const RunnerPawnCoinMagnetizerSettings& settings_;
  Pickups found_;  // reused by each search, so that it allocates nothing
};

}  // namespace Ostrel::Nembra::RunnerMode
