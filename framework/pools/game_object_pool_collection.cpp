/*
 * Lends pooled copies of scene objects at a given pose and empties pools that hold far more idle
 * copies than recent use calls for. A placed loan is counted if tracking is on, taken from the
 * pool of its source, and recorded by Lend so that Release finds the way back. The counts then
 * decide which pools ClearUnusedPools empties.
 */
#include "framework/pools/game_object_pool_collection.h"

#include "engine/log/log.h"
#include "framework/pools/game_object_pool.h"

namespace Ostrel::Nembra::GameCore {

SceneObject& GameObjectPoolCollection::GetInstanceOf(SceneObject& sourceGameObject, Vec3 position, Quat rotation,
                                                     SceneObject* parent) {
  RecordUsage(sourceGameObject);
  Pool& pool = PoolFor(sourceGameObject);
  if (auto* ours = dynamic_cast<GameObjectPool*>(&pool)) {
    return Lend(sourceGameObject, ours->Get(position, rotation, parent));
  }
  // The Get of other pools takes no pose, so here the copy can be placed only after it was taken.
  SceneObject& instance = Lend(sourceGameObject, pool.Get());
  if (parent) instance.SetParent(parent, Keep::LocalPose);
  instance.SetPose(position, rotation);
  return instance;
}

std::unique_ptr<GameObjectPoolCollection::Pool> GameObjectPoolCollection::DefaultPool(SceneObject& source) {
  return std::make_unique<PlainGameObjectPool>(source);
}

void GameObjectPoolCollection::RecordUsage(const SceneObject& sourceGameObject) {
  if (keepTrackOfPoolUsage_) ++usageCount_[sourceGameObject.InstanceId()];
}

int GameObjectPoolCollection::GetPooledObjectCountInactive() const {
  int count = 0;
  for (const auto& [source, pool] : pools_) count += pool->CountInactive();
  return count;
}

int GameObjectPoolCollection::GetPooledObjectUsageCount() const {
  int count = 0;
  for (const auto& [source, uses] : usageCount_) count += uses;
  return count;
}

void GameObjectPoolCollection::ClearUnusedPools() {
  if (!keepTrackOfPoolUsage_) {
    LogError(
        "[GameObjectPoolCollection] ClearUnusedPools() invoked but 'TrackUsage' is false, set to true in "
        "PoolCollection constructor. TrackUsage has been automatically enabled.");
    keepTrackOfPoolUsage_ = true;
    return;
  }
  if (GetPooledObjectUsageCount() < MinUsesToTriggerCleanup || GetPooledObjectCountInactive() < MinUsesToTriggerCleanup)
    return;
  for (const auto& [source, pool] : pools_) {
    const auto uses = usageCount_.find(source);
    // With 50 uses, 101 idle copies are cleared and 100 are kept. A source without an entry has 0
    // uses, so one idle copy is enough.
    if (pool->CountInactive() > 2 * (uses == usageCount_.end() ? 0 : uses->second)) pool->Clear();
  }
  // Reached only after a clean-up; below the thresholds the counts go on adding up.
  usageCount_.clear();
}

}  // namespace Ostrel::Nembra::GameCore
