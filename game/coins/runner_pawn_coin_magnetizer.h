#pragma once
#include <array>
#include <unordered_map>
#include <vector>

#include "engine/physics/queries.h"
#include "framework/values/global_game_values.h"
#include "game/coins/coin_pickup.h"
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
class RunnerPawnCoinMagnetizer {
 public:
  RunnerPawnCoinMagnetizer(const RunnerPawnCoinMagnetizerSettings& settings, const IRunnerPawn& runner);

  // Coins come and go by themselves.
  void Add(CoinPickup& coin) { coins_[coin.Owner().InstanceId()] = &coin; }
  void Remove(CoinPickup& coin);

  void PossessCoin(CoinPickup& coin);  // pulls it from now on
  void Tick(float seconds);
  void UpdateCoins();  // turns them all

  Event<CoinPickup&> PickedUpCoin;

 private:
  struct PossessedCoin {
    Ref<CoinPickup> Coin;
    float Speed = 0;  // metres a second
  };
  using Coins = std::vector<Ref<CoinPickup>>;

  void PullCoins(float seconds);
  void GetCoinsInCapsule(float radius, Coins& coins);
  void GetCoinsInBox(Coins& coins);
  CoinPickup* Known(const Ref<Collider>& collider) const;  // null when it is no coin that lies for this runner

  const RunnerPawnCoinMagnetizerSettings& settings_;
  const IRunnerPawn& runner_;
  GameVariable<float>&radius_, &acceleration_;
  float strongest_ = 0;  // acceleration since the last moment without a pulled coin: a power's end slows none down

  std::unordered_map<std::int32_t, Ref<CoinPickup>> coins_;  // by their objects
  std::vector<PossessedCoin> possessed_;
  Coins found_;  // scratch
  std::array<ColliderRef, 64> colliders_;  // scratch
};

}  // namespace Ostrel::Nembra::RunnerMode
