// Stand-in: nobody runs along behind shells yet.
#pragma once
#include "game/names.h"

namespace Vantor::Pets {

// The pet whose shells take hits. One for each run.
class TurtleGameplayManager {
 public:
  static TurtleGameplayManager* ActiveInstance() { return active_; }  // or null

  TurtleGameplayManager() { active_ = this; }
  TurtleGameplayManager(const TurtleGameplayManager&) = delete;
  TurtleGameplayManager& operator=(const TurtleGameplayManager&) = delete;
  virtual ~TurtleGameplayManager() {
    if (active_ == this) active_ = nullptr;
  }

  virtual bool IsActive() const = 0;  // there are shells left
  virtual void Activate(int initialCharges) = 0;  // shells
  virtual void Deactivate(bool alsoDestroyShells) = 0;

 private:
  inline static constinit TurtleGameplayManager* active_ = nullptr;
};

}  // namespace Vantor::Pets
