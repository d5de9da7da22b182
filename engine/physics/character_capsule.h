#pragma once
#include "engine/math/bounds.h"
#include "engine/objects/component.h"

namespace engine {

// Moves an upright capsule through the world: it slides along solid colliders and steps up small ledges. Others find it as a
// solid collider.
class CharacterCapsule final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterCapsule>& type);

  void Move(Vec3 delta);  // moves its object
  // Whether it stands on something after its last move. Never after a move that was asked to go up.
  bool Grounded() const { return grounded_; }
  Bounds WorldBounds() const;

  Vec3 Centre() const { return Centre_; }
  void SetCentre(Vec3 centre);
  float Height() const { return Height_; }
  void SetHeight(float height);
  float Radius() const { return Radius_; }
  void SetRadius(float radius);
  float SkinWidth() const { return SkinWidth_; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  Vec3 Centre_{0};           // metres from its object
  float Height_ = 2;         // metres from tip to tip
  float Radius_ = 0.5f;      // metres
  float SkinWidth_ = 0.01f;  // metres that it keeps from what it touches
  float StepHeight_ = 0.3f;  // metres of the highest ledge that it climbs
  float SlopeLimit_ = 45;    // degrees of the steepest slope that it climbs
  bool grounded_ = false;
};

}  // namespace engine
