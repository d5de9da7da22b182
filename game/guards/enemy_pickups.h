#pragma once
#include <vector>

#include "engine/physics/colliders.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawnCoinMagnetizer;
}

namespace Vantor::Enemies {

struct BoxAround;
struct EnemyCoinPickupAnimation;

// Coins and berries that a guard has taken off the road. They jump and spin, and are gone.
class EnemyPickups {
 public:
  void Gather(const SceneObject& guard, const BoxAround& reach, RunnerPawnCoinMagnetizer* magnet);
  void Animate(const EnemyCoinPickupAnimation& animation);  // once a frame
  int TakeCoins();  // what they are worth; it has none afterwards
  int TakeBerries();

 private:
  struct Grabbed {
    Ref<Collider> Pickup;
    Vec3 From;
    double Since;  // seconds of game time
  };
  std::vector<Grabbed> moving_;
  int coins_ = 0, berries_ = 0;
};

}  // namespace Vantor::Enemies
