#pragma once
#include "engine/data/event.h"
#include "game/names.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Rides with the runner. Tells files of lane changes for which there is room.
class GetRunnerPawnLaneChanges final : public Component {
 public:
  static void Describe(TypeBuilder<GetRunnerPawnLaneChanges>& type) {
    type.Field("OnLaneChange", &GetRunnerPawnLaneChanges::OnLaneChange);
  }
  void OnStart() override;
  Event<LaneChangeDirection> OnLaneChange;
};

// Rides with the runner. Tells of a guard in the lane that the runner changes to.
class RunnerPawnEnemyDetector final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnEnemyDetector>& type);
  void OnStart() override;
  void CheckLaneForEnemy(bool isRight);

  Event<> OnEnemyEnter, OnEnemyToTheLeft, OnEnemyToTheRight;

 private:
  float MaxDistance_ = 3;  // metres ahead
  Ref<LayerMaskAsset> ObstacleLayerMask_;  // what may be a guard; null: everything
};

}  // namespace Vantor
