#pragma once
#include <string>

#include "engine/animation/animator.h"
#include "game/names.h"
#include "game/runner/runner_pawn.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Vantor {

class RunnerPawnExtension;

// What the runner does, told to those that are no part of the runner, above all to the camera. Sits beside the runner
// and is a service while it is switched on.
class RunnerPawnStatesHandler final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnStatesHandler>& type);

  Event<const IReadOnlyState&> OnRunnerPawnStateChanged;
  const IReadOnlyState* PreviousRunnerPawnState() const { return previousState_; }  // null before the second one

  Event<LaneChangeDirection> LaneChangeStarted;
  Event<> LaneChangeCompleted;
  bool IsChangingLanes() const { return isChangingLanes_; }
  // Of the current or last one.
  Ostrel::Nembra::RunnerMode::LaneChangeDirection LaneChangeDirection() const { return laneChangeDirection_; }
  Event<> OnExtraJumpPerformed;

  Event<const Damage&> OnDamageTaken;
  Event<bool> OnGroundEventChange;  // on the ground again, or not any more
  Event<bool, Ostrel::Nembra::RunnerMode::LaneChangeDirection> OnRunnerTakingTurn;  // begins or ends, and to which side
  Event<> OnRunnerTakingSharpTurn, OnAmountOfKicksModified;
  Event<bool> OnMaxLaneReached;

  Event<const std::string&> OnSegmentChanged;  // the name of the stretch
  Event<bool> IsRunnerNearJunction, IsRunnerNearPCM;  // told at each new stretch; the latter is a choice of perks

  void TryPlayActionAnimBackPackPet();  // nothing without such a pet

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  void ListenToExtension(RunnerPawnExtension& pawn);
  Routine WatchTheRoad();
  void TellOfSegment(const std::string& name);

  float TimeToCheckForNewSegment_ = 1;  // seconds
  Ref<Animator> BackpackPet_;

  const IReadOnlyState *currentState_ = nullptr, *previousState_ = nullptr;  // the pawn's own
  bool isChangingLanes_ = false;
  Ostrel::Nembra::RunnerMode::LaneChangeDirection laneChangeDirection_ =
      Ostrel::Nembra::RunnerMode::LaneChangeDirection::Left;
};

}  // namespace Vantor
