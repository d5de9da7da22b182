#pragma once
#include <string>

namespace Vantor {

// Something that may take several runs, and how far this one has brought it.
struct TaskOfRun {
  std::string Text, Count;  // the latter: "426/2,000"
  float DoneBefore = 0, Done = 0;  // 0 to 1
};

}  // namespace Vantor
