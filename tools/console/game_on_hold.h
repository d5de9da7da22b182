#pragma once
#include <memory>
#include <vector>

#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class InputActionsInstance;
}

namespace Vantor::Tools {

// Stops time and takes the player's keys and touches away for as long as it lives. Whatever was stopped or off before,
// by a lesson or a pause, is so again afterwards.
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
