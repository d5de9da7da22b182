/*
 * Makes the console's types known to the engine under text names, which equal the class names.
 * RegionBuilder and other folders are not covered here.
 */
#include "engine/data/register.h"
#include "tools/console/console_view.h"
#include "tools/console/debug_command_controller.h"
#include "tools/console/debug_command_controller_opener.h"
#include "tools/console/initialize_lunar_console_boot_step.h"
#include "tools/console/log_panel.h"

// The specialisation is chosen by the folder's path, so this text must match the one used by the
// caller.
template <>
void engine::RegisterFolder<"tools/console">() {
  using namespace Vantor::Tools;
  Register<ConsoleView>("ConsoleView");
  Register<DebugCommandController>("DebugCommandController");
  Register<DebugCommandControllerOpener>("DebugCommandControllerOpener");
  Register<InitializeLunarConsoleBootStep>("InitializeLunarConsoleBootStep");
  Register<LogPanel>("LogPanel");
}
