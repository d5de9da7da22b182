#pragma once
#include "engine/data/event.h"
#include "game/names.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Raises an event for each lane change that has room, for templates. On the runner.
class GetRunnerPawnLaneChanges final : public Component {
 public:
  static void Describe(TypeBuilder<GetRunnerPawnLaneChanges>& type) {
    type.Field("OnLaneChange", &GetRunnerPawnLaneChanges::OnLaneChange);
  }
  void OnStart() override;
  Event<LaneChangeDirection> OnLaneChange;
};

// Reports a guard in the lane that the runner changes to. On the runner.
class RunnerPawnEnemyDetector final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnEnemyDetector>& type);
  void OnStart() override;
  void CheckLaneForEnemy(bool isRight);

  Event<> OnEnemyEnter, OnEnemyToTheLeft, OnEnemyToTheRight;

 private:
  float MaxDistance_ = 3;  // metres ahead
  Ref<LayerMaskAsset> ObstacleLayerMask_;  // layers of guards
};

}  // namespace Vantor
