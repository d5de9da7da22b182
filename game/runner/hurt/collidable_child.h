#pragma once
#include "engine/objects/scene_object.h"
#include "game/runner_pawn_collidable.h"

namespace Ostrel::Nembra::RunnerMode {

// Passes touches of the collider on the same object to the nearest IRunnerPawnCollidable above.
class CollidableChild final : public Component, public IRunnerPawnCollidable {
 public:
  void OnCreate() override {
    if (SceneObject* parent = Owner().Parent()) Parent_ = parent->FindInParents<IRunnerPawnCollidable>();
  }
  bool BlocksLaneChanging() const override { return Parent_ && Parent_->BlocksLaneChanging(); }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override {
    if (Parent_) Parent_->HandlePawnColliderEntered(pawn, info);
  }
  void HandlePawnColliderStayed(IRunnerPawn& pawn) override {
    if (Parent_) Parent_->HandlePawnColliderStayed(pawn);
  }
  void HandlePawnColliderExited(IRunnerPawn& pawn) override {
    if (Parent_) Parent_->HandlePawnColliderExited(pawn);
  }

 private:
  Ref<IRunnerPawnCollidable> Parent_;
};

}  // namespace Ostrel::Nembra::RunnerMode
