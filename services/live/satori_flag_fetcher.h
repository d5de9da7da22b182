#pragma once
#include <optional>
#include <string>

#include "engine/routines/task.h"

namespace services {

// Live flags: settings of the game that change without a new build. Each is a text, mostly JSON.
struct SatoriFlagFetcher {
  // Empty when there is no such flag. Whoever expects it among those fetched at the start is warned when it was not.
  static engine::Task<std::optional<std::string>> GetFlag(std::string flagName, bool expectCached);
};

}  // namespace services
