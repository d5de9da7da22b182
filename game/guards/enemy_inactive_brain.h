#pragma once
#include <memory>
#include <optional>

#include "game/damage/health_publisher.h"
#include "game/guards/enemy_jump_context.h"

namespace Ostrel::Nembra::RunnerMode {
class IRunnerPawn;
struct MotorCollisionInfo;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Enemies {

// The interface through which EnemyBody uses its brain.
class IEnemyBrain : public IHealthPublisher {
 public:
  virtual void Initialize(EnemyBody& body, std::shared_ptr<SpawnPoint> spawnPoint) = 0;
  virtual void PerFrameUpdate() = 0;
  virtual void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) = 0;
  virtual void TakeDamage(Damage damage, bool showFX) = 0;
  virtual void LinkSpawnPoint(std::shared_ptr<SpawnPoint> point) = 0;
  virtual int DebugIndex() const = 0;  // counts all guards since the start of the game; -1 in a pool
  virtual bool OutOfPlay() const = 0;
  virtual void DoKnockback(std::optional<float> distance, bool sameLane, EnemyJumpContext context) = 0;
  virtual void JumpToSpawnPoint(const std::shared_ptr<SpawnPoint>& point, EnemyJumpContext context) = 0;
  virtual bool WasKilledByRunner() const = 0;
};

// The shared brain of all bodies in pools. It ignores all events and has full hit points.
class EnemyInactiveBrain final : public IEnemyBrain {
 public:
  static EnemyInactiveBrain SharedInstance;

  void Initialize(EnemyBody&, std::shared_ptr<SpawnPoint>) override {}
  void PerFrameUpdate() override {}
  void HandlePawnColliderEntered(IRunnerPawn&, const MotorCollisionInfo&) override {}
  void TakeDamage(Damage, bool) override {}
  void LinkSpawnPoint(std::shared_ptr<SpawnPoint>) override {}
  int DebugIndex() const override { return -1; }
  bool OutOfPlay() const override { return true; }
  void DoKnockback(std::optional<float>, bool, EnemyJumpContext) override {}
  void JumpToSpawnPoint(const std::shared_ptr<SpawnPoint>&, EnemyJumpContext) override {}
  bool WasKilledByRunner() const override { return false; }
  int GetCurrentHealth() const override { return 1; }
  int GetCurrentHealthMax() const override { return 1; }
};
inline constinit EnemyInactiveBrain EnemyInactiveBrain::SharedInstance;

}  // namespace Vantor::Enemies
