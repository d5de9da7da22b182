#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

template <class T>
class PooledObject;

// T is a pointer to the pooled object: a Ref, a unique_ptr or a plain pointer.
template <class T>
class IObjectPool {
 public:
  virtual ~IObjectPool() = default;
  virtual int CountInactive() const = 0;
  virtual void Clear() = 0;
  virtual T Get() = 0;
  virtual void Release(T object) = 0;

  PooledObject<T> Borrow() { return PooledObject<T>(Get(), *this); }  // the loan returns the object by itself
};

// An object that tells its pool when it can be reused.
class IPoolableObject {
 public:
  virtual ~IPoolableObject() = default;
  virtual Event<>& Finished() = 0;
};

// A borrowed object. It returns to its pool at the end of the scope, also after an exception.
template <class T>
class PooledObject {
 public:
  PooledObject() = default;
  PooledObject(T object, IObjectPool<T>& pool) : object_(std::move(object)), pool_(&pool) {}
  PooledObject(PooledObject&& other) noexcept
      : object_(std::move(other.object_)), pool_(std::exchange(other.pool_, nullptr)) {}
  PooledObject& operator=(PooledObject&& other) noexcept {
    if (this == &other) return *this;
    Dispose();
    object_ = std::move(other.object_);
    pool_ = std::exchange(other.pool_, nullptr);
    return *this;
  }
  ~PooledObject() { Dispose(); }

  explicit operator bool() const { return pool_ != nullptr; }
  auto& operator*() const { return *object_; }
  auto* operator->() const { return &*object_; }
  const T& Get() const { return object_; }

  void Dispose() {  // returns it early
    if (auto* pool = std::exchange(pool_, nullptr)) pool->Release(std::move(object_));
  }

 private:
  T object_{};
  IObjectPool<T>* pool_ = nullptr;
};

// Keeps objects for reuse. The one that was returned last is taken first.
template <class T>
class ObjectPool final : public IObjectPool<T> {
 public:
  struct Actions {
    std::function<T()> Create;  // required
    std::function<void(T&)> OnGet, OnRelease, OnDestroy;
  };
  struct Sizes {
    int Capacity = 10;  // memory reserved at the start
    int MaxSize = 10;  // most idle objects, if WillNotDestroyReturnedInstances is false
    int Preallocated = 0;  // objects created at once
  };

  explicit ObjectPool(Actions actions) : ObjectPool(std::move(actions), Sizes{}) {}
  ObjectPool(Actions actions, Sizes sizes) : actions_(std::move(actions)), maxSize_(sizes.MaxSize) {
    if (!actions_.Create) {
      throw NullArgument("The createPooledObject function cannot be null",
                         "The createPooledObject function cannot be null");
    }
    inactive_.reserve(std::max(sizes.Capacity, 0));
    PreAllocate(sizes.Preallocated);
  }
  ~ObjectPool() override { Clear(); }

  T Get() override {
    T object = TakeIdle();
    if (!object) {
      object = actions_.Create();
      ++countAll_;
    }
    TrackMaxAllocations();
    if (actions_.OnGet) actions_.OnGet(object);
    return object;
  }

  // Returns an object of this pool: once for each Get.
  void Release(T object) override {
    if (RefusesDoubleReturns && std::find(inactive_.begin(), inactive_.end(), object) != inactive_.end()) {
      throw InvalidOperation("An object was returned to its pool twice.");
    }
    if (actions_.OnRelease) actions_.OnRelease(object);
    if (WillNotDestroyReturnedInstances || CountInactive() < maxSize_) {
      inactive_.push_back(std::move(object));
    } else if (actions_.OnDestroy) {
      actions_.OnDestroy(object);
    }
    TrackMaxAllocations();
  }

  void PreAllocate(int count) {
    for (; count > 0; --count) {
      T object = actions_.Create();
      if (actions_.OnRelease) actions_.OnRelease(object);
      inactive_.push_back(std::move(object));
      ++countAll_;
    }
  }

  // Destroys the idle objects. Borrowed ones are not affected.
  void Clear() override {
    while (!inactive_.empty()) {
      T object = std::move(inactive_.back());
      inactive_.pop_back();  // before the object is destroyed, since that may return other objects
      if (actions_.OnDestroy && object) actions_.OnDestroy(object);
    }
    countAll_ = 0;
  }

  // Created since the start or the last Clear; also counts objects that were destroyed on their return.
  int CountAll() const { return countAll_; }
  int CountInactive() const override { return static_cast<int>(inactive_.size()); }
  int CountActive() const { return countAll_ - CountInactive(); }
  int LargestObjectsCount() const { return largest_; }  // the most objects that were ever idle at once
  void TrackMaxAllocations() { largest_ = std::max(largest_, CountInactive()); }

  bool WillNotDestroyReturnedInstances = true;
  bool RefusesDoubleReturns = false;  // searches all idle objects at each return
  bool WillWarnCapacityMultipleTimes = false;  // no warning is given yet
  int NearCapacityWarnLimit() const { return static_cast<int>(static_cast<float>(maxSize_) * 0.8f); }

 private:
  // Skips scene objects that were destroyed with their scene while they were idle.
  T TakeIdle() {
    while (!inactive_.empty()) {
      T object = std::move(inactive_.back());
      inactive_.pop_back();
      if (object) return object;
      --countAll_;
    }
    return T{};
  }

  Actions actions_;
  std::vector<T> inactive_;
  int maxSize_, countAll_ = 0, largest_ = 0;
};

}  // namespace Ostrel::Nembra::GameCore
