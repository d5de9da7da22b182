#pragma once
#include <string>
#include <vector>

#include "engine/routines/task.h"

namespace engine {

struct WebRequest {
  std::string Address;  // https only, or http to this machine itself
  std::string Body;  // none: the address is only read
  std::vector<std::string> Headers = {};
  double Seconds = 10;  // until it is given up
  std::size_t MostBytes = 1 << 20;  // of the answer; a longer one fails
};

struct WebAnswer {
  int Status = 0;  // as the other side gave it; 0: there was no answer, and Trouble says why
  std::string Body;
  std::string Trouble;
};

// Asks on a thread of its own; the answer comes on a later frame. Never fails: see Status.
Task<WebAnswer> AskWeb(WebRequest request);

}  // namespace engine
