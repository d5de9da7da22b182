#pragma once
#include <vector>

#include "engine/physics/colliders.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class IRunnerPawn;
class RunnerPawnCoinMagnetizer;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Enemies {

struct BoxAround;
struct EnemyCoinPickupAnimation;

class EnemyCoinCollection {};  // not used: EnemyPickups holds what a guard has collected

// Coins and berries that a guard has collected from the road. They jump, spin and disappear.
class EnemyPickups {
 public:
  void Gather(const SceneObject& guard, const BoxAround& reach, RunnerPawnCoinMagnetizer* magnet);
  void Animate(const EnemyCoinPickupAnimation& animation);  // once a frame
  int TakeCoins();  // returns their value and resets it to 0
  int TakeBerries();
  // Puts the last coin or berry back on the road for the runner, so that it no longer counts. Returns false if nothing
  // is left.
  bool ReleasePickupAt(Vec3 place, IRunnerPawn& runner);

 private:
  struct Grabbed {
    Ref<Collider> Pickup;  // null after the pickup went back to its pool
    Vec3 From;
    double Since;  // seconds of game time
    int Coins, Berries;  // value; 0 once taken
  };
  int Take(int Grabbed::*value);

  std::vector<Grabbed> grabbed_;
};

}  // namespace Vantor::Enemies
