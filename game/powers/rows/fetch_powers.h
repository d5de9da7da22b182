#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "game/powers/rows/power_stats_importer.h"

namespace Vantor::Powers {

// Reads what live data says about powers. What cannot be had or read is logged and gives nothing.
struct FetchPowersUtility {
  static Task<std::optional<std::vector<PowerDataDeserialized>>> Fetch();
  static Task<std::optional<std::vector<std::string>>> FetchVariables();  // names of more game variables

  // Of {"powers": […]}. A row that does not read is logged and left out.
  static std::vector<PowerDataDeserialized> Parse(std::string_view text);
  static Task<> LoadPowerStats();  // into the game's powers table
};

}  // namespace Vantor::Powers
