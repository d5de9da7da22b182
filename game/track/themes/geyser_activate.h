#pragma once
#include "framework/actors/animator_state_table.h"
#include "game/names.h"

namespace Vantor::Animations {

// What the geysers beside the road do, for whoever wants one to erupt at a moment of his own.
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
