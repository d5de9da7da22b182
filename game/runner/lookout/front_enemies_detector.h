#pragma once
#include "engine/objects/scene_object.h"
#include "framework/tags/layer_mask_asset.h"
#include "game/names.h"

namespace Vantor {

// The zone ahead of the runner in which lessons and kicks look for obstacles, and what is in it now. All users share
// one asset.
class FrontEnemiesDetectorConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FrontEnemiesDetectorConfiguration>& type);

  bool PowerPickupInFront = false, EnemyInFront = false, ObstacleInFront = false;  // in the runner's lane
  bool EnemyInDiagonal = false;  // in a lane beside the runner's
  float DistanceToNearestObstacle = 0;  // metres, while there is one

  Vec3 Offset{0};  // metres from the runner's feet: to its right, up, ahead
  float MinDistance = 5, MaxDistance = 20;  // metres ahead
  Ref<LayerMaskAsset> LayerMask;
};

// Sits on the runner. Updates the configuration's results and the runner's HasEnemyInFront each frame.
class FrontEnemiesDetector final : public Component {
 public:
  static void Describe(TypeBuilder<FrontEnemiesDetector>& type) {
    type.Field("Configuration", &FrontEnemiesDetector::Configuration_);
  }
  void OnUpdate() override;
  void OnDisable() override { Forget(); }

 private:
  void Look();
  void Forget();
  Ref<FrontEnemiesDetectorConfiguration> Configuration_;
};

}  // namespace Vantor
