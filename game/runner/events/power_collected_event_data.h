#pragma once
#include <string>

#include "framework/events/game_event_data.h"
#include "game/game_events.h"

namespace Vantor {

// The runner took a gift off the road.
struct PowerCollectedEventData final : IGameEventData, IGameEventData::IValueProvider {
  PowerCollectedEventData(int powerID, std::string powerName)
      : CollectedPowerID(powerID), CollectedPowerName(std::move(powerName)) {}

  int CollectedPowerID;  // row of the powers table
  std::string CollectedPowerName;

  int EventID() const override { return GameEvents::CollectPowerUp; }
  float ValueChange() const override { return 1; }
  float Total() const override { return static_cast<float>(CollectedPowerID); }  // not a sum: quests look for one id
};

}  // namespace Vantor
