#pragma once
#include "engine/objects/component.h"
#include "game/game_state.h"

namespace Vantor {

// Counts the junctions in sight in GameState::JunctionCounter. Sits on each junction.
class JunctionReporter final : public Component {
 public:
  void OnEnable() override {
    if (GameState* const state = GameState::Instance()) ++state->JunctionCounter;
  }
  void OnDisable() override {  // the counter may have been reset in the meantime
    if (GameState* const state = GameState::Instance(); state && state->JunctionCounter > 0) --state->JunctionCounter;
  }
};

}  // namespace Vantor
