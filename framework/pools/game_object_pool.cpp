#include "framework/pools/game_object_pool.h"

namespace Ostrel::Nembra::GameCore {

GameObjectPool::GameObjectPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize,
                               int preallocate)
    : source_(&sourceAsset),
      sourceScale_(sourceAsset.LocalScale()),
      pool_({.Create = [this] { return CreatePooledItem(); },
             .OnGet = [this](Ref<SceneObject>& instance) { OnTakeFromPool(*instance); },
             .OnRelease = [this](Ref<SceneObject>& instance) { OnReturnedToPool(*instance); },
             .OnDestroy = [this](Ref<SceneObject>& instance) { OnDestroyPoolObject(*instance); }},
            {.Capacity = defaultCapacity, .MaxSize = maxSize}) {
  pool_.WillNotDestroyReturnedInstances = false;
  pool_.RefusesDoubleReturns = collectionCheck;
  if (preallocate > 0) Preallocate(defaultCapacity);
}

LookPool::LookPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize,
                   int preallocateSize)
    : GameObjectPool(sourceAsset, collectionCheck, defaultCapacity, maxSize, 0) {
  Preallocate(preallocateSize);
}

void GameObjectPool::Preallocate(int count) {
  std::vector<Ref<SceneObject>> taken;
  while (static_cast<int>(taken.size()) < count) taken.push_back(Get());
  for (const Ref<SceneObject>& instance : taken) Release(instance);
}

Ref<SceneObject> GameObjectPool::CreatePooledItem() { return &Instantiate(*source_); }
void GameObjectPool::OnReturnedToPool(SceneObject& instance) { instance.SetActive(false); }
void GameObjectPool::OnTakeFromPool(SceneObject& instance) {
  instance.SetLocalScale(sourceScale_);
  instance.SetActive(true);
}
void GameObjectPool::OnDestroyPoolObject(SceneObject& instance) { Destroy(&instance); }

}  // namespace Ostrel::Nembra::GameCore
