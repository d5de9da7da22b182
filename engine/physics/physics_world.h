#pragma once
#include <span>

#include "engine/physics/box_tree.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"

namespace engine {

struct Convex;

// All colliders that are switched on, where they stand at the moment of asking.
class PhysicsWorld {
 public:
  enum class Inside { Met, Ignored };  // what a cast does with a collider that it starts in
  std::span<Hit> Cast(const Convex& shape, Vec3 direction, float distance, std::span<Hit> hits, LayerMask layers, Triggers triggers,
                      Inside inside = Inside::Met);
  std::span<ColliderRef> Overlap(const Convex& shape, std::span<ColliderRef> colliders, LayerMask layers, Triggers triggers);

  void Remove(Collider& collider);  // until it moves or is switched on again

 private:
  void PlaceMoved();
  void Place(Collider& collider);
  BoxTree tree_;
};
inline constinit PhysicsWorld* physics = nullptr;

}  // namespace engine
