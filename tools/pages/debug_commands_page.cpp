#include "tools/console/debug_command_controller.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

// All that can be typed at the console, for fingers.
static void ShowCommands(DebugRows& rows) {
  auto& console = *DebugCommandController::Instance();
  for (const auto& command : console.RegisteredCommands()) {
    rows.Section(command->Name());
    rows.Fact("", command->GetHelp());
    for (const std::string& line : command->GetAutocompleteOptions()) {
      rows.Button(line, [&console, line] { console.ExecuteCommand(line); });
    }
  }
}

const DebugPage DebugCommandsPage{"Commands", &ShowCommands,
                                  [] { return DebugCommandController::Instance() != nullptr; }};

}  // namespace Vantor::Tools
