#pragma once
#include <string>

#include "engine/animation/animator.h"
#include "game/names.h"
#include "game/runner/runner_pawn.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Vantor {

// Passes on what the runner does to the camera, the lessons and others outside the runner's own classes. A component
// beside RunnerPawnExtension, and a service while it is enabled.
class RunnerPawnStatesHandler final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnStatesHandler>& type);

  Event<const IReadOnlyState&> OnRunnerPawnStateChanged;
  const IReadOnlyState* PreviousRunnerPawnState() const { return previousState_; }  // null before the first change

  Event<LaneChangeDirection> LaneChangeStarted;
  Event<> LaneChangeCompleted;
  bool IsChangingLanes() const { return isChangingLanes_; }
  // Direction of the current lane change, or of the last one.
  Ostrel::Nembra::RunnerMode::LaneChangeDirection LaneChangeDirection() const { return laneChangeDirection_; }
  Event<> OnExtraJumpPerformed;

  Event<const Damage&> OnDamageTaken;
  Event<bool> OnGroundEventChange;  // true: landed, false: left the ground
  Event<bool, Ostrel::Nembra::RunnerMode::LaneChangeDirection> OnRunnerTakingTurn;  // true: the turn begins
  Event<> OnRunnerTakingSharpTurn, OnAmountOfKicksModified;
  Event<bool> OnMaxLaneReached;

  Event<const std::string&> OnSegmentChanged;  // passes the name of the stretch
  Event<bool> IsRunnerNearJunction, IsRunnerNearPCM;  // raised at each new stretch; PCM: a choice of perks

  Animator* BackpackPetAnimController() const { return BackpackPet_.Get(); }  // null: worn gear has no move of its own
  void SetBackpackPetAnimController(Animator* pet) { BackpackPet_ = pet; }
  void TryPlayActionAnimBackPackPet();  // does nothing without a backpack pet

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  Routine WatchTheRoad();
  void RaiseSegmentChanged(const std::string& name);

  float TimeToCheckForNewSegment_ = 1;  // seconds
  Ref<Animator> BackpackPet_;  // a piece of gear, which moves when it pays coins

  const IReadOnlyState *currentState_ = nullptr, *previousState_ = nullptr;  // owned by the runner
  bool isChangingLanes_ = false;
  Ostrel::Nembra::RunnerMode::LaneChangeDirection laneChangeDirection_ =
      Ostrel::Nembra::RunnerMode::LaneChangeDirection::Left;
};

// A mark for scenes that try out effects of a runner. Does nothing.
class RunnerEffectTestingHelper final : public Component {};

}  // namespace Vantor
