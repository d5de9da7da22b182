#pragma once
#include "framework/actors/animator_state_table.h"
#include "game/names.h"

namespace Vantor::Animations {

// The animation states of the geysers beside the road, for code that makes one erupt.
struct GeyserActivate {
  struct StateTable final : AnimatorStateTable {
    StateTable() : AnimatorStateTable("animation/road/geyser") {}
    const AnimatorControllerState& GeyserErupt = Add("BaseLayer.GeyserErupt");
  };
  static const StateTable& States() {
    static const StateTable states;
    return states;
  }
};

}  // namespace Vantor::Animations
