#pragma once
#include <memory>

#include "engine/math/bounds.h"
#include "engine/objects/component.h"

namespace engine {

class PhysicsMaterial;
class RigidBody;
struct CollisionShape;

// A solid, or a trigger: a volume that only reports what is inside. Queries find both, except those that are disabled
// or whose object is inactive. When a trigger touches another collider, and one of the two belongs to a RigidBody or is
// a character capsule, the components of both objects get OnTriggerEnter, OnTriggerStay and OnTriggerExit.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;
  static void Describe(TypeBuilder<Collider>& type);

  bool IsTrigger() const { return IsTrigger_; }
  void SetTrigger(bool on) { IsTrigger_ = on; }
  Ref<PhysicsMaterial> Material() const { return Material_; }
  void SetMaterial(Ref<PhysicsMaterial> material) { Material_ = material; }
  float ContactOffset() const { return ContactOffset_; }
  void SetContactOffset(float metres) { ContactOffset_ = metres; }

  Bounds WorldBounds() const;  // also valid while disabled
  Vec3 ClosestPoint(Vec3 point) const;  // the point itself when it lies inside
  RigidBody* AttachedBody() const;  // the body on the same object or on the nearest parent with one; null: none

  void OnEnable() override;
  void OnDisable() override;
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }

 protected:
  void ShapeChanged();
  virtual void Build(CollisionShape& shape) const = 0;
  virtual bool MovesByItself() const { return false; }

 private:
  friend class PhysicsWorld;
  bool IsTrigger_ = false;  // lets everything through and reports it
  Ref<PhysicsMaterial> Material_;  // may be null
  float ContactOffset_ = 0.01f;  // metres; kept for code that reads it, queries do not use it
  std::unique_ptr<CollisionShape> shape_;
};

}  // namespace engine
