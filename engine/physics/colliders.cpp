/*
 * Turns the fields of each collider and the matrix of its object into a world-space
 * CollisionShape. Setters store the value first and then call ShapeChanged; the geometry itself is
 * worked out in Build, which starts from PlacedAt and adapts arms, radius or points to the kind of
 * collider.
 */
#include "engine/physics/colliders.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/objects/scene_object.h"
#include "engine/physics/collision_mesh.h"
#include "engine/physics/collision_shape.h"

namespace engine {

static constexpr std::pair<std::string_view, Axis> AxisNames[] = {{"X", Axis::X}, {"Y", Axis::Y}, {"Z", Axis::Z}};
EnumNames<Axis> NamesOf(Axis) { return AxisNames; }

// Each arm is the world vector of one local unit along an axis, so its length is the object's
// scale there. The 1 in the fourth place makes the object's position count for the centre.
static Convex PlacedAt(const SceneObject& object, Vec3 centre) {
  const glm::dmat4 toWorld(object.ToWorld());
  return {.Centre = Point(toWorld * glm::dvec4(centre, 1)), .Arms = glm::dmat3(toWorld)};
}

// ---- box ----

void BoxCollider::Describe(TypeBuilder<BoxCollider>& type) {
  type.Base<Collider>().Field("Centre", &BoxCollider::Centre_).Field("Size", &BoxCollider::Size_);
}
void BoxCollider::SetCentre(Vec3 centre) {
  Centre_ = centre;
  ShapeChanged();
}
void BoxCollider::SetSize(Vec3 size) {
  Size_ = size;
  ShapeChanged();
}
void BoxCollider::Build(CollisionShape& shape) const {
  shape.Solid = PlacedAt(Owner(), Centre_);
  // Arms reach from the centre to a face, hence the half: size 2 at scale 3 gives an arm of 3 and
  // an edge of 6 metres.
  for (int i = 0; i < 3; ++i) shape.Solid.Arms[i] *= Size_[i] / 2;
}

// ---- sphere ----

void SphereCollider::Describe(TypeBuilder<SphereCollider>& type) {
  type.Base<Collider>().Field("Centre", &SphereCollider::Centre_).Field("Radius", &SphereCollider::Radius_);
}
void SphereCollider::SetCentre(Vec3 centre) {
  Centre_ = centre;
  ShapeChanged();
}
void SphereCollider::SetRadius(float radius) {
  Radius_ = radius;
  ShapeChanged();
}
void SphereCollider::Build(CollisionShape& shape) const {
  const Convex placed = PlacedAt(Owner(), Centre_);
  // A sphere stays round under uneven scale by taking the largest: scales 1, 2 and 3 turn radius
  // 0.5 into 1.5.
  const double scale =
      std::max({glm::length(placed.Arms[0]), glm::length(placed.Arms[1]), glm::length(placed.Arms[2])});
  shape.Solid = {.Centre = placed.Centre, .Radius = Radius_ * scale};
}

// ---- capsule ----

void CapsuleCollider::Describe(TypeBuilder<CapsuleCollider>& type) {
  type.Base<Collider>()
      .Field("Centre", &CapsuleCollider::Centre_)
      .Field("Direction", &CapsuleCollider::Direction_)
      .Field("Height", &CapsuleCollider::Height_)
      .Field("Radius", &CapsuleCollider::Radius_);
}
void CapsuleCollider::SetCentre(Vec3 centre) {
  Centre_ = centre;
  ShapeChanged();
}
void CapsuleCollider::SetDirection(Axis axis) {
  Direction_ = axis;
  ShapeChanged();
}
void CapsuleCollider::SetHeight(float height) {
  Height_ = height;
  ShapeChanged();
}
void CapsuleCollider::SetRadius(float radius) {
  Radius_ = radius;
  ShapeChanged();
}
void CapsuleCollider::Build(CollisionShape& shape) const {
  const Convex placed = PlacedAt(Owner(), Centre_);
  // The order of the Axis values matters: they index the arms.
  const int along = static_cast<int>(Direction_);
  // Only the two axes across the capsule thicken it. For Y these are (1 + 1) % 3 = 2 and (1 + 2) %
  // 3 = 0.
  const double thickness =
      std::max(glm::length(placed.Arms[(along + 1) % 3]), glm::length(placed.Arms[(along + 2) % 3]));
  const double length = glm::length(placed.Arms[along]);
  shape.Solid = {.Centre = placed.Centre, .Radius = Radius_ * thickness};
  // The arm ends at the centre of the round cap, so the radius comes off the half height. Height 2
  // and radius 0.5, scaled by 3 along and 2 across, give radius 1 and arm 3 - 1 = 2, thus 6 metres
  // from tip to tip. A height below the diameter gives arm 0, a sphere; so does a length of 0,
  // which could not be divided by.
  if (length > 0)
    shape.Solid.Arms[along] = placed.Arms[along] / length * std::max(Height_ * length / 2 - shape.Solid.Radius, 0.0);
}

// ---- mesh ----

void MeshCollider::Describe(TypeBuilder<MeshCollider>& type) {
  type.Base<Collider>()
      .Field("Mesh", &MeshCollider::Mesh_)
      .Field("Convex", &MeshCollider::Convex_)
      .Field("CookingOptions", &MeshCollider::CookingOptions_);
}
void MeshCollider::SetMesh(Ref<CollisionMesh> mesh) {
  Mesh_ = mesh;
  ShapeChanged();
}
void MeshCollider::SetConvex(bool convex) {
  Convex_ = convex;
  ShapeChanged();
}
void MeshCollider::Build(CollisionShape& shape) const {
  // The arms stay whole here, as they carry the mesh's points into the world.
  shape.Solid = PlacedAt(Owner(), Zero);
  // Set on every build, so that a collider that gets its mesh later stops being empty.
  shape.Empty = !Mesh_ || Mesh_->Points().empty();
  if (shape.Empty) return;
  shape.Solid.Points = Mesh_->Points();
  // Without a Mesh, the shape is treated as one solid around all the points.
  shape.Mesh = Convex_ ? nullptr : Mesh_.Get();
}

}  // namespace engine
