#pragma once
#include <optional>
#include <string>

#include "game/track/planning/track_configuration_holders.h"

namespace Vantor::Tools {

// Roads and difficulties that developers choose from, authored in assets/tools/roads.json and difficulties.json. A
// road's name is that of its orchestrator. Roads that lack one, or their system, are left out.
std::vector<TrackConfiguration> AllRoads();
const std::vector<Ref<LinearDifficultySequence>>& AllDifficulties();

// Leaves the hub or the run without a result, and starts a run on that road once the new hub stands. Game time must not
// be stopped. False for an unknown road.
bool StartRunOn(std::string_view road);
void RememberRoad(const std::string& road);
std::optional<std::string> LastRoad();  // the road remembered last, in this start or an earlier one

void SetDifficulty(LinearDifficultySequence& difficulty);  // changes the stretches that this run has not planned yet

}  // namespace Vantor::Tools
