#pragma once
#include "engine/objects/scene_object.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// Copies of one scene object: active and of its size when taken, inactive while idle.
class GameObjectPool : public IObjectPool<Ref<SceneObject>> {
 public:
  // A positive `preallocate` fills the pool with defaultCapacity copies.
  GameObjectPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize, int preallocate);

  Ref<SceneObject> Get() override { return pool_.Get(); }
  void Release(Ref<SceneObject> element) override { pool_.Release(element); }
  void Clear() override { pool_.Clear(); }
  int CountInactive() const override { return pool_.CountInactive(); }
  void Preallocate(int count);

 protected:
  // What a derived pool overrides is not yet in force while this one is constructed: it preallocates in its own
  // constructor.
  virtual Ref<SceneObject> CreatePooledItem();
  virtual void OnReturnedToPool(SceneObject& instance);
  virtual void OnTakeFromPool(SceneObject& instance);
  virtual void OnDestroyPoolObject(SceneObject& instance);

 private:
  Ref<SceneObject> source_;
  Vec3 sourceScale_;
  ObjectPool<Ref<SceneObject>> pool_;
};

// For the looks of the track: preallocates exactly as many as it is told.
class LookPool final : public GameObjectPool {
 public:
  LookPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize, int preallocateSize);
};

}  // namespace Ostrel::Nembra::GameCore
