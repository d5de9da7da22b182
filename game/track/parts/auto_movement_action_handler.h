#pragma once
#include <memory>
#include <optional>

#include "engine/objects/component.h"
#include "game/damage/damage_sender.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/parts/auto_movement_action_traits.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawnActionController;

// Damages runners who run into the front of this object, and may move them out of the way.
class AutoMovementActionHandler final : public Component, public IRunnerPawnCollidable {
 public:
  using CollisionDelegate = void (*)(const MotorCollisionInfo& info, AutoMovementActionHandler& handler,
                                     IRunnerPawn& pawn);
  // If set, it is called instead of HurtAndMove, so that the run can forgive touches.
  inline static constinit CollisionDelegate PawnCollisionDelegate = nullptr;

  void Setup(const AutoMovementActionTraits& traits);
  void HurtAndMove(IRunnerPawn& pawn) const;

  bool BlocksLaneChanging() const override { return true; }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

 private:
  std::optional<DamageSender> collisionDamageSender_;
  std::shared_ptr<RunnerPawnActionController> actionController_;  // null if the object only damages
};

}  // namespace Ostrel::Nembra::RunnerMode
