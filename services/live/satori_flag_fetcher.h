#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"

namespace services {

// Live flags: settings of the game that change without a new version. Each is a text, mostly JSON.
struct SatoriFlagFetcher {
  // Returns a flag from those fetched at the start of the game, or else asks the service. None if the flag does not
  // exist. With `expectCached` an error is logged if it was not fetched at the start.
  static engine::Task<std::optional<std::string>> GetFlag(std::string flagName, bool expectCached);
  static engine::Task<std::optional<std::string>> FetchNonCachedFlag(std::string flagName);  // always asks the service
};

}  // namespace services
