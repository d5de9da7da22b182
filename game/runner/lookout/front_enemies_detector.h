#pragma once
#include "engine/objects/scene_object.h"
#include "framework/tags/layer_mask_asset.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawn;
}

namespace Vantor {

// What lies ahead of the runner, for lessons and kicks. The zone is authored; what is in it now is shared by all who
// hold this.
class FrontEnemiesDetectorConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FrontEnemiesDetectorConfiguration>& type);

  bool PowerPickupInFront = false, EnemyInFront = false, ObstacleInFront = false;  // in the runner's lane
  bool EnemyInDiagonal = false;  // in a lane beside it
  float DistanceToNearestObstacle = 0;  // metres, while there is one

  Vec3 Offset{0};  // metres from the runner's feet: to its right, up, ahead
  float MinDistance = 5, MaxDistance = 20;  // metres ahead
  Ref<LayerMaskAsset> LayerMask;  // what counts; none: everything
};

// Beside the runner: keeps the above up to date while it is switched on, and tells the runner of guards.
class FrontEnemiesDetector final : public Component {
 public:
  static void Describe(TypeBuilder<FrontEnemiesDetector>& type) {
    type.Field("Configuration", &FrontEnemiesDetector::Configuration_);
  }
  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { Forget(); }

 private:
  void Look();
  void Forget();
  Ref<FrontEnemiesDetectorConfiguration> Configuration_;
  Ref<RunnerPawn> Runner_;
};

}  // namespace Vantor
