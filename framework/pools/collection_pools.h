#pragma once
#include <deque>
#include <unordered_set>
#include <vector>

#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// Temporary collections for code that runs in every frame. They are empty when borrowed, and keep their memory for the
// next use.
//   auto nodes = ListPool<LayoutNode*>::Get();
//   nodes->push_back(first);
// For the main thread only.
template <class TCollection>
class CollectionPool {
 public:
  using Loan = PooledObject<std::unique_ptr<TCollection>>;
  static Loan Get() { return Pool().Borrow(); }

  static ObjectPool<std::unique_ptr<TCollection>>& Pool() {
    static ObjectPool<std::unique_ptr<TCollection>> pool({
        .Create = [] { return std::make_unique<TCollection>(); },
        .OnRelease = [](std::unique_ptr<TCollection>& collection) { collection->clear(); },
    });
    return pool;
  }
};

template <class T>
using ListPool = CollectionPool<std::vector<T>>;
template <class T>
using HashSetPool = CollectionPool<std::unordered_set<T>>;  // do not iterate where the order matters
template <class T>
using QueuePool = CollectionPool<std::deque<T>>;
template <class T>
class StackPool : public CollectionPool<std::vector<T>> {};  // back() is the top

}  // namespace Ostrel::Nembra::GameCore
