#pragma once
#include "tools/console/debug_command_controller.h"

namespace Vantor::Tools {

// For buttons, which call it from data: opens or closes the console. It switches its object off, so that it needs one
// beside the button.
class DebugCommandControllerOpener final : public Component {
 public:
  static void Describe(TypeBuilder<DebugCommandControllerOpener>& type) {
    type.Operation("ToggleDebugCommandController", &DebugCommandControllerOpener::ToggleDebugCommandController);
  }
  void ToggleDebugCommandController() {
    if (auto* const console = DebugCommandController::Instance()) console->ToggleVisible();
  }

  void OnCreate() override { Owner().SetActive(false); }
};

}  // namespace Vantor::Tools
