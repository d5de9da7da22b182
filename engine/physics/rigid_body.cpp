/*
 * Moves a body by its velocities in each physics step, without looking for obstacles, and
 * describes its fields by name. Enabling or disabling it makes the physics world place the
 * colliders below again, which is when they join or leave the list of moving ones.
 */
#include "engine/physics/rigid_body.h"

#include <glm/geometric.hpp>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"

namespace engine {

static constexpr std::pair<std::string_view, BodyInterpolation> Interpolations[] = {
    {"None", BodyInterpolation::None},
    {"Interpolate", BodyInterpolation::Interpolate},
    {"Extrapolate", BodyInterpolation::Extrapolate}};
// The parameter has no name because only its type matters: it selects this overload.
static EnumNames<BodyInterpolation> NamesOf(BodyInterpolation) { return Interpolations; }

static constexpr std::pair<std::string_view, BodyDetection> Detections[] = {
    {"Discrete", BodyDetection::Discrete},
    {"Continuous", BodyDetection::Continuous},
    {"ContinuousDynamic", BodyDetection::ContinuousDynamic},
    {"ContinuousSpeculative", BodyDetection::ContinuousSpeculative}};
static EnumNames<BodyDetection> NamesOf(BodyDetection) { return Detections; }

// The quoted names are separate from the members, so renaming a member leaves its described name
// unchanged.
void RigidBody::Describe(TypeBuilder<RigidBody>& type) {
  type.Field("Velocity", &RigidBody::Velocity)
      .Field("IsKinematic", &RigidBody::IsKinematic)
      .Field("UseGravity", &RigidBody::UseGravity)
      .Field("AngularVelocity", &RigidBody::AngularVelocity)
      .Field("Mass", &RigidBody::Mass)
      .Field("Drag", &RigidBody::Drag)
      .Field("AngularDrag", &RigidBody::AngularDrag)
      .Field("CentreOfMass", &RigidBody::CentreOfMass)
      .Field("InertiaTensor", &RigidBody::InertiaTensor)
      .Field("InertiaTensorRotation", &RigidBody::InertiaTensorRotation)
      .Field("CollisionDetection", &RigidBody::CollisionDetection)
      .Field("Interpolation", &RigidBody::Interpolation)
      .Field("Constraints", &RigidBody::Constraints)
      .Field("FreezeRotation", &RigidBody::FreezeRotation)
      .Field("MaxAngularVelocity", &RigidBody::MaxAngularVelocity)
      .Field("MaxDepenetrationVelocity", &RigidBody::MaxDepenetrationVelocity)
      .Field("SleepThreshold", &RigidBody::SleepThreshold)
      .Field("SolverIterations", &RigidBody::SolverIterations)
      .Field("SolverVelocityIterations", &RigidBody::SolverVelocityIterations);
}

// The colliders below this object have gained or lost their body, so physics has to look at them again.
static void Recount(const SceneObject& object) {
  for (const Collider* collider : object.FindAllInChildren<Collider>()) collider->Owner().WatchMoves();
}
// Both directions do the same, since placing a collider asks anew whether it has a body.
void RigidBody::OnEnable() { Recount(Owner()); }
void RigidBody::OnDisable() { Recount(Owner()); }

void RigidBody::OnPhysicsStep() {
  // Returns before gravity is added, so no speed builds up while the body is kinematic.
  if (IsKinematic) return;
  const float step = Time::PhysicsStep();
  // Speed changes before position: from rest with a step of 0.02 s, the body reaches 0.1962 m/s
  // and falls 0.003924 m in the first step.
  if (UseGravity) Velocity += Gravity * step;
  if (Velocity != Zero) Owner().SetPosition(Owner().Position() + Velocity * step);
  // The test for a turn above 0 also guards the division that makes the axis.
  if (const float turn = Length(AngularVelocity); turn > 0 && !FreezeRotation) {
    // The new turn stands on the left, so it is about the world's axes. At 3.1416 radians per
    // second, a step of 0.02 s turns by 3.6 degrees.
    Owner().SetRotation(AngleAxis(turn * step * ToDegrees, AngularVelocity / turn) * Owner().Rotation());
  }
}

}  // namespace engine
