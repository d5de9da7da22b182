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

// Coins and berries that a guard has collected from the road. They jump, spin and disappear.
class EnemyPickups {
 public:
  void Gather(const SceneObject& guard, const BoxAround& reach, RunnerPawnCoinMagnetizer* magnet);
  void Animate(const EnemyCoinPickupAnimation& animation);  // once a frame
  int TakeCoins();  // returns their value and resets it to 0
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
