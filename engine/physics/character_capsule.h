#pragma once
#include "engine/physics/collider.h"

namespace engine {

// An upright capsule that walks: it slides along solid colliders and climbs small ledges. It is a solid collider
// itself, which neither turns nor scales with its object.
class CharacterCapsule final : public Collider {
 public:
  static void Describe(TypeBuilder<CharacterCapsule>& type);

  void Move(Vec3 delta);  // moves its object by so many metres, as far as there is room
  // Whether its last move ended on walkable ground. Always false after a move with a positive y.
  bool Grounded() const { return grounded_; }

  Vec3 Centre() const { return Centre_; }
  void SetCentre(Vec3 centre);
  float Height() const { return Height_; }
  void SetHeight(float height);
  float Radius() const { return Radius_; }
  void SetRadius(float radius);
  float SkinWidth() const { return SkinWidth_; }
  void SetSkinWidth(float width) { SkinWidth_ = width; }

 private:
  void Build(CollisionShape& shape) const override;
  bool MovesByItself() const override { return true; }

  struct Walk;
  Vec3 Centre_{0};  // metres from its object
  float Height_ = 2;  // metres from tip to tip; never less than a sphere
  float Radius_ = 0.5f;  // metres
  float SkinWidth_ = 0.01f;  // metres that it keeps from what it touches
  float StepHeight_ = 0.3f;  // metres of the highest ledge that it climbs without a jump
  float SlopeLimit_ = 45;  // degrees of the steepest ground that it stands on
  bool grounded_ = false;
};

}  // namespace engine
