#pragma once
#include "engine/physics/collider.h"

namespace engine {

class CollisionMesh;

class BoxCollider final : public Collider {
 public:
  static void Describe(TypeBuilder<BoxCollider>& type);
  Vec3 Centre() const { return Centre_; }
  void SetCentre(Vec3 centre);
  Vec3 Size() const { return Size_; }
  void SetSize(Vec3 size);

 private:
  void Build(CollisionShape& shape) const override;
  Vec3 Centre_{0};  // metres from its object
  Vec3 Size_{1};  // metres, whole edges
};

class SphereCollider final : public Collider {
 public:
  static void Describe(TypeBuilder<SphereCollider>& type);
  Vec3 Centre() const { return Centre_; }
  void SetCentre(Vec3 centre);
  float Radius() const { return Radius_; }
  void SetRadius(float radius);

 private:
  void Build(CollisionShape& shape) const override;
  Vec3 Centre_{0};  // metres from its object
  float Radius_ = 0.5f;  // metres; follows the largest scale of its object
};

enum class Axis { X, Y, Z };

class CapsuleCollider final : public Collider {
 public:
  static void Describe(TypeBuilder<CapsuleCollider>& type);
  Vec3 Centre() const { return Centre_; }
  void SetCentre(Vec3 centre);
  Axis Direction() const { return Direction_; }
  void SetDirection(Axis axis);
  float Height() const { return Height_; }
  void SetHeight(float height);
  float Radius() const { return Radius_; }
  void SetRadius(float radius);

 private:
  void Build(CollisionShape& shape) const override;
  Vec3 Centre_{0};  // metres from its object
  Axis Direction_ = Axis::Y;  // the axis along which the capsule stands
  float Height_ = 2;  // metres from tip to tip; never less than a sphere
  float Radius_ = 0.5f;  // metres
};

class MeshCollider final : public Collider {
 public:
  static void Describe(TypeBuilder<MeshCollider>& type);
  Ref<CollisionMesh> Mesh() const { return Mesh_; }
  void SetMesh(Ref<CollisionMesh> mesh);
  bool Convex() const { return Convex_; }
  void SetConvex(bool convex);
  int CookingOptions() const { return CookingOptions_; }
  void SetCookingOptions(int options) { CookingOptions_ = options; }

 private:
  void Build(CollisionShape& shape) const override;
  Ref<CollisionMesh> Mesh_;  // null: the collider touches nothing
  bool Convex_ = false;  // true: the filled hull around the mesh takes the place of its triangles
  int CookingOptions_ = 0;  // kept for code that reads it
};

}  // namespace engine
