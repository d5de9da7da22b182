#include "engine/physics/physics_world.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/objects/world.h"
#include "engine/physics/collision_shape.h"

namespace engine {

// ---- where everything stands ----

void PhysicsWorld::PlaceMoved() {
  world->TakeMoved([this](SceneObject& object) {
    for (Component* component : object.Components()) {
      auto* collider = As<Collider>(*component);
      if (collider && collider->ActiveAndEnabled()) Place(*collider);
    }
  });
}

void PhysicsWorld::Place(Collider& collider) {
  CollisionShape& shape = *collider.shape_;
  collider.Build(shape);
  shape.Box = shape.Solid.Box();
  if (shape.Entry) {
    tree_.Move(shape.Entry, shape.Box);
  } else {
    shape.Entry = tree_.Add(shape.Box, &collider);
  }
}

void PhysicsWorld::Remove(Collider& collider) {
  if (BoxTree::Entry* entry = std::exchange(collider.shape_->Entry, nullptr)) tree_.Remove(entry);
}

// ---- queries ----

// The destroyed stay in the tree until their frame ends.
static bool IsWanted(const Collider& collider, LayerMask layers, Triggers triggers) {
  return layers >> collider.Owner().Layer() & 1 && !collider.Destroyed() && (triggers == Triggers::Include || !collider.IsTrigger());
}

// Keeps the buffer in order. A full one loses its last.
template <class T, class Less>
static void Insert(std::span<T> buffer, std::size_t& count, const T& item, Less less) {
  const auto place = std::upper_bound(buffer.begin(), buffer.begin() + count, item, less);
  if (place == buffer.end()) return;
  if (count < buffer.size()) ++count;
  std::move_backward(place, buffer.begin() + count - 1, buffer.begin() + count);
  *place = item;
}

// The sides of a box answer with exactly their axis, whatever arithmetic has turned them.
static Vec3 Snapped(Vec3 normal) {
  for (int i = 0; i < 3; ++i) {
    if (std::abs(normal[(i + 1) % 3]) > 1e-4f || std::abs(normal[(i + 2) % 3]) > 1e-4f) continue;
    Vec3 axis(0);
    axis[i] = std::copysign(1.f, normal[i]);
    return axis;
  }
  return normal;
}

std::span<Hit> PhysicsWorld::Cast(const Convex& shape, Vec3 direction, float distance, std::span<Hit> hits, LayerMask layers,
                                  Triggers triggers, Inside inside) {
  const double length = glm::length(Point(direction));
  if (!(distance >= 1e-5f) || !(length > 0) || !std::isfinite(length)) return {};
  const Point towards = Point(direction) / length;
  PlaceMoved();
  std::size_t count = 0;
  for (void* found : tree_.Along(shape.Box(), Vec3(towards), distance)) {
    auto& collider = *static_cast<Collider*>(found);
    if (!IsWanted(collider, layers, triggers)) continue;
    const auto meeting = collider.shape_->Meet(shape, towards, distance);
    if (!meeting || (meeting->Distance == 0 && inside == Inside::Ignored)) continue;
    const Hit hit{&collider, Vec3(meeting->On), Snapped(Vec3(meeting->Normal)), static_cast<float>(meeting->Distance)};
    Insert(hits, count, hit, [](const Hit& a, const Hit& b) {
      return a.Distance != b.Distance ? a.Distance < b.Distance : a.Collider.InstanceId() < b.Collider.InstanceId();
    });
  }
  return hits.first(count);
}

std::span<ColliderRef> PhysicsWorld::Overlap(const Convex& shape, std::span<ColliderRef> colliders, LayerMask layers,
                                             Triggers triggers) {
  PlaceMoved();
  std::size_t count = 0;
  for (void* found : tree_.In(shape.Box())) {
    auto& collider = *static_cast<Collider*>(found);
    if (!IsWanted(collider, layers, triggers) || !collider.shape_->Overlaps(shape)) continue;
    Insert(colliders, count, ColliderRef(&collider),
           [](const ColliderRef& a, const ColliderRef& b) { return a.InstanceId() < b.InstanceId(); });
  }
  return colliders.first(count);
}

}  // namespace engine
