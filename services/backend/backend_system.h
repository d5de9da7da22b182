#pragma once
#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "services/backend/backend_error.h"

namespace services {

// One part of the backend, with this device's copy of the player's data there. Its tasks end after the copy shows the
// new state, and fail with a BackendError (refused) or Unreachable (no answer). The game finds each part by its type:
//   auto& inventory = Services().Resolve<InventorySystem>();
//   co_await inventory.Grant({{"pet_mossmoth", 1}});
class BackendSystem : public engine::Object {
 public:
  virtual engine::Task<> Initialize() = 0;  // loads the data for the first time
  virtual engine::Task<> Refresh() = 0;  // loads all of it again
  engine::Task<> RefreshIfReachable() {  // leaves the copy as it is while the backend is out of reach
    try {
      co_await Refresh();
    } catch (const Unreachable&) {
    }
  }
  bool IsInitialized() const { return initialized_; }

 protected:
  bool initialized_ = false;
};

// A part that tells its observers of every change, in the same frame.
template <class TSystem>
class ObservedSystem : public BackendSystem {
 public:
  // Calls `changed` at once, then after every change, until the owner is destroyed.
  template <class T>
  void Observe(T* owner, void (T::*changed)(TSystem&)) {
    changed_.Add(owner, changed);
    (owner->*changed)(static_cast<TSystem&>(*this));
  }
  template <class T>
  void StopObserving(T* owner, void (T::*changed)(TSystem&)) {
    changed_.Remove(owner, changed);
  }

 protected:
  engine::Event<TSystem&> changed_;
};

}  // namespace services
