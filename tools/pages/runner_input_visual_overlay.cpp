#include "tools/pages/runner_input_visual_overlay.h"

#include <algorithm>

namespace Vantor::Tools {

static std::string_view IconOf(StandardRunnerAction action) {
  using enum StandardRunnerAction;
  switch (action) {
    case ChangeLaneLeft: return R"(<sprite="icons/arrow_left">)";
    case ChangeLaneRight: return R"(<sprite="icons/arrow_right">)";
    case Jump:
    case DoubleJump: return R"(<sprite="icons/arrow_up">)";
    case Slide:
    case FastFall: return R"(<sprite="icons/arrow_down">)";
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
    text.append(IconOf(line.Action)).append(" ").append(NameOfEnum(line.Action)).append("\n");
  }
  return text;
}

}  // namespace Vantor::Tools
