#pragma once
#include <set>

#include "engine/physics/collider.h"
#include "game/damage/damage.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawn;
}
namespace Vantor::Enemies {
class IEnemy;
}

namespace Vantor {

// The splash damage of one drop to guards and obstacles around the landing. Needs a PlayerDamageComponent on the runner.
class SlamDownHelper {
 public:
  explicit SlamDownHelper(const RunnerPawn& runner) : runner_(runner) {}
  float SlamRadius() const;  // metres
  void DoSlamSplash(Vec3 origin);
  void TryApplySplashDamage(Collider& collider, const Damage& damage, bool damageObstacles);
  void TryApplySplashDamageToEnemy(Collider& collider, const Damage& damage);
  void TryApplySplashDamageToObstacle(Collider& collider) const;  // the run does not count what it breaks

 private:
  const RunnerPawn& runner_;
  std::set<Enemies::IEnemy*> hit_;  // each guard is hit once, even if it has several colliders
};

}  // namespace Vantor
