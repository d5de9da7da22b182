#pragma once
#include <optional>

#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

// For authors: how many metres a road without forks has, with its own seed or another one. Lists its stretches in the
// log. 0, with an error, for a road without an end or without a seed. Not during a run, whose sequences it would start
// again: throws InvalidOperation.
float CalculatedProceduralLevelLength(Ref<TrackSystemConfiguration> system, std::optional<int> seed = {});

}  // namespace Ostrel::Nembra::RunnerMode
