#pragma once
#include <memory>
#include <optional>

#include "engine/data/event.h"
#include "engine/physics/collider.h"
#include "framework/tags/layer_mask_asset.h"
#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_config.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

// The keystone. It flies from the coin meter to a place on the road ahead, removes guards and obstacles there, and
// opens a choice of perks when the runner touches it. If he misses it, it jumps ahead again.
class RelicPseudoEnemyBehaviour final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<RelicPseudoEnemyBehaviour>& type);
  static void SpawnRelicBehindPawn(SceneObject& original);  // at the coin meter beside the runner, from where it flies
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) override {
    HandlePawnColliderStayed(pawn);
  }
  void HandlePawnColliderStayed(IRunnerPawn& pawn) override;  // also if he gets up inside it

  Event<> Thrown, OnRelicCollected;

 private:
  enum class RelicState { WaitingForSpawnPoint, JumpingToSpawnPoint, OnTrackAndActive, Collected };
  struct Place {
    Vec3 Position;
    Quat Rotation;  // points along the road
  };

  void ResetToMeter();
  void SetWaiting(bool on);
  void TryToThrowAhead(const RunnerPawnExtension& runner);
  std::shared_ptr<SpawnPoint> FindSpawnPoint(const RunnerPawnExtension& runner) const;
  std::optional<Place> FindLaneSurface(const RunnerPawnExtension& runner) const;
  Routine JumpTo(Place place);
  void KillObjectsAround();

  float PassTriggerDistance_ = 3;  // metres behind the runner at which it counts as missed
  float MinTimeBeforeRespawningRelic_ = 1;  // seconds from then until it jumps ahead again
  float JumpDuration_ = 0.75f;  // seconds; at least 0.25
  float MinJumpDistance_ = 25, MaxJumpDistance_ = 75;  // metres ahead
  bool RequirePointIsVacant_ = true;  // false: also lands on guards, which its KillBox_ must then remove
  float MaxHeightDifference_ = 5;  // metres; only for places in the runner's lane, which are preferred
  BoxAround KillBox_;  // guards and obstacles in this box are removed
  Ref<LayerMaskAsset> KillBoxMask_;  // only those on these layers; null: on all
  Ref<Collider> Collider_;
  Ref<SceneObject> Beacon_;  // marks the keystone from afar

  RelicState state_ = RelicState::WaitingForSpawnPoint;
  std::shared_ptr<SpawnPoint> spawnPoint_;  // the keystone's place on the road
  double passedAt_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
