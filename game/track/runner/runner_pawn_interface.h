#pragma once
#include "engine/errors/errors.h"
#include "game/damage/damageable.h"
#include "game/powers/active_powers.h"
#include "game/track/runner/runner_motor_interface.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Ostrel::Nembra::RunnerMode {

class ITrackLaneFollower;
struct MotorCollisionInfo;
struct ObstacleCollision;
class PowerPickup;
class RunnerMotorSettings;
class RunnerPawnActionsTimeoutSettings;
class RunnerPawnCoinMagnetizer;
class RunnerPawnSettings;
class TrackSegment;

// The runner, for code that acts on it: objects on the road, guards, the run. A service as long as the runner exists.
class IRunnerPawn : public IRunnerPawnStatus, public IDamageable, public IPowerUser {
 public:
  // Call once, before the first frame. Without timeouts each of the player's actions counts only in its own frame.
  virtual void Initialize(const RunnerPawnSettings& /*pawnSettings*/,
                          const RunnerPawnActionsTimeoutSettings* /*actionsTimeouts*/,
                          RunnerMotorSettings& /*motorSettings*/) {}
  virtual float LoadToAwake() const { return 0; }  // game time at which the runner was created
  virtual SceneObject& Transform() const = 0;  // the position is at the feet
  virtual RunnerMode::GroundInfo GroundInfo() const = 0;
  virtual void ForceRefreshGroundInfo() { throw NotImplemented("Each frame finds the ground anew"); }
  virtual float DistanceRanUpdateMultiplier() const { return 1; }  // metres counted for each metre run
  virtual void SetDistanceRanUpdateMultiplier(float /*multiplier*/) {}
  virtual bool IsSliding() const { return false; }
  virtual Ref<TrackSegment> GetCurrentTrackSegment() const = 0;
  virtual RunnerPawnCoinMagnetizer* CoinMagnetizer() const = 0;  // null if the runner has none
  virtual void SetTrackLaneFollower(std::shared_ptr<ITrackLaneFollower> follower) = 0;

  virtual void OnObstacleCollisionEntered(const ObstacleCollision& collision, const MotorCollisionInfo& info) = 0;
  virtual void OnObstacleCollisionStay(const ObstacleCollision& collision) = 0;  // called each frame
  virtual void CollectPowerPickup(PowerPickup& pickup) = 0;
  virtual void ForceJump(float height) = 0;  // `height` in metres; starts at once, in the air, too
  virtual void Cleanup() = 0;  // ends the powers
};

}  // namespace Ostrel::Nembra::RunnerMode
