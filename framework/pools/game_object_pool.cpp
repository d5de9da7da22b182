/*
 * Wraps an ObjectPool with the handling that scene objects need. Both Get methods note the wanted
 * place and ask the pool, whose callbacks create a copy if needed, then reset, place and activate
 * it. Release runs the way back and drops damaged copies. Derived pools change single steps
 * through the virtual methods.
 */
#include "framework/pools/game_object_pool.h"

#include "engine/objects/renewal.h"

namespace Ostrel::Nembra::GameCore {

// The callbacks capture this, so a pool must stay at its address and must not be copied or moved.
GameObjectPool::GameObjectPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize,
                               int preallocate)
    : source_(&sourceAsset),
      sourceScale_(sourceAsset.LocalScale()),
      pool_({.Create = [this] { return Create(); },
             .OnGet = [this](Ref<SceneObject>& instance) { Take(*instance); },
             .OnRelease = [this](Ref<SceneObject>& instance) { TakeBack(*instance); },
             .OnDestroy = [this](Ref<SceneObject>& instance) { OnDestroyPoolObject(*instance); }},
            {.Capacity = defaultCapacity, .MaxSize = maxSize}) {
  pool_.WillNotDestroyReturnedInstances = false;
  pool_.RefusesDoubleReturns = collectionCheck;
  if (preallocate > 0) Preallocate(defaultCapacity);
}

// The base gets 0 for `preallocate`, or it would create `defaultCapacity` copies as well.
LookPool::LookPool(SceneObject& sourceAsset, bool collectionCheck, int defaultCapacity, int maxSize,
                   int preallocateSize)
    : GameObjectPool(sourceAsset, collectionCheck, defaultCapacity, maxSize, 0) {
  Preallocate(preallocateSize);
}

// Holds the copies until `count` are taken. Releasing each one at once would let the pool hand out
// the same copy again, and just one would be created. Idle copies are used first, so `count` is a
// total, not an addition.
void GameObjectPool::Preallocate(int count) {
  std::vector<Ref<SceneObject>> taken;
  while (static_cast<int>(taken.size()) < count) taken.push_back(Get());
  for (const Ref<SceneObject>& instance : taken) Release(instance);
}

Ref<SceneObject> GameObjectPool::Get() {
  // Removes any leftover place, so this copy keeps its own pose and parent.
  place_.reset();
  return pool_.Get();
}
Ref<SceneObject> GameObjectPool::Get(Vec3 position, Quat rotation, SceneObject* parent) {
  // Passed through a member because the pool's OnGet callback receives just the instance.
  place_ = {position, rotation, parent};
  return pool_.Get();
}

Ref<SceneObject> GameObjectPool::Create() {
  const Ref<SceneObject> instance = CreatePooledItem();
  // Runs after CreatePooledItem, so copies made by an override get a Renewal too.
  Renewal::AddTo(*instance, *source_);
  return instance;
}

// Resets and places the copy before it is activated, which runs its callbacks.
void GameObjectPool::Take(SceneObject& instance) {
  // Cleared first, since these callbacks may take further copies.
  const std::optional<Place> place = std::exchange(place_, std::nullopt);
  // A copy from PlainGameObjectPool may still be active here. Switching it off first keeps the
  // reset and the move from happening on an active object.
  instance.SetActive(false);
  if (const auto* renewal = instance.Find<Renewal>()) renewal->Renew();
  // The scale was read when the pool was built; later changes to the source's scale have no
  // effect.
  instance.SetLocalScale(sourceScale_);
  if (place && place->Parent) instance.SetParent(place->Parent, Keep::LocalPose);
  // Set after the parent, so that changing the parent cannot alter the requested pose.
  if (place) instance.SetPose(place->Position, place->Rotation);
  OnTakeFromPool(instance);
}

void GameObjectPool::TakeBack(SceneObject& instance) {
  // The hook runs before the check, so an override also sees copies that are then destroyed.
  OnReturnedToPool(instance);
  const auto* renewal = instance.Find<Renewal>();
  // A damaged copy is destroyed; the pool skips it from now on.
  if (renewal && !renewal->Whole()) OnDestroyPoolObject(instance);
}

// Starts inactive, so that Take can place the copy before its first activation.
Ref<SceneObject> GameObjectPool::CreatePooledItem() { return &InstantiateAsleep(*source_); }
void GameObjectPool::OnReturnedToPool(SceneObject& instance) { instance.SetActive(false); }
void GameObjectPool::OnTakeFromPool(SceneObject& instance) { instance.SetActive(true); }
void GameObjectPool::OnDestroyPoolObject(SceneObject& instance) { Destroy(&instance); }

}  // namespace Ostrel::Nembra::GameCore
