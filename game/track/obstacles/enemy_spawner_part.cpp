/*
 * Registers a place on the track where an enemy can be spawned, once the look of the piece there
 * is complete. The base template finishes the look first, then its position and rotation, the
 * configured enemy and the segment go to the enemy manager.
 */
#include "game/track/obstacles/enemy_spawner_part.h"

#include "engine/log/log.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/track/parts/part_instance.h"

namespace Ostrel::Nembra::RunnerMode {

void PrototypeEnemySpawnerPartInstanceData::Describe(TypeBuilder<PrototypeEnemySpawnerPartInstanceData>& type) {
  type.Field("EnemyToSpawn", &PrototypeEnemySpawnerPartInstanceData::EnemyToSpawn);
}

void PrototypeEnemySpawnerPartTemplate::LookInstanceComplete(SceneObject& look, PartInstance& part,
                                                             const std::vector<PartColliderCreator*>* colliderCreators,
                                                             TrackSegment& segment) const {
  using namespace Vantor::Enemies;
  PartTemplate::LookInstanceComplete(look, part, colliderCreators, segment);
  using Data = PrototypeEnemySpawnerPartInstanceData;
  // Warns only if the piece carries data of another type; a piece without specific data passes
  // silently. In both cases the code goes on.
  if (part.InitData.PartSpecificInitData && !part.InitData.GetPartSpecificInitDataAs<Data>()) {
    LogWarning("Spawner '" + look.Name() +
                   "' of type 'PrototypeEnemySpawnerPartTemplate' not configured correctly: missing spawner data on "
                   "this part in the source segment blueprint asset",
               &look);
  }
  EnemyGameplayManager* const guards = EnemyGameplayManager::Instance();
  // The field links to a plain DataAsset, so the typed link is built anew from its key.
  const AssetLink<EnemyConfig> guard(part.InitData.SpecificDataOrDefaults<Data>().EnemyToSpawn.Key());
  if (guards) guards->RegisterNewSpawner(look.Position(), look.Rotation(), guard, segment);
}

}  // namespace Ostrel::Nembra::RunnerMode
