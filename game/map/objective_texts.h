#pragma once
#include <string>

#include "game/map/landmark_objectives.h"

namespace Vantor::ExplorationScoutMode {

// Describes the rest of an objective in the player's language: "Run 760 m".
std::string Asks(const LandmarkObjectives& objective, float done);
std::string AsksShortly(const LandmarkObjectives& objective, float done);  // "760 m"
float ShareOf(const LandmarkObjectives& objective, float done);  // 0 to 1

}  // namespace Vantor::ExplorationScoutMode
