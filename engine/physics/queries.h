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
  float Distance = 0;  // metres that the ray or shape has travelled
};

enum class Triggers { Include, Ignore };

// Queries see every change made before them, also in the same frame. They allocate nothing, write into the caller's
// buffer and return the part that they filled: hits by distance, those at equal distance by instance id. Hits that do
// not fit are dropped, the farthest first. Directions may have any length. A distance may be infinite; one below 0.01
// mm finds nothing.

// A ray does not report a collider that it starts in.
Hit RayCast(Vec3 origin, Vec3 direction, float distance, LayerMask layers = DefaultLayers,
            Triggers triggers = Triggers::Include);
std::span<Hit> RayCastAll(Vec3 origin, Vec3 direction, float distance, std::span<Hit> hits,
                          LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);

// Casts of a shape also report the colliders that overlap it at the start: at distance 0, with a normal against the
// cast.
std::span<Hit> SphereCast(Vec3 centre, float radius, Vec3 direction, float distance, std::span<Hit> hits,
                          LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
// `top` and `bottom` are the centres of the capsule's round ends, in any order.
std::span<Hit> CapsuleCast(Vec3 top, Vec3 bottom, float radius, Vec3 direction, float distance, std::span<Hit> hits,
                           LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
std::span<Hit> BoxCast(Vec3 centre, Vec3 extents, Quat rotation, Vec3 direction, float distance, std::span<Hit> hits,
                       LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);

// Colliders that only touch the shape, up to 0.1 mm deep, do not overlap it. They are sorted by instance id.
using ColliderRef = Ref<Collider>;
std::span<ColliderRef> OverlapSphere(Vec3 centre, float radius, std::span<ColliderRef> colliders,
                                     LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
std::span<ColliderRef> OverlapCapsule(Vec3 top, Vec3 bottom, float radius, std::span<ColliderRef> colliders,
                                      LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);
std::span<ColliderRef> OverlapBox(Vec3 centre, Vec3 extents, Quat rotation, std::span<ColliderRef> colliders,
                                  LayerMask layers = DefaultLayers, Triggers triggers = Triggers::Include);

inline constexpr Vec3 Gravity{0, -9.81f, 0};  // metres per second squared

}  // namespace engine
