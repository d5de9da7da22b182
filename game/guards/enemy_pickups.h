#pragma once
#include <vector>

#include "game/coins/coin_pickup.h"
#include "game/names.h"

namespace Vantor::Enemies {

struct BoxAround;
struct EnemyCoinPickupAnimation;

// Coins that a guard has taken off the road. They jump and spin, and are gone.
class EnemyPickups {
 public:
  void Gather(const SceneObject& guard, const BoxAround& reach, RunnerPawnCoinMagnetizer* magnet);
  void Animate(const EnemyCoinPickupAnimation& animation);  // once a frame
  int TakeCoins();  // what they are worth; it has none afterwards

 private:
  struct Grabbed {
    Ref<CoinPickup> Coin;
    Vec3 From;
    double Since;  // seconds of game time
  };
  std::vector<Grabbed> moving_;
  int coins_ = 0;
};

}  // namespace Vantor::Enemies
