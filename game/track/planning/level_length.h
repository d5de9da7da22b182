#pragma once
#include <optional>

#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

// For designers: the length in metres of a road without forks, for its own seed or the given one. Without a
// configuration it is the system's own road. Logs the list of its stretches. Returns 0 and logs an error if the road
// has no end or no seed. Throws InvalidOperation during a run, because planning restarts the sequences that the run
// uses.
float CalculatedProceduralLevelLength(Ref<TrackSystemConfiguration> system, std::optional<int> seed = {},
                                      Ref<TrackOrchestratorConfiguration> configuration = nullptr);

}  // namespace Ostrel::Nembra::RunnerMode
