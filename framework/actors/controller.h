#pragma once
#include <memory>

#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Decides what a pawn does: the player, a script, a cinematic.
template <class T>
class IController {
 public:
  virtual ~IController() = default;
  virtual bool Finished() const = 0;  // true: the pawn removes the controller
  virtual T& Think(float deltaTime) = 0;  // the actions for this frame; the controller owns the record
};

template <class T>
class IControllable {
 public:
  virtual ~IControllable() = default;
  virtual bool Paused() const = 0;
  virtual void SetPaused(bool paused) = 0;
  virtual IController<T>* Controller() const = 0;  // the latest one that has not finished; null: none
  virtual void PushController(std::shared_ptr<IController<T>> controller) = 0;
};

}  // namespace Ostrel::Nembra::GameCore
