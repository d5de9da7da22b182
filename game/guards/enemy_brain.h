#pragma once
#include <memory>
#include <optional>

#include "engine/objects/scene_object.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_inactive_brain.h"
#include "game/guards/enemy_jump_context.h"
#include "game/guards/enemy_pickups.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

class EnemyBody;
class EnemyHealthBar;
struct PlayerAttackResponse;

// Why a guard was hurt; it goes with the damage. Only what the runner or a pet did is rewarded.
enum class EnemyDamagedReason { PlayerAttack, EndOfMovement, NoJumpAvailable, PassedBy, OtherEnemy, Environment };
// Where the blow came from, as the guard sees it; it goes with the damage.
enum class EnemyHitDirection { Back, Left, Right };

// Leads a guard through its life: it hides until the runner is near, appears, stands in the way, jumps, and gives up.
// Sits beside its body, who makes it.
class EnemyBrain final : public Component, public IEnemyBrain {
 public:
  enum class MovementMode {
    OutOfPlay,  // in its pool
    Hiding,  // high above its place
    Approaching,  // appears, and does nothing yet
    Threatening,  // hurts, and can be hurt
    Knockback,  // in the air
    Defeated
  };

  void Initialize(EnemyBody& body, std::shared_ptr<SpawnPoint> spawnPoint);
  void LeavePlay();
  void PerFrameUpdate() override;

  MovementMode MoveMode() const { return mode_; }
  bool OutOfPlay() const override { return mode_ == MovementMode::OutOfPlay; }
  bool IsThreatening() const { return mode_ == MovementMode::Threatening; }
  bool MayHurt() const;  // it threatens, and the runner has had time to see that
  float HitPoints() const override { return hitPoints_; }
  float InitialHitPoints() const override { return initialHitPoints_; }
  bool SurvivedHit() const { return hitPoints_ >= 1; }
  const std::shared_ptr<Enemies::SpawnPoint>& SpawnPoint() const { return spawnPoint_; }  // that it holds, or null
  void LinkSpawnPoint(std::shared_ptr<Enemies::SpawnPoint> point);  // frees the former one

  // Whether the runner will have seen it for long enough when he meets what leaves it after some seconds, at some
  // speed.
  bool LeavesTimeToReact(float seconds, float speed) const;
  void ShowThatItAttacks();  // what it does comes later

  // ---- hits ----
  void TakeDamage(Damage damage, bool showFX) override;  // only while it threatens
  void TakeBump(float damage);  // another guard was stronger: it is thrown ahead
  void GiveUp(EnemyDamagedReason reason);  // nobody gets anything for it
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  // ---- jumps; refused in the air and when it is beaten ----
  // To a free place, at least so far ahead of where the runner is; its usual distance when none is given.
  void DoKnockback(std::optional<float> distance = {}, bool sameLane = false);
  void JumpToSpawnPoint(std::shared_ptr<Enemies::SpawnPoint> point, EnemyJumpContext context = {});
  std::shared_ptr<Enemies::SpawnPoint> FindLandingPoint(float minimumDistance, bool sameLane,
                                                        Vec3 sideways = Vec3(0)) const;

  void PlayOptionalFX(Ref<FX> EnemyFXCollectionAsset::*effect, std::optional<Vec3> location = {}) const;

 private:
  void ChangeMode(MovementMode mode);

  // Coming.
  void HideOffTrack();
  void ReactToPlayerPosition(const RunnerPawnExtension& runner);
  void CountSecondsInSight();
  void Appear();
  Routine AppearInPlace();
  Routine FallFromTheSky();
  void HandlePass(const RunnerPawnExtension& runner, float distanceAhead);
  void MakeRoomFor(const RunnerPawnExtension& fallen);
  void DestroyObstaclesAroundSpawn();

  // Going.
  void OnHitPointsDepleted(const Damage& lastDamage);
  Routine BowOut(bool isBeaten, std::optional<EnemyHitDirection> from);
  void FlingAway(std::optional<EnemyHitDirection> from, float strength);
  void RewardRunner(RunnerPawnExtension& runner, const Damage& lastDamage);
  static void Pay(RunnerPawnExtension& runner, int coins, int petFood);

  // Meeting the runner.
  void MeleeAttackPawn(RunnerPawnExtension& runner, MeleeAttackState attack);
  void CheerBeside(const RunnerPawnExtension& runner);
  void OnHitByPawn(RunnerPawnExtension& runner, MeleeAttackState attack, Damage strike);
  const PlayerAttackResponse* ResponseTo(MeleeAttackState attack) const;  // null: the usual one
  void KnockbackOnSurvivedHit(Vec3 sideways);  // metres that the strike pushes it

  // In the air.
  void Jump(const EnemyJumpContext& context);
  Routine Fly(EnemyJumpContext context);
  void Land();
  std::optional<EnemyJumpContext> SeekTargetToBump(Vec3 sideways, float range) const;

  Ref<EnemyBody> body_;
  MovementMode mode_ = MovementMode::OutOfPlay;
  std::shared_ptr<Enemies::SpawnPoint> spawnPoint_;
  Vec3 place_{0};  // where it appears
  float hitPoints_ = 1, initialHitPoints_ = 1;
  bool hasShown_ = false;  // that it attacks, since it stands where it does
  bool isInSight_ = false;
  float secondsInSight_ = 0;  // since it came, or was thrown ahead; up to what is enough
  double lastLook_ = 0;  // seconds of game time
  bool wasPassed_ = false;  // since it stands where it does
  EnemyPickups pickups_;  // that it has gathered
  Ref<EnemyHealthBar> healthBar_;
};

}  // namespace Vantor::Enemies
