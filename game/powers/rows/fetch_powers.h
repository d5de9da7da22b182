#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "game/powers/rows/power_stats_importer.h"

namespace Vantor::Powers {

// Loads the powers from live data. Results are empty if the data is missing or broken; errors are logged.
struct FetchPowersUtility {
  struct PowersResponse {
    std::vector<PowerDataDeserialized> powers;
    int version = -1;  // of the table; -1 if it names none
  };
  static Task<std::optional<PowersResponse>> Fetch();
  static Task<std::optional<std::vector<std::string>>> FetchVariables();  // names of additional game variables

  // Parses {"powers": […]}. Broken rows are logged and skipped.
  static std::vector<PowerDataDeserialized> Parse(std::string_view text);
  static Task<> LoadPowerStats();  // adds the rows to the game's PowersTable
};

}  // namespace Vantor::Powers
