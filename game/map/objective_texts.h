#pragma once
#include <string>

#include "game/map/landmark_objectives.h"

namespace Vantor::ExplorationScoutMode {

// Describes the rest of an objective in the player's language: "Run 760 m".
std::string TaskText(const LandmarkObjectives& objective, float done);
std::string ShortTaskText(const LandmarkObjectives& objective, float done);  // "760 m"
float ShareDone(const LandmarkObjectives& objective, float done);  // 0 to 1

}  // namespace Vantor::ExplorationScoutMode
