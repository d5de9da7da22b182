#pragma once
#include <optional>
#include <string>

#include "game/track/planning/track_configuration_holders.h"

namespace Vantor::Tools {

// The roads and difficulties that developers choose from: assets/tools/roads.json, difficulties.json. A road goes by
// the name of its orchestrator.
const std::vector<TrackConfiguration>& AllRoads();
const std::vector<Ref<LinearDifficultySequence>>& AllDifficulties();

// Leaves hub or run, without a result, and starts a run there as soon as a new hub stands. Time must not be held.
// False when there is no such road.
bool StartRunOn(std::string_view road);
std::optional<std::string> LastRoad();  // that was chosen so, also before the game was started

void SetDifficulty(LinearDifficultySequence& difficulty);  // of what this run has not planned yet

}  // namespace Vantor::Tools
