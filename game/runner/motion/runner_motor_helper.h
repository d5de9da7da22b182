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
  // Where the holes end that begin at the collider: how far the next solid piece of road lies along trackForward, from
  // the middle of the world. With checkForGroundY, a piece that lies higher does not count.
  static float GetGapChainMaxForward(Vec3 referencePoint, const Collider* initialCollider, Vec3 trackForward,
                                     bool checkForGroundY);
  static bool PawnColliderIntersectsBounds(const Bounds& bounds);  // touching counts; false without a runner

  // For a runner in the water who ran into something that only hurts: on to a lane beside, if one is free.
  static void FallbackSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor,
                                           const IRunnerPawnCollidable& pawnCollidable);
  static void ForceSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor);
};

}  // namespace Ostrel::Nembra::RunnerMode
