#include "tools/pages/runner_input_visual_overlay.h"

#include <algorithm>

namespace Vantor::Tools {

static std::string_view ArrowOf(StandardRunnerAction action) {
  using enum StandardRunnerAction;
  switch (action) {
    case ChangeLaneLeft: return "←";
    case ChangeLaneRight: return "→";
    case Jump:
    case DoubleJump: return "↑";
    case Slide:
    case FastFall: return "↓";
    default: return "";
  }
}

void RunnerInputVisualOverlay::AddNewInputRecord(StandardRunnerAction action, std::uint64_t frame) {
  const auto before =
      std::ranges::find_if(lines_, [&](const Line& line) { return line.Action == action && line.Frame + 1 >= frame; });
  if (before != lines_.end()) {
    before->Frame = frame;
    return;
  }
  lines_.push_back({action, frame});
  if (lines_.size() > count_) lines_.pop_front();
}

std::string RunnerInputVisualOverlay::Text() const {
  std::string text;
  for (const Line& line : lines_) {
    text.append(ArrowOf(line.Action)).append(" ").append(NameOfEnum(line.Action)).append("\n");
  }
  return text;
}

}  // namespace Vantor::Tools
