#pragma once
#include <optional>

#include "engine/objects/scene_object.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// Copies of one scene object: active when taken, inactive while idle. A copy is reset when it is taken again, whatever
// was done to it. Only components and children that were added stay, so that users can find them again.
class GameObjectPool : public IObjectPool<Ref<SceneObject>> {
 public:
  // `preallocate` above 0 creates `defaultCapacity` copies at once.
  GameObjectPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize, int preallocate);

  Ref<SceneObject> Get() override;
  // The copy is placed before it is activated. Without a parent it stays below its current one.
  Ref<SceneObject> Get(Vec3 position, Quat rotation, SceneObject* parent = nullptr);
  void Release(Ref<SceneObject> element) override { pool_.Release(element); }
  void Clear() override { pool_.Clear(); }
  int CountInactive() const override { return pool_.CountInactive(); }
  void Preallocate(int count);

 protected:
  // Overrides of a derived pool do not work yet while this constructor runs, so a derived pool preallocates in its own.
  virtual Ref<SceneObject> CreatePooledItem();  // the copy may still be inactive
  virtual void OnReturnedToPool(SceneObject& instance);
  virtual void OnTakeFromPool(SceneObject& instance);  // called after the copy was placed; activates it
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

  std::optional<Place> place_;  // where the copy that is being taken will stand
  Ref<SceneObject> source_;
  Vec3 sourceScale_;
  ObjectPool<Ref<SceneObject>> pool_;
};

// For the looks of the track: creates exactly `preallocateSize` copies.
class LookPool final : public GameObjectPool {
 public:
  LookPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize, int preallocateSize);
};

// For sources without a pool of their own: returned copies stay unchanged and active.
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
