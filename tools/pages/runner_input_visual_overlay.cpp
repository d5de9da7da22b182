/*
 * Keeps a short queue of the latest actions and turns it into rich text, oldest first. A request
 * that goes on over several frames only renews the frame number of its line, so it stays one line
 * however long it lasts.
 */
#include "tools/pages/runner_input_visual_overlay.h"

#include <algorithm>

namespace Vantor::Tools {

using SwipeMade = DebugRunnerInputListener::InterpretedSwipe;

static std::string_view IconOf(SwipeMade swipe) {
  switch (swipe) {
    case SwipeMade::Left: return R"(<sprite="icons/arrow_left">)";
    case SwipeMade::Right: return R"(<sprite="icons/arrow_right">)";
    case SwipeMade::Up: return R"(<sprite="icons/arrow_up">)";
    case SwipeMade::Down: return R"(<sprite="icons/arrow_down">)";
    case SwipeMade::None: break;
  }
  return "";
}

void RunnerInputVisualOverlay::AddNewInputRecord(StandardRunnerAction action, SwipeMade swipe, std::uint64_t frame) {
  // In frame 11 a line last renewed in frame 10 still counts, and one from frame 9 does not.
  // Adding 1 on the left, not subtracting it on the right, avoids an unsigned wrap at frame 0.
  const auto before =
      std::ranges::find_if(lines_, [&](const Line& line) { return line.Action == action && line.Frame + 1 >= frame; });
  if (before != lines_.end()) {
    before->Frame = frame;
    return;
  }
  lines_.push_back({action, swipe, frame});
  // One line is added at a time, so dropping one is enough to keep the limit.
  if (lines_.size() > count_) lines_.pop_front();
}

std::string RunnerInputVisualOverlay::Text() const {
  std::string text;
  for (const Line& line : lines_) {
    text.append(IconOf(line.Swipe)).append(" ").append(NameOfEnum(line.Action)).append("\n");
  }
  return text;
}

}  // namespace Vantor::Tools
