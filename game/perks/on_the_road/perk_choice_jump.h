#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/names.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::PerkChoice {

// A jump pad that throws the runner up to gifts in the air.
class PerkChoiceJumpPad final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<PerkChoiceJumpPad>& type);
  bool BlocksLaneChanging() const override { return BlocksLaneChanging_; }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

 private:
  float ForceJump_ = 20;  // height in metres
  bool BlocksLaneChanging_ = false;
  Event<> Used_;
};

// A trigger volume around gifts in the air. If the runner drops out of it, time runs faster until landing.
class CheckRunnerState final : public Component {
 public:
  static void Describe(TypeBuilder<CheckRunnerState>& type);
  void OnStart() override;
  void OnDisable() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

 private:
  Routine ListenToRunner();
  void OnPerkChoiceInterrupted();
  Routine CheckIfPlayerLanded();
  void SetTimeScale(float scale);

  float InterruptionSpeed_ = 4;  // time scale until the landing
  bool runnerInTrigger_ = false, isFast_ = false;
};

}  // namespace Vantor::PerkChoice
