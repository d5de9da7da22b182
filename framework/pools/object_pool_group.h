/*
 * Lends objects from pools chosen by key and takes them back without the key. Get notes in
 * origins_ which pool an object came from; Release looks that up, returns the object and removes
 * the note. A pool must be added before its key is used, since a missing one is an error and is
 * not created on demand.
 */
#pragma once
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/data/register.h"
#include "engine/text/format.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// One pool for each key. The group remembers the pool of each object that Get has given.
template <class TKey, class TPooledObject>
class ObjectPoolGroup {
 public:
  using Pool = ObjectPool<TPooledObject>;

  void Add(TKey key, std::unique_ptr<Pool> objectPool) {
    if (!objectPool) throw NullArgument("objectPool", "objectPool");
    if (HasPoolFor(key))
      throw InvalidArgument(Format("An item with the same key has already been added. Key: {0}", key));
    pools_.emplace(std::move(key), std::move(objectPool));
  }
  bool HasPoolFor(const TKey& key) const { return pools_.contains(key); }
  Pool& GetPool(const TKey& key) const {
    if (const auto found = pools_.find(key); found != pools_.end()) return *found->second;
    throw NotFound(Format("Did not contain a pool for key: {0}. Please add one to this group.", key));
  }

  TPooledObject Get(const TKey& key) {
    Pool& pool = GetPool(key);
    TPooledObject object = pool.Get();
    // An object lent by Borrow goes straight back to its pool, so an old entry may still be here;
    // the assignment overwrites it.
    origins_[object] = &pool;
    return object;
  }
  PooledObject<TPooledObject> Borrow(const TKey& key) {  // the loan returns the object to its pool by itself
    return PooledObject<TPooledObject>(Get(key), GetPool(key));
  }
  Pool& GetPoolForManagedObject(const TPooledObject& managedObject) const {
    if (const auto found = origins_.find(managedObject); found != origins_.end()) return *found->second;
    throw InvalidArgument(
        Format("Did not contain a pool this group knows to contain object: {0}. Did this object come from this pool "
               "group? ",
               TextOf(managedObject)));
  }
  void Release(TPooledObject objectToRelease) {
    // The entry is erased only after the pool has accepted the object, so it remains if the pool
    // throws. Once it is gone, a second Release of the same object throws InvalidArgument.
    GetPoolForManagedObject(objectToRelease).Release(objectToRelease);
    origins_.erase(objectToRelease);
  }
  void Dispose() {  // destroys the idle objects; borrowed ones can still be returned
    origins_.clear();
    for (auto& [key, pool] : pools_) {
      pool->Clear();
      // Only the unique_ptr moves, so the pool keeps its address and a PooledObject that points to
      // it can still return its object. The pool then lives as long as the group.
      disposed_.push_back(std::move(pool));
    }
    pools_.clear();
  }

 private:
  static std::string TextOf(const TPooledObject& object) {  // its name, or that of its class
    if constexpr (requires { object->Name(); }) {
      if (object) return object->Name();
    }
    // Also used for a null object: decltype does not evaluate `*object`, so nothing is
    // dereferenced.
    return std::string(NameOf<std::remove_cvref_t<decltype(*object)>>());
  }

  std::unordered_map<TKey, std::unique_ptr<Pool>> pools_;
  // The object itself is the key, so TPooledObject must be copyable and hashable.
  std::unordered_map<TPooledObject, Pool*> origins_;
  std::vector<std::unique_ptr<Pool>> disposed_;
};

}  // namespace Ostrel::Nembra::GameCore
