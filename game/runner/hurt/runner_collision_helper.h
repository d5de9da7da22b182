#pragma once
#include <functional>

#include "game/names.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {
class AutoMovementActionHandler;
class RunnerPawn;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor {

// A touch that each RunnerCollisionProcessor may change and passes on. The game has no such function yet.
struct RunnerPawnCollisionData {
  RunnerPawn* Runner = nullptr;
  MotorCollisionInfo Info;
  Ref<engine::Collider> Collider;
  Hit RayHit;
  Vec3 HitNormal{0};
  IRunnerPawnCollidable* Collidable = nullptr;  // what was touched
  bool AbortCollisionHandling = false;
  MotorCollisionResponse Response;
  bool ShouldStumble = false, ShouldSkipAscend = false;
};
using RunnerCollisionProcessor = std::function<RunnerPawnCollisionData(RunnerPawnCollisionData)>;

// Passes the runner's touches to the objects that he has touched, and tells which touches are forgiven.
struct RunnerCollisionHelper {
  static MotorCollisionResponse HandleColliderEntered(RunnerPawn& runner, const MotorCollisionInfo& info);

  static bool IsGapObstacle(const RunnerPawn& runner, const Obstacle& obstacle);
  // Whether the far edge of a hole, or in the air the top of an obstacle, was missed by less than maxForgiveHeight
  // metres.
  static bool IsNearMissForObstacle(const RunnerPawn& runner, float maxForgiveHeight, const Hit& hit,
                                    const Obstacle& obstacle);
  static bool IsNearMissForGap(const RunnerPawn& runner, float gapForgiveDistance, const Hit& hit,
                               bool checkForSurfaceY);
  // Uses ObstacleMissForgivenessHeight from the runner's settings.
  static bool IsNearMissForLaneBlocker(const RunnerPawn& runner, const Hit& hit);
  static bool IsNearMissForLaneBlocker(const RunnerPawn& runner, float maxForgiveHeight, const Hit& hit);
  // Returns the height of the ledge, or nothing if the runner did not nearly reach it.
  static std::optional<float> IsNearMissForLedge(const RunnerPawn& runner, const Hit& hit);

  // The runner climbs the obstacle that he has run into. After a jump that almost reached the top he stands on it at
  // once.
  static void PawnCollidedWithAutoMovementLogic(const MotorCollisionInfo& info, AutoMovementActionHandler& handler,
                                                IRunnerPawn& pawn);
};

}  // namespace Vantor
