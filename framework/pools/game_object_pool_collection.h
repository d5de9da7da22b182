#pragma once
#include "framework/pools/object_pool_collection.h"

namespace Ostrel::Nembra::GameCore {

// Pools of scene objects that appear and vanish during a run, and are reused instead of destroyed.
class GameObjectPoolCollection : public ObjectPoolCollection<SceneObject> {
 public:
  explicit GameObjectPoolCollection(bool keepTrackOfPoolUsage) : keepTrackOfPoolUsage_(keepTrackOfPoolUsage) {}

  using ObjectPoolCollection::GetInstanceOf;
  // The copy is placed before it is activated. Without a parent it stays below its current one; a new copy is at the
  // top of the scene.
  SceneObject& GetInstanceOf(SceneObject& sourceGameObject, Vec3 position, Quat rotation,
                             SceneObject* parent = nullptr);
  // Null when the copy has no such component.
  template <class T>
  T* GetInstanceOf(SceneObject& sourceGameObject, Vec3 position, Quat rotation) {
    return GetInstanceOf(sourceGameObject, position, rotation).template Find<T>();
  }

  void RecordUsage(const SceneObject& sourceGameObject);
  int GetPooledObjectCountInactive() const;
  int GetPooledObjectUsageCount() const;  // how many copies were taken since the last clean-up

  // Empties the pools whose idle copies are more than twice as many as were used lately, once both totals are large.
  void ClearUnusedPools();

 private:
  friend class DebugPoolReporter;
  std::unique_ptr<Pool> DefaultPool(SceneObject& source) override;
  static constexpr int MinUsesToTriggerCleanup = 2048;
  std::unordered_map<std::int32_t, int> usageCount_;  // how often each source was used, by its instance id
  bool keepTrackOfPoolUsage_;
};

}  // namespace Ostrel::Nembra::GameCore
