#pragma once
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"

namespace engine {

// A running game with one-line functions for boxes, spheres and other colliders.
struct PhysicsScene {
  BoxCollider& Box(Vec3 at, Vec3 size, SceneObject* parent = nullptr) {
    SceneObject& o = game.Create("Box", parent);
    o.SetLocalPosition(at);
    return o.Add<BoxCollider>([=](BoxCollider& box) { box.SetSize(size); });
  }
  SphereCollider& Sphere(Vec3 at, float radius, SceneObject* parent = nullptr) {
    SceneObject& o = game.Create("Sphere", parent);
    o.SetLocalPosition(at);
    return o.Add<SphereCollider>([=](SphereCollider& sphere) { sphere.SetRadius(radius); });
  }
  TestGame game;
};

}  // namespace engine
