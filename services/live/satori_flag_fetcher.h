#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"

namespace services {

// Live flags: settings of the game that change without a new build. Each is a text, mostly JSON.
struct SatoriFlagFetcher {
  // From those fetched at the start, else from the service. Empty when there is no such flag. Whoever expects it among
  // those fetched at the start finds an error in the log when it was not.
  static engine::Task<std::optional<std::string>> GetFlag(std::string flagName, bool expectCached);
  static engine::Task<std::optional<std::string>> FetchNonCachedFlag(std::string flagName);  // always asks the service
};

}  // namespace services
