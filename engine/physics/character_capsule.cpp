#include "engine/physics/character_capsule.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/objects/scene_object.h"
#include "engine/physics/collision_shape.h"
#include "engine/physics/physics_world.h"

namespace engine {

void CharacterCapsule::Describe(TypeBuilder<CharacterCapsule>& type) {
  type.Base<Collider>()
      .Field("Centre", &CharacterCapsule::Centre_)
      .Field("Height", &CharacterCapsule::Height_)
      .Field("Radius", &CharacterCapsule::Radius_)
      .Field("SkinWidth", &CharacterCapsule::SkinWidth_)
      .Field("StepHeight", &CharacterCapsule::StepHeight_)
      .Field("SlopeLimit", &CharacterCapsule::SlopeLimit_);
}

void CharacterCapsule::SetCentre(Vec3 centre) {
  Centre_ = centre;
  ShapeChanged();
}
void CharacterCapsule::SetHeight(float height) {
  Height_ = height;
  ShapeChanged();
}
void CharacterCapsule::SetRadius(float radius) {
  Radius_ = radius;
  ShapeChanged();
}

void CharacterCapsule::Build(CollisionShape& shape) const {
  shape.Solid = {.Centre = Point(Owner().Position()) + Point(Centre_), .Radius = Radius_};
  shape.Solid.Arms[1] = {0, std::max(Height_ / 2 - Radius_, 0.f), 0};
}

// One call of Move, for the capsule with its skin. While it stands, the skin touches the ground, and touching does not
// stop a move.
struct CharacterCapsule::Walk {
  const CharacterCapsule& Who;
  Convex Solid;
  float Walkable;  // y of the surface normal on the steepest ground that it can walk on

  std::optional<Hit> Ahead(Point way) const {
    Hit hit;
    const PhysicsWorld::Wanted solid{AllLayers, Triggers::Ignore, &Who, false};
    if (physics->Cast(Solid, Vec3(way), static_cast<float>(glm::length(way)), {&hit, 1}, solid).empty()) return {};
    return hit;
  }

  // Moves until something is in the way, and subtracts the distance covered from `way`.
  std::optional<Hit> Go(Point& way) {
    const double length = glm::length(way);
    const auto hit = Ahead(way);
    // Stops so many metres before the hit: rounding errors would otherwise add up and end inside the collider.
    constexpr double Hair = 1e-6;
    const Point gone = hit ? way * (std::max(hit->Distance - Hair, 0.0) / length) : way;
    Solid.Centre += gone;
    way -= gone;
    return hit;
  }

  // Lets colliders that have moved into the capsule push it out, unless it is too deep inside to tell which way is out.
  void StepAside() {
    ColliderRef touching[8];
    for (int i = 0; i < 4; ++i) {
      bool moved = false;
      for (const ColliderRef& other : physics->Overlap(Solid, touching, {AllLayers, Triggers::Ignore, &Who})) {
        moved |= physics->PushOut(Solid, *other);
      }
      if (!moved) return;
    }
  }

  void Slide(Point way) {
    Point former(0);
    for (int i = 0; i < 5 && glm::length(way) > 1e-5; ++i) {
      const auto hit = Go(way);
      if (!hit) return;
      Point normal = hit->Normal;
      if (normal.y >= Walkable) {  // keeps the horizontal speed on a slope
        way.y = std::max(way.y, -(normal.x * way.x + normal.z * way.z) / normal.y);
        former = normal;
        continue;
      }
      if (Climb(way)) return;
      const bool walksUp = way.y <= 0 && normal.x * way.x + normal.z * way.z < 0;
      // Too steep to walk up: counts as a vertical wall.
      if (walksUp && normal.y > 0) normal = glm::normalize(Point(normal.x, 0, normal.z));
      way -= normal * std::min(glm::dot(way, normal), 0.0);
      if (i > 0 && glm::dot(way, former) < 0) way = Corner(way, normal, former);
      former = normal;
    }
  }

  // Between two surfaces the capsule can only move along the line where they meet.
  static Point Corner(Point way, Point a, Point b) {
    const Point line = glm::cross(a, b);
    const double size = glm::dot(line, line);
    return size > 1e-9 ? line * (glm::dot(way, line) / size) : Point(0);
  }

  // Climbs a ledge: up, over and down again, if there is ground to stand on.
  bool Climb(Point way) {
    const Point over(way.x, 0, way.z);
    if (way.y > 0 || glm::length(over) < 1e-5 || Who.StepHeight_ <= 0) return false;
    Walk higher = *this;
    Point up(0, Who.StepHeight_, 0);
    higher.Go(up);
    const double climbed = higher.Solid.Centre.y - Solid.Centre.y;
    Point rest = over;
    higher.Go(rest);
    if (glm::length(rest) > 0.99 * glm::length(over)) return false;
    Point down(0, -climbed - 0.01, 0);
    const auto ground = higher.Go(down);
    if (!ground || ground->Normal.y < Walkable) return false;
    Solid = higher.Solid;
    return true;
  }
};

void CharacterCapsule::Move(Vec3 delta) {
  if (!ActiveAndEnabled()) return;
  CollisionShape shape;
  Build(shape);
  const Point start = shape.Solid.Centre;
  shape.Solid.Radius += SkinWidth_;
  Walk walk{*this, shape.Solid, std::cos(SlopeLimit_ * ToRadians)};
  walk.StepAside();
  walk.Slide(delta);
  const auto ground = delta.y <= 0 ? walk.Ahead({0, -std::max(SkinWidth_, 0.001f), 0}) : std::nullopt;
  grounded_ = ground && ground->Normal.y >= walk.Walkable;
  if (walk.Solid.Centre != start) Owner().SetPosition(Owner().Position() + Vec3(walk.Solid.Centre - start));
}

}  // namespace engine
