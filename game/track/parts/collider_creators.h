#pragma once
#include "engine/physics/colliders.h"
#include "engine/physics/collision_mesh.h"
#include "engine/physics/physics_material.h"
#include "game/track/parts/part_template.h"

namespace Ostrel::Nembra::RunnerMode {

class BoxColliderCreator final : public PartColliderCreator {
 public:
  BoxColliderCreator() = default;
  BoxColliderCreator(bool isTrigger, Ref<PhysicsMaterial> material, Vec3 center, Vec3 size)
      : IsTrigger_(isTrigger), Material_(material), Center_(center), Size_(size) {}
  static void Describe(TypeBuilder<BoxColliderCreator>& type);
  Collider* CreateColliderOn(SceneObject& target) const override;

 private:
  bool IsTrigger_ = false;  // runners pass through it, but are reported
  Ref<PhysicsMaterial> Material_;
  Vec3 Center_{0}, Size_{1};  // metres; Size_ is the full length of the edges
};

// A collider from a mesh, as for slopes.
class MeshColliderCreator final : public PartColliderCreator {
 public:
  static void Describe(TypeBuilder<MeshColliderCreator>& type);
  Collider* CreateColliderOn(SceneObject& target) const override;

 private:
  bool Convex_ = false;  // uses the convex hull instead of the triangles
  bool IsTrigger_ = false;
  int CookingOptions_ = 0;  // see MeshCollider
  Ref<PhysicsMaterial> Material_;
  Ref<CollisionMesh> Mesh_;
};

// Turns the look's box collider, created if missing, into a trigger with this centre and size in metres.
BoxCollider& TriggerBoxOn(SceneObject& look, Vec3 centre, Vec3 size);

}  // namespace Ostrel::Nembra::RunnerMode
