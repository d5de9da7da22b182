#pragma once
#include <memory>
#include <optional>

#include "engine/data/event.h"
#include "engine/physics/collider.h"
#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_config.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

// The keystone on the road. It flies from the coin meter to a place ahead, clears it, and waits for the runner, who may
// choose a perk then. Whoever misses it meets it again.
class RelicPseudoEnemyBehaviour final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<RelicPseudoEnemyBehaviour>& type);
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  Event<> Thrown, OnRelicCollected;

 private:
  enum class RelicState { WaitingForSpawnPoint, JumpingToSpawnPoint, OnTrackAndActive, Collected };
  struct Place {
    Vec3 Position;
    Quat Rotation;  // along the road
  };

  void ResetToMeter();
  void SetWaiting(bool on);
  void TryToThrowAhead(const RunnerPawnExtension& runner);
  std::shared_ptr<SpawnPoint> FindSpawnPoint(const RunnerPawnExtension& runner) const;
  std::optional<Place> FindLaneSurface(const RunnerPawnExtension& runner) const;
  Routine JumpTo(Place place);
  void KillObjectsAround();

  float PassTriggerDistance_ = 3;  // metres behind the runner: then it comes again …
  float MinTimeBeforeRespawningRelic_ = 1;  // … after so many seconds
  float JumpDuration_ = 0.75f;  // seconds, at least a quarter
  float MinJumpDistance_ = 25, MaxJumpDistance_ = 75;  // metres ahead
  float MaxHeightDifference_ = 5;  // metres; of places in the runner's lane, which it prefers
  BoxAround KillBox_;  // guards and obstacles in it go
  Ref<Collider> Collider_;
  Ref<SceneObject> Beacon_;  // shows from afar where it waits; may be null

  RelicState state_ = RelicState::WaitingForSpawnPoint;
  std::shared_ptr<SpawnPoint> spawnPoint_;  // that it holds
  double passedAt_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
