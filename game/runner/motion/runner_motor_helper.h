#pragma once
#include "engine/math/bounds.h"
#include "engine/physics/collider.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class IRunnerPawn;
class IRunnerPawnCollidable;
class RunnerMotor;

// Questions about what lies around the runner, asked on contacts, not in every frame.
struct RunnerMotorHelper {
  // Where the row of holes that begins at the collider ends: the coordinate of the next solid piece of road along
  // trackForward. With checkForGroundY, a piece that lies higher does not count.
  static float GetGapChainMaxForward(Vec3 referencePoint, const Collider* initialCollider, Vec3 trackForward,
                                     bool checkForGroundY);
  static bool PawnColliderIntersectsBounds(const Bounds& bounds);  // touching counts; false without a runner

  // A swimming runner who touches a harmful obstacle is moved to a free lane beside it.
  static void FallbackSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor,
                                           const IRunnerPawnCollidable& pawnCollidable);
  static void ForceSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor);
};

}  // namespace Ostrel::Nembra::RunnerMode
