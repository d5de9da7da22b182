#pragma once
#include "game/names.h"

namespace Vantor {

// Names of the scenes that code loads.
struct Scenes {
  static constexpr const char* Runner = "Runner";
  // Another name of the scene Runner, for roads that are tried out on the map.
  static constexpr const char* RunnerExperimental = "RunnerExperimental";
  static constexpr const char* ExplorationMode = "ExplorationMode";
  static constexpr const char* ExplorationScoutMode = "ExplorationScoutMode";  // the hub
  static constexpr const char* Title = "Title";
};

}  // namespace Vantor
