#pragma once
#include <optional>

#include "engine/objects/scene_object.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// Copies of one scene object: active and of its size when taken, inactive while idle. Whoever takes one gets what a
// fresh copy would be, whatever its last user did to it; only components and children that were added stay, to be found
// again.
class GameObjectPool : public IObjectPool<Ref<SceneObject>> {
 public:
  // A positive `preallocate` fills the pool with defaultCapacity copies.
  GameObjectPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize, int preallocate);

  Ref<SceneObject> Get() override;
  // Wakes there. Without a parent it stays below the one it has.
  Ref<SceneObject> Get(Vec3 position, Quat rotation, SceneObject* parent = nullptr);
  void Release(Ref<SceneObject> element) override { pool_.Release(element); }
  void Clear() override { pool_.Clear(); }
  int CountInactive() const override { return pool_.CountInactive(); }
  void Preallocate(int count);

 protected:
  // What a derived pool overrides is not yet in force while this one is constructed: it preallocates in its own
  // constructor.
  virtual Ref<SceneObject> CreatePooledItem();  // may be switched off still
  virtual void OnReturnedToPool(SceneObject& instance);
  virtual void OnTakeFromPool(SceneObject& instance);  // it stands in its place, and is switched off until now
  virtual void OnDestroyPoolObject(SceneObject& instance);

 private:
  struct Place {
    Vec3 Position;
    Quat Rotation;
    SceneObject* Parent;
  };
  Ref<SceneObject> Create();
  void Take(SceneObject& instance);
  void TakeBack(SceneObject& instance);

  std::optional<Place> place_;  // of the one that is being taken
  Ref<SceneObject> source_;
  Vec3 sourceScale_;
  ObjectPool<Ref<SceneObject>> pool_;
};

// For the looks of the track: preallocates exactly as many as it is told.
class LookPool final : public GameObjectPool {
 public:
  LookPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize, int preallocateSize);
};

// For sources that nobody made a pool for: what comes back stays as it is, switched on too.
class PlainGameObjectPool final : public GameObjectPool {
 public:
  explicit PlainGameObjectPool(SceneObject& sourceAsset)
      : GameObjectPool(sourceAsset, false, 64, 2048, 0), active_(sourceAsset.ActiveItself()) {}

 protected:
  void OnReturnedToPool(SceneObject& /*instance*/) override {}
  void OnTakeFromPool(SceneObject& instance) override { instance.SetActive(active_); }

 private:
  bool active_;
};

}  // namespace Ostrel::Nembra::GameCore
