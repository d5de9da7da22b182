/*
 * Lists the registered console commands with their help and a button for each autocomplete option,
 * which runs it like a typed line; the page is offered only while the controller exists, since
 * ShowCommands dereferences it.
 */
#include "tools/console/debug_command_controller.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

// All commands of the console, to run them without a keyboard.
static void ShowCommands(DebugRows& rows) {
  auto& console = *DebugCommandController::Instance();
  for (const auto& command : console.RegisteredCommands()) {
    rows.Section(command->Name());
    rows.Fact("", command->GetHelp());
    for (const std::string& line : command->GetAutocompleteOptions()) {
      // The line is copied, as the loop's own is gone by the press.
      rows.Button(line, [&console, line] { console.ExecuteCommand(line); });
    }
  }
}

const DebugPage DebugCommandsPage{"Commands", &ShowCommands,
                                  [] { return DebugCommandController::Instance() != nullptr; }};

}  // namespace Vantor::Tools
