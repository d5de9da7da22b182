#include "tools/console/commands/command_table.h"

namespace Vantor::Tools {

CommandTable::CommandTable() {
  AddConsoleCommands(*this);
  AddMenuCommands(*this);
  AddPictureCommands(*this);
  AddPowerCommands(*this);
  AddRoadCommands(*this);
  AddRunCommands(*this);
}

}  // namespace Vantor::Tools
