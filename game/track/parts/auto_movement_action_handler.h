#pragma once
#include <memory>
#include <optional>

#include "engine/objects/component.h"
#include "game/damage/damage_sender.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/parts/auto_movement_action_traits.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawnActionController;

// Whoever runs into the front of this gets hurt and is moved out of the way.
class AutoMovementActionHandler final : public Component, public IRunnerPawnCollidable {
 public:
  using CollisionDelegate = void (*)(const MotorCollisionInfo& info, AutoMovementActionHandler& handler,
                                     IRunnerPawn& pawn);
  // In place of what it does itself: the run forgives near misses.
  inline static constinit CollisionDelegate PawnCollisionDelegate = nullptr;

  void Setup(const AutoMovementActionTraits& traits);
  void HurtAndMove(IRunnerPawn& pawn) const;
  bool OnlyHurts() const { return !actionController_; }

  bool BlocksLaneChanging() const override { return true; }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

 private:
  std::optional<DamageSender> collisionDamageSender_;
  std::shared_ptr<RunnerPawnActionController> actionController_;  // null when it only hurts
};

}  // namespace Ostrel::Nembra::RunnerMode
