/*
 * Builds colliders from stored settings. The creators add a new collider at each call, while
 * TriggerBoxOn reuses the one that is there.
 */
#include "game/track/parts/collider_creators.h"

#include "framework/objects/own_or_new.h"

namespace Ostrel::Nembra::RunnerMode {

void BoxColliderCreator::Describe(TypeBuilder<BoxColliderCreator>& type) {
  type.Field("IsTrigger", &BoxColliderCreator::IsTrigger_)
      .Field("Material", &BoxColliderCreator::Material_)
      .Field("Center", &BoxColliderCreator::Center_)
      .Field("Size", &BoxColliderCreator::Size_);
}

// The target owns the collider; the caller only gets a pointer to it. Two calls on one target give
// two colliders.
Collider* BoxColliderCreator::CreateColliderOn(SceneObject& target) const {
  auto& collider = target.Add<BoxCollider>();
  collider.SetTrigger(IsTrigger_);
  collider.SetMaterial(Material_);
  collider.SetCentre(Center_);
  // Full edge lengths: a centre of 0 and a size of 1 reach from -0.5 to 0.5.
  collider.SetSize(Size_);
  return &collider;
}

BoxCollider& TriggerBoxOn(SceneObject& look, Vec3 centre, Vec3 size) {
  auto& box = OwnOrNew<BoxCollider>(look);
  // Set even on an existing box, which stops being solid.
  box.SetTrigger(true);
  box.SetCentre(centre);
  box.SetSize(size);
  return box;
}

void MeshColliderCreator::Describe(TypeBuilder<MeshColliderCreator>& type) {
  type.Field("Convex", &MeshColliderCreator::Convex_)
      .Field("IsTrigger", &MeshColliderCreator::IsTrigger_)
      .Field("CookingOptions", &MeshColliderCreator::CookingOptions_)
      .Field("Material", &MeshColliderCreator::Material_)
      .Field("Mesh", &MeshColliderCreator::Mesh_);
}

Collider* MeshColliderCreator::CreateColliderOn(SceneObject& target) const {
  auto& collider = target.Add<MeshCollider>();
  collider.SetConvex(Convex_);
  collider.SetTrigger(IsTrigger_);
  collider.SetCookingOptions(CookingOptions_);
  collider.SetMaterial(Material_);
  // The mesh comes last, after the options that govern its use.
  collider.SetMesh(Mesh_);
  return &collider;
}

}  // namespace Ostrel::Nembra::RunnerMode
