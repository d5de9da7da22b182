#pragma once
#include <string>

#include "framework/events/game_event_data.h"
#include "game/game_events.h"

namespace Vantor {

// An egg that a pet will hatch from, found in a run.
struct PetEggEarned final : IGameEventData {
  std::string EggItemID;
  int EventID() const override { return GameEvents::PetEggCollected; }
};

}  // namespace Vantor
