#pragma once
#include <unordered_map>

#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// One pool for each source object. The collection remembers the source of each borrowed copy.
template <class T>
class ObjectPoolCollection {
 public:
  using Pool = IObjectPool<Ref<T>>;
  virtual ~ObjectPoolCollection() { Dispose(); }

  // A source without a pool gets one that returns copies unchanged, and active if they were.
  T& GetInstanceOf(T& sourceAsset) { return Lend(sourceAsset, PoolFor(sourceAsset).Get()); }

  // Destroys an object that was not borrowed here, or whose pool was deleted.
  void Release(T& objectInstance) {
    const auto source = sources_.find(objectInstance.InstanceId());
    if (source == sources_.end()) return Destroy(&objectInstance);
    const auto pool = pools_.find(source->second);
    if (pool == pools_.end()) {
      throw InvalidArgument(
          "The object provided to this method was one of the GameObjects used to create instances for a pool. This is "
          "not allowed. Are you sure you returned an instance of a GameObject from this pool group?");
    }
    pool->second->Release(&objectInstance);
    // A new search, since the return may have changed the map and made `source` invalid.
    if (auto record = sources_.extract(objectInstance.InstanceId())) spareRecords_.push_back(std::move(record));
  }

  void RegisterPoolFor(const Object& sourceObject, std::unique_ptr<Pool> objectPool) {
    if (!pools_.emplace(sourceObject.InstanceId(), std::move(objectPool)).second) {
      throw InvalidArgument(
          Format("An item with the same key has already been added. Key: {0}", sourceObject.InstanceId()));
    }
  }
  bool HasPoolForAsset(const Object& asset) const { return pools_.contains(asset.InstanceId()); }
  Pool* GetPoolForInstance(const Object& instance) const {  // null for an object that is not borrowed from here
    const auto source = sources_.find(instance.InstanceId());
    const auto pool = source == sources_.end() ? pools_.end() : pools_.find(source->second);
    return pool == pools_.end() ? nullptr : pool->second.get();
  }
  bool DeletePoolForAsset(std::int32_t key) {  // `key` is the instance id of the source
    const auto pool = pools_.find(key);
    if (pool == pools_.end()) return false;
    pool->second->Clear();
    pools_.erase(key);  // by key, since returns may have changed the map and made `pool` invalid
    std::erase_if(sources_, [key](const auto& entry) { return entry.second == key; });
    return true;
  }
  void Dispose() {
    for (const auto& [key, pool] : pools_) pool->Clear();
    pools_.clear();
    sources_.clear();
  }

 protected:
  Pool& PoolFor(T& source) {
    auto& pool = pools_[source.InstanceId()];
    if (!pool) pool = DefaultPool(source);
    return *pool;
  }
  T& Lend(const T& source, const Ref<T>& instance) {
    if (spareRecords_.empty()) {
      sources_[instance.InstanceId()] = source.InstanceId();
    } else {
      auto record = std::move(spareRecords_.back());
      spareRecords_.pop_back();
      record.key() = instance.InstanceId();
      record.mapped() = source.InstanceId();
      sources_.insert(std::move(record));
    }
    return *instance;
  }
  virtual std::unique_ptr<Pool> DefaultPool(T& source) {
    typename ObjectPool<Ref<T>>::Actions actions{
        .Create = [source = Ref<T>(&source)] { return Ref<T>(&Instantiate(*source)); },
        .OnDestroy = [](Ref<T>& instance) { Destroy(instance); }};
    auto pool =
        std::make_unique<ObjectPool<Ref<T>>>(std::move(actions), typename ObjectPool<Ref<T>>::Sizes{64, 2048, 0});
    pool->WillNotDestroyReturnedInstances = false;
    return pool;
  }

  std::unordered_map<std::int32_t, std::unique_ptr<Pool>> pools_;  // by the source's instance id

 private:
  using Sources = std::unordered_map<std::int32_t, std::int32_t>;
  Sources sources_;  // for each borrowed copy its source, by instance ids
  std::vector<Sources::node_type> spareRecords_;  // reused, so that borrowing allocates nothing
};

}  // namespace Ostrel::Nembra::GameCore
