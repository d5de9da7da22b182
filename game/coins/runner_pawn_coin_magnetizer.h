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

  Vec3 CoinCollectionHitBox{1};  // metres: what is in there is taken
  Vec3 CoinCollectionHitBoxOffset{0};  // metres from the middle of the runner, to its right, up, and ahead

 private:
  ModifiableAttributeConfiguration CollectionRadius_;  // metres from which coins are pulled, from their rim
  ModifiableAttributeConfiguration CollectionAcceleration_;  // metres a second, each second; they must outrun a runner
};

// Pulls the coins near the runner and takes those that reach it. Both look along the way that the runner went in the
// last frame: none is missed at any speed.
class RunnerPawnCoinMagnetizer final : public PickupMagnet<CoinPickup> {
 public:
  RunnerPawnCoinMagnetizer(const RunnerPawnCoinMagnetizerSettings& settings, const IRunnerPawn& runner);

  void Tick(float seconds);
  void UpdateCoins();  // turns them all

  Event<CoinPickup&> PickedUpCoin;

 private:
  void GetCoinsInBox();

  const RunnerPawnCoinMagnetizerSettings& settings_;
  Pickups found_;  // scratch
};

}  // namespace Ostrel::Nembra::RunnerMode
