#pragma once
#include <algorithm>
#include <array>
#include <unordered_map>
#include <vector>

#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"
#include "framework/values/game_variable.h"
#include "game/layer_masks.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

// Pulls pickups of one kind to the runner. The search covers the runner's path since the last frame, so none is missed
// at high speed.
template <class T>
class PickupMagnet {
 public:
  // Both variables must outlive the magnet: radius in metres, acceleration in m/s².
  PickupMagnet(const IRunnerPawn& runner, GameVariable<float>& radius, GameVariable<float>& acceleration)
      : runner_(runner), radius_(radius), acceleration_(acceleration) {}

  // Registers a pickup for this runner. Disabled pickups unregister themselves.
  void Add(T& pickup) { known_[pickup.Owner().InstanceId()] = &pickup; }
  void Remove(T& pickup) {
    known_.erase(pickup.Owner().InstanceId());
    LetGo(pickup);
  }

  void Possess(T& pickup) {  // starts pulling this pickup
    const auto isPickup = [&](const Pulled& pulled) { return pulled.Pickup == &pickup; };
    if (std::ranges::none_of(pulled_, isPickup)) pulled_.push_back({&pickup});
  }

 protected:
  using Pickups = std::vector<Ref<T>>;

  T* Known(const Ref<Collider>& collider) const {  // null if the pickup is not registered
    const auto found = known_.find(collider->Owner().InstanceId());
    return found == known_.end() ? nullptr : found->second.Get();
  }
  template <class Visit>
  void ForEach(Visit visit) const {
    for (const auto& [object, pickup] : known_) {
      if (pickup) visit(*pickup);
    }
  }
  void LetGo(T& pickup) {
    std::erase_if(pulled_, [&](const Pulled& pulled) { return pulled.Pickup == &pickup; });
  }

  // Starts pulling the pickups in reach that `wants` accepts.
  template <class Wants>
  void PossessNearby(Wants wants) {
    constexpr float OwnRadius = 0.8f;  // metres; radius of a pickup, as the reach is measured to its rim
    const float radius = radius_.Value();
    if (radius <= 0) return;
    for (const ColliderRef& collider :
         OverlapCapsule(runner_.Center(), runner_.CenterLastUpdate(), std::max(radius - OwnRadius, OwnRadius),
                        colliders_, LayerMasks::Pickups)) {
      if (T* const pickup = Known(collider); pickup && wants(*pickup)) Possess(*pickup);
    }
  }

  void Pull(float seconds) {
    std::erase_if(pulled_, [](const Pulled& pulled) { return !pulled.Pickup; });
    strongest_ = pulled_.empty() ? 0 : std::max(strongest_, acceleration_.Value());
    const Vec3 centre = runner_.Center();
    for (Pulled& pulled : pulled_) {
      SceneObject& pickup = pulled.Pickup->Owner();
      pickup.SetPosition(MoveTowards(pickup.Position(), centre, (pulled.Speed + strongest_ * seconds / 2) * seconds));
      pulled.Speed += strongest_ * seconds;
    }
  }

  const IRunnerPawn& runner_;
  std::array<ColliderRef, 64> colliders_;  // reused by each search, so that it allocates nothing

 private:
  struct Pulled {
    Ref<T> Pickup;
    float Speed = 0;  // m/s
  };

  GameVariable<float>&radius_, &acceleration_;
  // Highest acceleration since the last frame without pulled pickups, so that pickups don't slow down when a power
  // ends.
  float strongest_ = 0;
  std::unordered_map<std::int32_t, Ref<T>> known_;  // by instance id of the pickup's object
  std::vector<Pulled> pulled_;
};

}  // namespace Ostrel::Nembra::RunnerMode
