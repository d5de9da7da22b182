#pragma once
#include "framework/pools/object_pool_collection.h"

namespace Ostrel::Nembra::GameCore {

// Scene objects that come and go during a run: nobody destroys them one by one.
class GameObjectPoolCollection : public ObjectPoolCollection<SceneObject> {
 public:
  explicit GameObjectPoolCollection(bool keepTrackOfPoolUsage) : keepTrackOfPoolUsage_(keepTrackOfPoolUsage) {}

  using ObjectPoolCollection::GetInstanceOf;
  // Wakes there. Without a parent it stays below the one it has: at first, at the top of the scene.
  SceneObject& GetInstanceOf(SceneObject& sourceGameObject, Vec3 position, Quat rotation,
                             SceneObject* parent = nullptr);
  template <class T>
  T* GetInstanceOf(SceneObject& sourceGameObject, Vec3 position,
                   Quat rotation) {  // null when the copy has no such component
    return GetInstanceOf(sourceGameObject, position, rotation).template Find<T>();
  }

  void RecordUsage(const SceneObject& sourceGameObject);
  int GetPooledObjectCountInactive() const;
  int GetPooledObjectUsageCount() const;  // since the last clean-up

  // Empties the pools that hold more than twice as many idle copies as were used lately, once both totals are large.
  void ClearUnusedPools();

 private:
  friend class DebugPoolReporter;
  std::unique_ptr<Pool> DefaultPool(SceneObject& source) override;
  static constexpr int MinUsesToTriggerCleanup = 2048;
  std::unordered_map<std::int32_t, int> usageCount_;  // by source
  bool keepTrackOfPoolUsage_;
};

}  // namespace Ostrel::Nembra::GameCore
