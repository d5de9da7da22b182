#pragma once
#include "framework/events/game_event_data.h"
#include "game/game_events.h"

namespace Vantor {

// The runner is to look back over a shoulder: a chaser is behind him.
struct LookBackEventData final : IGameEventData {
  explicit LookBackEventData(bool overTheRightShoulder) : OverTheRightShoulder(overTheRightShoulder) {}
  int EventID() const override { return GameEvents::RunnerLookBack; }

  bool OverTheRightShoulder;
};

}  // namespace Vantor
