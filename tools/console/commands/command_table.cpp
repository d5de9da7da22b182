/*
 * Gathers the commands of six groups and hands them to a console object that is kept across
 * scenes. The table only carries them and is gone once they are taken.
 */
#include "tools/console/commands/command_table.h"

#include "engine/data/assets.h"
#include "engine/scenes/scenes.h"
#include "framework/boot/scriptable_coroutine.h"
#include "tools/console/debug_command_controller.h"

namespace Vantor::Tools {

CommandTable::CommandTable() {
  AddConsoleCommands(*this);
  AddMenuCommands(*this);
  AddPictureCommands(*this);
  AddPowerCommands(*this);
  AddRoadCommands(*this);
  AddRunCommands(*this);
}

void MakeConsole() {
  SceneObject& console = Instantiate(assets->Get<SceneObject>("tools/console/console"));
  scenes->KeepAcrossScenes(console);
  // Take returns the vector by value, so the loop does not depend on the temporary table.
  for (auto& command : CommandTable().Take())
    console.Find<DebugCommandController>()->RegisterCommand(std::move(command));
  console.Find<DebugCommandController>()->StartRoutine(
      assets->Get<ScriptableCoroutine>("tools/console/log_panel_step").Run());
}

}  // namespace Vantor::Tools
