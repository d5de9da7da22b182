#pragma once
#include "engine/objects/scene_object.h"
#include "engine/physics/colliders.h"
#include "engine/physics/rigid_body.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct RigidbodyHelper {
  static RigidBody& CopyRigidbody(const RigidBody* source, SceneObject* targetGameObject);
};

// Adds a copy of the collider to the target, and of its RigidBody if the target has none.
struct ColliderHelper {
  static Collider& CopyCollider(const Collider* collider, SceneObject* targetGameObject);
  static SphereCollider& CopySphereCollider(const SphereCollider* source, SceneObject* targetGameObject);
  static BoxCollider& CopyBoxCollider(const BoxCollider* source, SceneObject* targetGameObject);
  static MeshCollider& CopyMeshCollider(const MeshCollider* source, SceneObject* targetGameObject);
  static CapsuleCollider& CopyCapsuleCollider(const CapsuleCollider* source, SceneObject* targetGameObject);
};

}  // namespace Ostrel::Nembra::Utilities
