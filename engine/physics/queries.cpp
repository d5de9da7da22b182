/*
 * Builds a convex solid in world space from the caller's shape and hands it to the physics world,
 * together with the filter for layers and triggers. Spheres, capsules and boxes get a skin, so
 * that the depth of a slight overlap can be measured; rays stay almost a point. The physics
 * pointer starts as null and is used unchecked, so the world has to exist before the first query.
 */
#include "engine/physics/queries.h"

#include "engine/physics/convex.h"
#include "engine/physics/physics_world.h"

namespace engine {

namespace {

// The core is the centre alone. A radius of 0.0002 or more stays as it is; a radius of 0 becomes
// 0.0002.
Convex Sphere(Vec3 centre, float radius) { return WithSkin({.Centre = centre, .Radius = radius}); }

// The core is a line: a top at height 2 and a bottom at height 1 give a centre at 1.5 and an arm
// of 0.5. Swapping the ends only flips the arm.
Convex Capsule(Vec3 top, Vec3 bottom, float radius) {
  Convex capsule{.Centre = (Point(top) + Point(bottom)) / 2.0, .Radius = radius};
  capsule.Arms[1] = (Point(top) - Point(bottom)) / 2.0;
  return WithSkin(capsule);
}

Convex Box(Vec3 centre, Vec3 extents, Quat rotation) {
  Convex box{.Centre = centre, .Arms = glm::dmat3(glm::mat3_cast(glm::dquat(rotation)))};
  for (int i = 0; i < 3; ++i) box.Arms[i] *= extents[i];
  return WithSkin(box);
}

}  // namespace

std::span<Hit> RayCastAll(Vec3 origin, Vec3 direction, float distance, std::span<Hit> hits, LayerMask layers,
                          Triggers triggers) {
  const Convex point{.Centre = origin, .Radius = 1e-8};  // almost a point, but an overlap must differ from a touch
  // The last value clears StartedIn, which drops colliders around the origin.
  return physics->Cast(point, direction, distance, hits, {layers, triggers, nullptr, false});
}

// With room for a single hit, each nearer one replaces the last. If nothing is met, the hit keeps
// its empty defaults.
Hit RayCast(Vec3 origin, Vec3 direction, float distance, LayerMask layers, Triggers triggers) {
  Hit nearest;
  RayCastAll(origin, direction, distance, {&nearest, 1}, layers, triggers);
  return nearest;
}

std::span<Hit> SphereCast(Vec3 centre, float radius, Vec3 direction, float distance, std::span<Hit> hits,
                          LayerMask layers, Triggers triggers) {
  return physics->Cast(Sphere(centre, radius), direction, distance, hits, {layers, triggers});
}
std::span<Hit> CapsuleCast(Vec3 top, Vec3 bottom, float radius, Vec3 direction, float distance, std::span<Hit> hits,
                           LayerMask layers, Triggers triggers) {
  return physics->Cast(Capsule(top, bottom, radius), direction, distance, hits, {layers, triggers});
}
std::span<Hit> BoxCast(Vec3 centre, Vec3 extents, Quat rotation, Vec3 direction, float distance, std::span<Hit> hits,
                       LayerMask layers, Triggers triggers) {
  return physics->Cast(Box(centre, extents, rotation), direction, distance, hits, {layers, triggers});
}

std::span<ColliderRef> OverlapSphere(Vec3 centre, float radius, std::span<ColliderRef> colliders, LayerMask layers,
                                     Triggers triggers) {
  return physics->Overlap(Sphere(centre, radius), colliders, {layers, triggers});
}
std::span<ColliderRef> OverlapCapsule(Vec3 top, Vec3 bottom, float radius, std::span<ColliderRef> colliders,
                                      LayerMask layers, Triggers triggers) {
  return physics->Overlap(Capsule(top, bottom, radius), colliders, {layers, triggers});
}
std::span<ColliderRef> OverlapBox(Vec3 centre, Vec3 extents, Quat rotation, std::span<ColliderRef> colliders,
                                  LayerMask layers, Triggers triggers) {
  return physics->Overlap(Box(centre, extents, rotation), colliders, {layers, triggers});
}

}  // namespace engine
