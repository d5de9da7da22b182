#include "game/guards/enemy_pickups.h"

#include <array>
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
  const Bounds box = reach.Of(guard);
  std::array<ColliderRef, 16> found;
  for (const ColliderRef& collider :
       OverlapBox(box.Centre, box.Extents, Quat(1, 0, 0, 0), found, LayerMasks::Pickups)) {
    SceneObject& pickup = collider->Owner();
    if (auto* const coin = pickup.Find<CoinPickup>()) {
      if (magnet) magnet->Remove(*coin);
      coins_ += coin->CoinValue();
    } else if (auto* const berry = pickup.Find<Coins::PetFood>()) {
      berry->LeaveMagnet();
      ++berries_;
    } else {
      continue;
    }
    collider->SetEnabled(false);
    moving_.push_back({collider, pickup.Position(), Time::Now()});
  }
}

void EnemyPickups::Animate(const EnemyCoinPickupAnimation& animation) {
  std::erase_if(moving_, [&](const Grabbed& grabbed) {
    // An enabled collider means that the pickup went back to its pool and was placed again.
    if (!grabbed.Pickup || grabbed.Pickup->Enabled()) return true;
    const auto age = static_cast<float>(Time::Now() - grabbed.Since);
    SceneObject& pickup = grabbed.Pickup->Owner();
    if (age >= animation.AnimationDuration) {
      pickup.SetActive(false);
      return true;
    }
    const float time = age / animation.AnimationDuration;
    const float height = animation.CoinBounceAnimationHeight * animation.CoinBounceAnimationCurve.At(time);
    pickup.SetPosition(grabbed.From + Up * height);
    pickup.SetLocalRotation(AngleAxis(animation.CoinSpinAmount * animation.CoinSpinAnimationCurve.At(time), Up));
    return false;
  });
}

int EnemyPickups::TakeCoins() { return std::exchange(coins_, 0); }
int EnemyPickups::TakeBerries() { return std::exchange(berries_, 0); }

}  // namespace Vantor::Enemies
