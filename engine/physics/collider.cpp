/*
 * Connects a collider to its object and to physics, while derived classes supply the geometry
 * through Build. Enabling it or changing its shape only registers the object by WatchMoves; shape_
 * is not rebuilt here. The geometric questions build a fresh shape from the current fields
 * instead, so they do not depend on shape_ being up to date.
 */
#include "engine/physics/collider.h"

#include "engine/objects/scene_object.h"
#include "engine/physics/collision_shape.h"
#include "engine/physics/physics_material.h"
#include "engine/physics/physics_world.h"
#include "engine/physics/rigid_body.h"

namespace engine {

Collider::Collider() : shape_(std::make_unique<CollisionShape>()) {}
Collider::~Collider() = default;

void Collider::Describe(TypeBuilder<Collider>& type) {
  type.Field("IsTrigger", &Collider::IsTrigger_)
      .Field("Material", &Collider::Material_)
      .Field("ContactOffset", &Collider::ContactOffset_);
}

void PhysicsMaterial::Describe(TypeBuilder<PhysicsMaterial>& type) {
  type.Field("StaticFriction", &PhysicsMaterial::StaticFriction)
      .Field("DynamicFriction", &PhysicsMaterial::DynamicFriction)
      .Field("Bounciness", &PhysicsMaterial::Bounciness);
}

void Collider::OnEnable() { Owner().WatchMoves(); }
void Collider::OnDisable() {
  if (physics) physics->Remove(*this);  // null while the engine ends
}
// A disabled collider needs no notice, as OnEnable gives it later.
void Collider::ShapeChanged() {
  if (ActiveAndEnabled()) Owner().WatchMoves();
}

Bounds Collider::WorldBounds() const {
  CollisionShape now;
  Build(now);
  return now.Solid.Box();
}

Vec3 Collider::ClosestPoint(Vec3 point) const {
  CollisionShape now;
  Build(now);
  // Build leaves Box unset, but Nearest looks for mesh triangles only inside it.
  now.Box = now.Solid.Box();
  return Vec3(now.Nearest(point));
}

RigidBody* Collider::AttachedBody() const { return Owner().FindInParents<RigidBody>(); }

}  // namespace engine
