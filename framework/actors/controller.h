#pragma once
#include <memory>

#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Somebody who decides what a pawn does: the player, a script, a cinematic.
template <class T>
class IController {
 public:
  virtual ~IController() = default;
  virtual bool Finished() const = 0;  // its work is done: the pawn drops it
  virtual T& Think(float deltaTime) = 0;  // the actions for this frame; the record stays the controller's
};

template <class T>
class IControllable {
 public:
  virtual ~IControllable() = default;
  virtual bool Paused() const = 0;
  virtual void SetPaused(bool paused) = 0;
  virtual IController<T>* Controller() const = 0;  // the one in charge, or null
  virtual void PushController(std::shared_ptr<IController<T>> controller) = 0;
};

}  // namespace Ostrel::Nembra::GameCore
