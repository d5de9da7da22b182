/*
 * Gives code the names and handles needed to drive a geyser's animator, split into tables for
 * states, parameters and layers. Each table is a function-local static, built on the first call of
 * its accessor and then shared by reference.
 */
#pragma once
#include "framework/actors/animator_state_table.h"
#include "game/names.h"

namespace Vantor::Animations {

// The animation states of the geysers beside the road, for code that makes one erupt.
struct GeyserActivate {
  struct StateTable final : AnimatorStateTable {
    StateTable() : AnimatorStateTable("animation/road/geyser") {}
    // The base class is constructed before this initializer runs, so Add can already be called
    // here. The member refers to what Add returns.
    const AnimatorControllerState& GeyserErupt = Add("BaseLayer.GeyserErupt");
  };
  static const StateTable& States() {
    static const StateTable states;
    return states;
  }

  struct ParameterTable {
    Ostrel::Nembra::GameCore::AnimatorControllerParameterInt STATE_TRANSITION{"STATE_TRANSITION"};
    std::vector<const Ostrel::Nembra::GameCore::AnimatorControllerParameterBool*> AllBoolParameters() const {
      return {};
    }
    std::vector<const Ostrel::Nembra::GameCore::AnimatorControllerParameterFloat*> AllFloatParameters() const {
      return {};
    }
    // The pointers lead into this table and must not outlive it.
    auto AllIntParameters() const { return std::vector{&STATE_TRANSITION}; }
  };
  static const ParameterTable& Parameters() {
    static const ParameterTable parameters;
    return parameters;
  }

  struct LayerTable {
    AnimatorControllerLayer BaseLayer{"BaseLayer", 0};
  };
  static const LayerTable& Layers() {
    static const LayerTable layers;
    return layers;
  }
};

}  // namespace Vantor::Animations
