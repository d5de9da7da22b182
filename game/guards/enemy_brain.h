#pragma once
#include <memory>
#include <optional>

#include "engine/objects/scene_object.h"
#include "engine/text/numbers.h"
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

// Why a guard was damaged; part of the damage's extension data. Only damage by the runner or a pet is rewarded.
enum class EnemyDamagedReason { PlayerAttack, EndOfMovement, NoJumpAvailable, PassedBy, OtherEnemy, Environment };
// From which side a guard was hit, as seen from the guard; part of the damage's extension data.
enum class EnemyHitDirection { Back, Left, Right };
constexpr float PushOf(EnemyHitDirection from) {  // 1 to the guard's right, -1 to its left, 0: straight back
  return from == EnemyHitDirection::Right ? 1 : from == EnemyHitDirection::Left ? -1 : 0;
}

// Controls a guard from hiding until the runner is near to appearing, standing in the way, jumping and giving up.
// EnemyBody creates it on its own object, unless the guard's template has a class derived from it there. EnemyConfig
// may name another brain.
class EnemyBrain : public Component, public IEnemyBrain {
 public:
  enum class MovementMode {
    OutOfPlay,  // waits in its pool
    Hiding,  // waits high above its place until the runner is near
    Approaching,  // appears; can't deal or take damage yet
    Threatening,  // stands in the runner's way; deals and takes damage
    Knockback,  // jumps to another place
    Defeated
  };

  static EnemyBrain& Of(SceneObject& guard);  // adds one if the guard's template has none
  void Initialize(EnemyBody& body, std::shared_ptr<SpawnPoint> spawnPoint) override;
  void LeavePlay();
  void PerFrameUpdate() override;

  MovementMode MoveMode() const { return mode_; }
  bool OutOfPlay() const override { return mode_ == MovementMode::OutOfPlay; }
  bool IsThreatening() const { return mode_ == MovementMode::Threatening; }
  bool MayHurt() const;  // whether the guard is threatening and the runner has had time to see it
  float HitPoints() const { return hitPoints_; }
  int GetCurrentHealth() const override { return ToInt32(hitPoints_); }
  int GetCurrentHealthMax() const override { return ToInt32(initialHitPoints_); }
  int DebugIndex() const override { return debugIndex_; }
  bool SurvivedHit() const { return hitPoints_ >= 1; }
  bool WasKilledByRunner() const override { return wasKilledByRunner_; }  // also true if his pet did it
  // Raise what the runner gets for defeating this guard.
  void AddCoinKillReward(int coins) { coinsForKill_ += coins; }
  void AddPetFoodKillReward(int food) { petFoodForKill_ += food; }
  EnemyPickups& Pickups() { return pickups_; }  // coins and berries that the guard has collected
  // The guard's place on the road, or null.
  const std::shared_ptr<Enemies::SpawnPoint>& SpawnPoint() const { return spawnPoint_; }
  void LinkSpawnPoint(std::shared_ptr<Enemies::SpawnPoint> point) override;  // frees the guard's previous place

  // Whether the runner will have seen this guard for long enough when he meets an attack that starts in `seconds` and
  // comes at `speed` (m/s).
  bool LeavesTimeToReact(float seconds, float speed) const;
  void ShowThatItAttacks();  // warns the player; the attack follows later

  // ---- hits ----
  void TakeDamage(Damage damage, bool showFX) override;  // ignored unless the guard is threatening
  struct BumpStrength {
    int Power;  // the guard with less power loses
    float Damage;  // hit points that the other guard loses in a defeat
  };
  // The loser takes damage and is knocked ahead. Returns whether this guard wins, as it also does with equal power.
  bool BumpInto(EnemyBrain& other, BumpStrength own, BumpStrength others);
  void GiveUp(EnemyDamagedReason reason);  // defeats the guard without any reward
  static bool IsMovingTarget(const SceneObject& target);  // whether it is a guard in the air or one that rushes
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  // ---- jumps; ignored in the air and after the defeat ----
  // Jumps to a free place at least this far ahead of the runner. By default the distance comes from its EnemyConfig.
  void DoKnockback(std::optional<float> distance = {}, bool sameLane = false, EnemyJumpContext context = {}) override;
  void JumpToSpawnPoint(const std::shared_ptr<Enemies::SpawnPoint>& point, EnemyJumpContext context = {}) override;
  virtual void JumpToSpawnPoint(const EnemyJumpContext& context);  // to the place that it names
  std::shared_ptr<Enemies::SpawnPoint> FindLandingPoint(float minimumDistance, bool sameLane,
                                                        Vec3 sideways = Vec3(0)) const;

  virtual void PlayOptionalFX(Ref<FX> EnemyFXCollectionAsset::*effect, std::optional<Vec3> location = {}) const;
  void PlayCollisionFX(std::optional<Bounds> dust = {}) const;  // after hitting other guards; dust rises in the box
  static void DebugLog(const std::string& message);  // only builds with ENEMY_LOGGING write it

 protected:
  // Brains of other guards override these, and usually call the original.
  EnemyBody& Body() const { return *body_; }
  virtual void ReactToPlayerPosition(const RunnerPawnExtension& runner);  // in each frame, except in the air
  virtual void OnProjectileLaunch();
  virtual void PlayDamageFX(float amount);
  virtual void OnHitPointsDepleted(const Damage& lastDamage);
  virtual void ReportKilledToAnalytics(bool byPet);
  virtual void Jump(const EnemyJumpContext& context);
  virtual Routine PlayJumpAnimationOverTime(EnemyJumpContext context);

 private:
  void ChangeMode(MovementMode mode);

  // Appearing
  void HideOffTrack();
  void CountSecondsInSight();
  void Appear();
  Routine Approach();  // the guard falls to its place, unless it stands there already
  void HandlePass(const RunnerPawnExtension& runner);
  void DestroyObstaclesAroundSpawn();

  // Defeat
  Routine PlayDefeat(std::optional<EnemyHitDirection> from);  // from: empty if no blow of the runner beat the guard
  void FlingAway(EnemyHitDirection from, float strength);
  void RewardRunner(RunnerPawnExtension& runner, const Damage& lastDamage);
  static void Pay(RunnerPawnExtension& runner, int coins, int petFood);

  // Contact with the runner
  void MeleeAttackPawn(RunnerPawnExtension& runner, MeleeAttackState attack);
  void OnHitByPawn(RunnerPawnExtension& runner, MeleeAttackState attack, Damage strike);
  const PlayerAttackResponse* ResponseTo(MeleeAttackState attack) const;  // null: the default response
  void KnockbackOnSurvivedHit(Damage damage, Vec3 sideways);  // sideways: direction and metres of the push

  void TakeBump(float damage, EnemyBody& by);

  // Jumps
  void Land();
  std::optional<EnemyJumpContext> SeekTargetToBump(Vec3 sideways, float range) const;

  inline static constinit int nextDebugIndex_ = 0;

  Ref<EnemyBody> body_;
  int debugIndex_ = -1;
  MovementMode mode_ = MovementMode::OutOfPlay;
  std::shared_ptr<Enemies::SpawnPoint> spawnPoint_;
  Vec3 place_{0};  // where the guard appears
  float hitPoints_ = 1, initialHitPoints_ = 1;
  bool hasShown_ = false;  // whether the guard has warned of an attack from its current place
  bool isInSight_ = false;
  // Total time in which the guard was in sight at its current place. Counts only up to the required time.
  float secondsInSight_ = 0;
  double lastLook_ = 0;  // seconds of game time
  bool wasPassed_ = false;  // whether the runner has passed the guard's current place
  bool wasKilledByRunner_ = false;
  int coinsForKill_ = 0, petFoodForKill_ = 0;  // without what the guard has collected
  EnemyPickups pickups_;
  Ref<EnemyHealthBar> healthBar_;
};

}  // namespace Vantor::Enemies
