#pragma once
#include <memory>
#include <vector>

#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class InputActionsInstance;
}

namespace Vantor::Tools {

// Stops game time and the player's input while it exists. Stops by others, such as a lesson or a pause, stay in force.
class GameOnHold {
 public:
  GameOnHold();
  ~GameOnHold();
  GameOnHold(const GameOnHold&) = delete;

 private:
  bool stopsTime_ = false;
  std::vector<std::weak_ptr<InputActionsInstance>> switchedOff_;
};

}  // namespace Vantor::Tools
