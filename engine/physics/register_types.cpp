/*
 * Registers the physics components and assets, each under its class name.
 */
#include "engine/data/register.h"
#include "engine/physics/character_capsule.h"
#include "engine/physics/colliders.h"
#include "engine/physics/collision_mesh.h"
#include "engine/physics/physics_material.h"
#include "engine/physics/physics_world.h"
#include "engine/physics/rigid_body.h"

template <>
void engine::RegisterFolder<"engine/physics">() {
  Register<Collider>("Collider");
  Register<BoxCollider>("BoxCollider");
  Register<SphereCollider>("SphereCollider");
  Register<CapsuleCollider>("CapsuleCollider");
  Register<MeshCollider>("MeshCollider");
  Register<CollisionMesh>("CollisionMesh");
  Register<PhysicsMaterial>("PhysicsMaterial");
  Register<RigidBody>("RigidBody");
  Register<CharacterCapsule>("CharacterCapsule");
  // Takes the variable itself as template argument, not the pointer it holds, which is still null
  // at compile time.
  KeepWhileRunning<physics>();
}
