#pragma once
#include "engine/data/asset_link.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

struct PrototypeEnemySpawnerPartInstanceData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<PrototypeEnemySpawnerPartInstanceData>& type);

  // An EnemyConfig, which this folder does not know: the guard that stands here in every run. Empty: the run chooses
  // one, or none.
  AssetLink<DataAsset> EnemyToSpawn;
};

// A piece of a stretch where a guard may stand.
class PrototypeEnemySpawnerPartTemplate final : public PartTemplate {
 public:
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;
};

}  // namespace Ostrel::Nembra::RunnerMode
