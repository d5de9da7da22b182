#pragma once
#include <string>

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

  // Moves a swimming runner who touches an AutoMovementActionHandler to a free lane beside it, unless one of the forced
  // moves is under way.
  static void FallbackSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor,
                                           const IRunnerPawnCollidable& pawnCollidable);
  static void ForceSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor);
  static void Log(const std::string& message);  // does nothing unless compiled with MOTOR_HELPER_LOGGING
};

}  // namespace Ostrel::Nembra::RunnerMode
