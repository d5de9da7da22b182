#pragma once
#include "game/damage/damage.h"

namespace Ostrel::Nembra::RunnerMode {
class IRunnerPawn;
struct MotorCollisionInfo;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Enemies {

// The interface through which EnemyBody uses its brain.
class IEnemyBrain {
 public:
  virtual ~IEnemyBrain() = default;
  virtual void PerFrameUpdate() = 0;
  virtual void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) = 0;
  virtual void TakeDamage(Damage damage, bool showFX) = 0;
  virtual bool OutOfPlay() const = 0;
  virtual float HitPoints() const = 0;
  virtual float InitialHitPoints() const = 0;
  virtual int DebugIndex() const = 0;  // counts all guards since the start of the game; -1 in a pool
};

// The shared brain of all bodies in pools. It ignores all events and has full hit points.
class EnemyInactiveBrain final : public IEnemyBrain {
 public:
  static EnemyInactiveBrain SharedInstance;

  void PerFrameUpdate() override {}
  void HandlePawnColliderEntered(IRunnerPawn&, const MotorCollisionInfo&) override {}
  void TakeDamage(Damage, bool) override {}
  bool OutOfPlay() const override { return true; }
  float HitPoints() const override { return 1; }
  float InitialHitPoints() const override { return 1; }
  int DebugIndex() const override { return -1; }
};
inline constinit EnemyInactiveBrain EnemyInactiveBrain::SharedInstance;

}  // namespace Vantor::Enemies
