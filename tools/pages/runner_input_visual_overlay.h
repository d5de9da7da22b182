#pragma once
#include <deque>
#include <string>

#include "game/names.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace Vantor::Tools {

// The last things that the player asked of the runner, the newest at the bottom: an arrow, and "Jump".
class RunnerInputVisualOverlay {
 public:
  explicit RunnerInputVisualOverlay(std::size_t count) : count_(count) {}

  // Each action of a frame. One that is wished for in several frames on end has been asked for once.
  void AddNewInputRecord(StandardRunnerAction action, std::uint64_t frame);
  std::string Text() const;
  void Clear() { lines_.clear(); }

 private:
  struct Line {
    StandardRunnerAction Action;
    std::uint64_t Frame;  // the last in which it was wished for
  };
  std::size_t count_;
  std::deque<Line> lines_;
};

}  // namespace Vantor::Tools
