#pragma once
#include <string>

#include "framework/events/game_event_data.h"
#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor {

// Reports a pet egg found in a run.
struct PetEggEarned final : IGameEventData, IGameEventData::IValueProvider {
  std::string EggItemID;
  int EventID() const override { return GameEvents::PetEggCollected; }
  float ValueChange() const override { return 1; }
  float Total() const override {  // eggs that the run has counted so far
    const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
    return run ? static_cast<float>(run->PetEggsCollectedThisRun()) : 0;
  }
};

}  // namespace Vantor
