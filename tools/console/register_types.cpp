#include "engine/data/register.h"
#include "tools/console/console_view.h"
#include "tools/console/debug_command_controller.h"

template <>
void engine::RegisterFolder<"tools/console">() {
  using namespace Vantor::Tools;
  Register<ConsoleView>("ConsoleView");
  Register<DebugCommandController>("DebugCommandController");
}
