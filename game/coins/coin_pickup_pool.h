#pragma once
#include "framework/pools/game_object_pool.h"
#include "game/coins/coin_pickup.h"

namespace Ostrel::Nembra::RunnerMode {

// A pool for one kind of coin. All copies are created at the start, because a run needs thousands.
class CoinPickupPool final : public GameObjectPool {
 public:
  CoinPickupPool(CoinPickup& coin, bool collectionCheck, int defaultCapacity, int maxSize)
      : GameObjectPool(coin.Owner(), collectionCheck, defaultCapacity, maxSize, 0) {
    Preallocate(defaultCapacity);
  }

 protected:
  void OnReturnedToPool(SceneObject& instance) override {
    GameObjectPool::OnReturnedToPool(instance);
    instance.Find<CoinPickup>()->HideCoin();
  }
  void OnTakeFromPool(SceneObject& instance) override {
    GameObjectPool::OnTakeFromPool(instance);
    instance.Find<CoinPickup>()->ShowCoin();
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
