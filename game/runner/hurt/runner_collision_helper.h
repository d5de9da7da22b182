#pragma once
#include "game/names.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {
class AutoMovementActionHandler;
class RunnerPawn;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor {

// Who answers when the runner touches something, and which touches the game forgives since they were so close.
struct RunnerCollisionHelper {
  static MotorCollisionResponse HandleColliderEntered(RunnerPawn& runner, const MotorCollisionInfo& info);

  static bool IsGapObstacle(const RunnerPawn& runner, const Obstacle& obstacle);
  // The far side of a hole, the top of a thing in the way. Heights are forgiven in the air alone.
  static bool IsNearMissForObstacle(const RunnerPawn& runner, float maxForgiveHeight, const Hit& hit,
                                    const Obstacle& obstacle);
  static bool IsNearMissForGap(const RunnerPawn& runner, float gapForgiveDistance, const Hit& hit,
                               bool checkForSurfaceY);
  static bool IsNearMissForLaneBlocker(const RunnerPawn& runner, const Hit& hit);  // as its settings forgive
  static bool IsNearMissForLaneBlocker(const RunnerPawn& runner, float maxForgiveHeight, const Hit& hit);
  static std::optional<float> IsNearMissForLedge(const RunnerPawn& runner, const Hit& hit);  // the ledge's height

  // The runner ran into something to climb. Who almost jumped onto it stands on top.
  static void PawnCollidedWithAutoMovementLogic(const MotorCollisionInfo& info, AutoMovementActionHandler& crag,
                                                IRunnerPawn& pawn);
};

}  // namespace Vantor
