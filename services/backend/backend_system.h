#pragma once
#include "engine/routines/task.h"

namespace services {

// One part of the backend, with this device's copy of what the player has there. Its tasks end after the copy shows the
// new state, and fail with a BackendError (refused) or Unreachable (no answer). A game finds each as a service of its
// own type:
//   auto& inventory = ServiceLocator::Current().Resolve<InventorySystem>();
//   co_await inventory.Grant({{"pet_mossmoth", 1}});
class BackendSystem : public engine::Object {
 public:
  virtual engine::Task<> Initialize() = 0;  // the first load; later ones refresh
  virtual engine::Task<> Refresh() = 0;  // reads all of it again
  virtual bool NeededToStart() const { return false; }  // without it there is no game
  bool IsInitialized() const { return initialized_; }

 protected:
  bool initialized_ = false;
};

}  // namespace services
