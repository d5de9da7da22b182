#include "game/track/blueprints/segment_enemy_spawner_data.h"

#include "game/enemies/enemy_gameplay_manager.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor::Enemies {

void SegmentEnemySpawnerData::OnSegmentInstantiated(TrackBlueprintInstance& instance) {
  EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return;
  TrackSegment& segment = *instance.GetOrCreateTrackSegment();
  const SceneObject& root = *instance.BlueprintRoot();
  for (const Place& place : Points) {
    manager->RegisterNewSpawner(root.WorldPoint(place.Position), root.Rotation(), place.Guard, segment);
  }
}

}  // namespace Vantor::Enemies
