#pragma once
#include <string>
#include <vector>

#include "engine/routines/task.h"

namespace engine {

struct WebRequest {
  std::string Address;  // https only, or http to this machine itself
  std::string Body;  // empty: GET, else POST
  std::vector<std::string> Headers = {};
  double Seconds = 10;  // before the request is given up
  std::size_t MostBytes = 1 << 20;  // the longest answer; a longer one fails
};

struct WebAnswer {
  int Status = 0;  // the HTTP status; 0 when there was no answer, and Trouble says why
  std::string Body;
  std::string Trouble;
};

// Sends a request on another thread; the answer comes on a later frame. The task never fails: see Status.
Task<WebAnswer> AskWeb(WebRequest request);

}  // namespace engine
