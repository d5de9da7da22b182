/*
 * Keeps a list of guards in step with the base class's list of points, where the same index means
 * the same place. When a copy of a stretch is made, each point becomes a spawner in the world.
 * Without an enemy manager nothing is registered.
 */
#include "game/track/blueprints/segment_enemy_spawner_data.h"

#include "game/enemies/enemy_gameplay_manager.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor::Enemies {

void SegmentEnemySpawnerData::Place::Describe(TypeBuilder<Place>& type) {
  type.Field("Guard", &Place::Guard).Field("Position", &Place::Position);
}
void SegmentEnemySpawnerData::Describe(TypeBuilder<SegmentEnemySpawnerData>& type) {
  type.Base<AbstractPositionListExtension>().Field("Entries", &SegmentEnemySpawnerData::Entries_);
}

AssetLink<DataAsset> SegmentEnemySpawnerData::GetSpawnerConfig(int index) const {
  return index >= 0 && index < std::ssize(Entries_) ? Entries_[index] : AssetLink<DataAsset>();
}
void SegmentEnemySpawnerData::InsertPayload(int index, const AssetLink<DataAsset>& payload) {
  if (index < 0) return;
  // Fills the gap with empty links first. With 3 points and 1 entry, a guard added at index 3
  // makes the list 3 long, then 4, and so stays beside its point.
  if (index > std::ssize(Entries_)) Entries_.resize(index);
  Entries_.insert(Entries_.begin() + index, payload);
}
void SegmentEnemySpawnerData::RemovePayloadAt(int index) {
  if (index >= 0 && index < std::ssize(Entries_)) Entries_.erase(Entries_.begin() + index);
}

void SegmentEnemySpawnerData::OnSegmentInstantiated(TrackBlueprintInstance& instance) {
  EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return;
  TrackSegment& segment = *instance.GetOrCreateTrackSegment();
  const SceneObject& root = *instance.BlueprintRoot();
  for (int i = 0; i < GetPointCount(); ++i) {
    // The same key under the type that the manager takes; a place without an entry passes an empty
    // link.
    const AssetLink<EnemyConfig> guard(GetSpawnerConfig(i).Key());
    manager->RegisterNewSpawner(root.WorldPoint(GetPoint(i)), root.Rotation(), guard, segment);
  }
}

}  // namespace Vantor::Enemies
