#pragma once
#include "engine/objects/component.h"
#include "game/hub/exploration_controller.h"

namespace Vantor {

// Leaves out title and hub: the run begins as soon as its road stands. In front of the application's own start.
class StraightIntoRun final : public Component {
 public:
  void OnCreate() override { ExplorationController::SkipHub = ExplorationController::ReadyToStartRun = true; }
};

}  // namespace Vantor
