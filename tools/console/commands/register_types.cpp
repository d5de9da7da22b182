#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "engine/scenes/scenes.h"
#include "game/platform/developer.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/debug_command_controller.h"

static void StartConsole() {
  using namespace Vantor::Tools;
  if (!Vantor::IsDeveloper()) return;
  engine::SceneObject& console =
      engine::Instantiate(*engine::assets->Find<engine::SceneObject>("tools/console/console"));
  engine::scenes->KeepAcrossScenes(console);
  for (auto& command : CommandTable().Take()) DebugCommandController::Instance()->RegisterCommand(std::move(command));
}

template <>
void engine::RegisterFolder<"tools/console/commands">() {
  AtStart(Moment::AfterFirstScene, StartConsole);
}
