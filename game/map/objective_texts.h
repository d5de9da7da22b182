#pragma once
#include <string>

#include "game/map/landmark_objectives.h"

namespace Vantor::ExplorationScoutMode {

// Describes the rest of an objective in the player's language: "Run 760 m more".
std::string TaskText(const LandmarkObjectives& objective, float done);
std::string ShortTaskText(const LandmarkObjectives& objective, float done);  // "760 m to go"
std::string CountText(const LandmarkObjectives& objective, float done);  // "1,240/2,000"
float ShareDone(const LandmarkObjectives& objective, float done);  // 0 to 1

}  // namespace Vantor::ExplorationScoutMode
