#include "game/track/blueprints/segment_enemy_spawner_data.h"

#include "game/enemies/enemy_gameplay_manager.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor::Enemies {

void SegmentEnemySpawnerData::Place::Describe(TypeBuilder<Place>& type) {
  type.Field("Guard", &Place::Guard).Field("Position", &Place::Position);
}
void SegmentEnemySpawnerData::Describe(TypeBuilder<SegmentEnemySpawnerData>& type) {
  type.Field("Points", &SegmentEnemySpawnerData::Points);
}

void SegmentEnemySpawnerData::OnSegmentInstantiated(TrackBlueprintInstance& instance) {
  EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return;
  TrackSegment& segment = *instance.GetOrCreateTrackSegment();
  const SceneObject& root = *instance.BlueprintRoot();
  for (const Place& place : Points) {
    const AssetLink<EnemyConfig> guard(place.Guard.Key());
    manager->RegisterNewSpawner(root.WorldPoint(place.Position), root.Rotation(), guard, segment);
  }
}

}  // namespace Vantor::Enemies
