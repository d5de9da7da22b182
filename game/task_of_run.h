#pragma once
#include <string>

namespace Vantor {

// Progress of a task that may take several runs, before and after this run.
struct TaskOfRun {
  std::string Text, Count;  // `Count` is a text like "426/2,000"
  float DoneBefore = 0, Done = 0;  // shares from 0 to 1
};

}  // namespace Vantor
