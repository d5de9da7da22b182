#pragma once
#include "engine/math/vector.h"
#include "engine/objects/component.h"

namespace engine {

enum class BodyInterpolation { None, Interpolate, Extrapolate };
enum class BodyDetection { Discrete, Continuous, ContinuousDynamic, ContinuousSpeculative };

// Marks what moves: triggers report only contacts with a body or a character capsule. The body moves by its velocity,
// through everything. Only the first four fields have an effect; the others are kept for code that reads or copies
// them.
class RigidBody final : public Component {
 public:
  static void Describe(TypeBuilder<RigidBody>& type);

  Vec3 Velocity{0};  // metres per second
  bool IsKinematic = false;  // stays where it is placed, whatever its velocity
  bool UseGravity = false;  // true: the body falls
  Vec3 AngularVelocity{0};  // radians per second about the axes of the world

  float Mass = 1;  // kilogrammes
  float Drag = 0;  // share of its speed lost in a second
  float AngularDrag = 0.05f;  // share of its turning lost in a second
  Vec3 CentreOfMass{0};  // metres from its object
  Vec3 InertiaTensor{1};
  Quat InertiaTensorRotation = NoRotation;
  BodyDetection CollisionDetection = BodyDetection::Discrete;
  BodyInterpolation Interpolation = BodyInterpolation::None;
  int Constraints = 0;  // a bit for each axis that it may not move along or turn about
  bool FreezeRotation = false;
  float MaxAngularVelocity = 7;  // radians per second
  float MaxDepenetrationVelocity = 10;  // metres per second
  float SleepThreshold = 0.005f;  // energy a kilogramme below which it rests
  int SolverIterations = 6;
  int SolverVelocityIterations = 1;

  void OnEnable() override;
  void OnDisable() override;
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }
  void OnPhysicsStep() override;
};

}  // namespace engine
