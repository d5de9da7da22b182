/*
 * Forwards the whole collidable interface to one parent that is looked up at creation, so that
 * colliders on several child objects can answer as one.
 */
#pragma once
#include "engine/objects/scene_object.h"
#include "game/runner_pawn_collidable.h"

namespace Ostrel::Nembra::RunnerMode {

// Passes touches of the collider on the same object to the nearest IRunnerPawnCollidable above.
class CollidableChild final : public Component, public IRunnerPawnCollidable {
 public:
  // The search starts at the parent so that it cannot find this component, which is an
  // IRunnerPawnCollidable too and would then call itself without end.
  void OnCreate() override { Parent_ = Ref(Owner().Parent())->FindInParents<IRunnerPawnCollidable>(); }
  bool BlocksLaneChanging() const override { return Parent_->BlocksLaneChanging(); }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override {
    Parent_->HandlePawnColliderEntered(pawn, info);
  }
  void HandlePawnColliderStayed(IRunnerPawn& pawn) override { Parent_->HandlePawnColliderStayed(pawn); }
  void HandlePawnColliderExited(IRunnerPawn& pawn) override { Parent_->HandlePawnColliderExited(pawn); }

 private:
  Ref<IRunnerPawnCollidable> Parent_;
};

}  // namespace Ostrel::Nembra::RunnerMode
