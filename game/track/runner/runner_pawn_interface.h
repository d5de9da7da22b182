#pragma once
#include "game/damage/damageable.h"
#include "game/powers/active_powers.h"
#include "game/track/runner/runner_motor_interface.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Ostrel::Nembra::RunnerMode {

class ITrackLaneFollower;
struct MotorCollisionInfo;
struct ObstacleCollision;
class PowerPickup;
class RunnerPawnCoinMagnetizer;
class TrackSegment;

// The runner, for code that acts on it: objects on the road, guards, the run. A service as long as the runner exists.
class IRunnerPawn : public IRunnerPawnStatus, public IDamageable, public IPowerUser {
 public:
  virtual SceneObject& Transform() const = 0;  // the position is at the feet
  virtual RunnerMode::GroundInfo GroundInfo() const = 0;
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
