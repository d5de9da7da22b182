#pragma once
#include <span>

#include "engine/math/vector.h"
#include "engine/objects/layers.h"
#include "engine/objects/object.h"

namespace engine {

class Collider;

// Where a ray or a cast met a collider. The empty hit has no collider and a distance of 0.
struct Hit {
  Ref<engine::Collider> Collider;
  Vec3 Point{0}, Normal{0};  // on the collider's surface, the normal away from it
  float Distance = 0;  // that the ray or shape went, in metres
};

enum class Triggers { Include, Ignore };

// Queries see every change made before them, in the same frame too. They write into the caller's buffer, allocate
// nothing and give the part that they filled: hits by distance, those at equal distance by instance id. What does not
// fit is dropped from the far end. Directions may have any length. A distance may be infinite; one below 0.01 mm finds
// nothing.

// A ray does not report a collider that it starts in.
Hit RayCast(Vec3 origin, Vec3 direction, float distance, LayerMask layers = DefaultLayers,
            Triggers triggers = Triggers::Include);
std::span<Hit> RayCastAll(Vec3 origin, Vec3 direction, float distance, std::span<Hit> hits,
                          LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);

// These report at distance 0 exactly the colliders that an overlap of the same shape finds at their start, with a
// normal against the cast.
std::span<Hit> SphereCast(Vec3 centre, float radius, Vec3 direction, float distance, std::span<Hit> hits,
                          LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
// A capsule is told by the centres of its two round ends, in any order.
std::span<Hit> CapsuleCast(Vec3 top, Vec3 bottom, float radius, Vec3 direction, float distance, std::span<Hit> hits,
                           LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
std::span<Hit> BoxCast(Vec3 centre, Vec3 extents, Quat rotation, Vec3 direction, float distance, std::span<Hit> hits,
                       LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);

// Touching, up to 0.1 mm deep, is no overlap. The colliders come by instance id.
using ColliderRef = Ref<Collider>;
std::span<ColliderRef> OverlapSphere(Vec3 centre, float radius, std::span<ColliderRef> colliders,
                                     LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
std::span<ColliderRef> OverlapCapsule(Vec3 top, Vec3 bottom, float radius, std::span<ColliderRef> colliders,
                                      LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
std::span<ColliderRef> OverlapBox(Vec3 centre, Vec3 extents, Quat rotation, std::span<ColliderRef> colliders,
                                  LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);

inline constexpr Vec3 Gravity{0, -9.81f, 0};  // metres per second squared

}  // namespace engine
