/*
 * Takes pickups off the road for a guard and keeps a record of each. Gather disables the collider
 * and notes the value, Animate moves the pickup and then hides it, and the Take methods empty the
 * values. ReleasePickupAt returns a pickup only while its value has not been taken. The disabled
 * collider marks a pickup as held, which Animate relies on to notice reuse.
 */
#include "game/guards/enemy_pickups.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <utility>

#include "engine/loop/time.h"
#include "game/coins/coin_pickup.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"
#include "game/guards/enemy_config.h"
#include "game/layer_masks.h"
#include "game/runner/pet_food/pet_food.h"

namespace Vantor::Enemies {

// Disables the colliders of collected pickups, so that neither the runner's magnet nor another guard finds them.
void EnemyPickups::Gather(const SceneObject& guard, const BoxAround& reach, RunnerPawnCoinMagnetizer* magnet) {
  // One call handles at most 16 colliders. Those left over stay enabled, so a later call can still
  // find them.
  std::array<ColliderRef, 16> found;
  for (const ColliderRef& collider :
       OverlapBox(guard.Position(), reach.HalfOf(guard).Extents, NoRotation, found, LayerMasks::Pickups)) {
    SceneObject& pickup = collider->Owner();
    Grabbed grabbed{collider, pickup.Position(), Time::Now(), 0, 0};
    if (auto* const coin = pickup.Find<CoinPickup>()) {
      if (magnet) magnet->Remove(*coin);
      grabbed.Coins = coin->CoinValue();
    } else if (auto* const berry = pickup.Find<Coins::PetFood>()) {
      berry->LeaveMagnet();
      grabbed.Berries = 1;
    } else {
      continue;
    }
    collider->SetEnabled(false);
    grabbed_.push_back(grabbed);
  }
}

void EnemyPickups::Animate(const EnemyCoinPickupAnimation& animation) {
  for (Grabbed& grabbed : grabbed_) {
    // An enabled collider means that the pickup went back to its pool and was placed again.
    if (grabbed.Pickup && grabbed.Pickup->Enabled()) grabbed.Pickup = nullptr;
    if (!grabbed.Pickup) continue;
    const auto age = static_cast<float>(Time::Now() - grabbed.Since);
    SceneObject& pickup = grabbed.Pickup->Owner();
    // The record outlives the animation, because its value may still be taken or the pickup
    // released. A duration of 0 ends here too, so the division below never has a zero divisor.
    if (age >= animation.AnimationDuration) {
      pickup.SetActive(false);
      continue;
    }
    const float time = age / animation.AnimationDuration;
    const float height = animation.CoinBounceAnimationHeight * animation.CoinBounceAnimationCurve.At(time);
    pickup.SetPosition(grabbed.From + Up * height);
    pickup.SetLocalRotation(AngleAxis(animation.CoinSpinAmount * animation.CoinSpinAnimationCurve.At(time), Up));
  }
}

// Sums one of the two values over all records and clears it, so that nothing is counted twice.
// Records with both values at 0 can no longer be released.
int EnemyPickups::Take(int Grabbed::*value) {
  int sum = 0;
  for (Grabbed& grabbed : grabbed_) sum += std::exchange(grabbed.*value, 0);
  return sum;
}
int EnemyPickups::TakeCoins() { return Take(&Grabbed::Coins); }
int EnemyPickups::TakeBerries() { return Take(&Grabbed::Berries); }

bool EnemyPickups::ReleasePickupAt(Vec3 place, IRunnerPawn& runner) {
  const auto isHeld = [](const Grabbed& grabbed) { return grabbed.Pickup && grabbed.Coins + grabbed.Berries > 0; };
  const auto last = std::ranges::find_if(grabbed_.rbegin(), grabbed_.rend(), isHeld);
  if (last == grabbed_.rend()) return false;
  SceneObject& pickup = last->Pickup->Owner();
  pickup.SetPosition(place);
  pickup.SetActive(true);
  // From here on the pickup no longer looks held, so its record has to go as well; otherwise its
  // value would still be counted for the guard.
  last->Pickup->SetEnabled(true);
  if (auto* const coin = pickup.Find<CoinPickup>()) coin->Initialize(&runner, coin->ParentForward());
  // The base of a reverse iterator points one past its element, hence the step back.
  grabbed_.erase(std::prev(last.base()));
  return true;
}

}  // namespace Vantor::Enemies
