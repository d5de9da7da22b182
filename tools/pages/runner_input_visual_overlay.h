#pragma once
#include <deque>
#include <string>

#include "game/names.h"
#include "game/track/runner/runner_pawn_actions.h"
#include "tools/pages/debug_runner_input_listener.h"

namespace Vantor::Tools {

// The player's latest actions, the newest at the bottom: an arrow for the swipe, and "Jump".
class RunnerInputVisualOverlay {
 public:
  explicit RunnerInputVisualOverlay(std::size_t count) : count_(count) {}

  // To be called in each frame for each requested action. Requests in consecutive frames count as one.
  void AddNewInputRecord(StandardRunnerAction action, DebugRunnerInputListener::InterpretedSwipe swipe,
                         std::uint64_t frame);
  std::string Text() const;
  void Clear() { lines_.clear(); }

 private:
  struct Line {
    StandardRunnerAction Action;
    DebugRunnerInputListener::InterpretedSwipe Swipe;
    std::uint64_t Frame;  // the last frame with this request
  };
  std::size_t count_;
  std::deque<Line> lines_;
};

}  // namespace Vantor::Tools
