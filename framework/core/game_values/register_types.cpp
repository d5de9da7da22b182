/*
 * Registers the two variable collection assets by name and hands gameValuesTable to
 * KeepWhileRunning, which takes it as a template argument.
 */
#include "engine/data/register.h"
#include "framework/core/game_values/global_game_values.h"
#include "framework/core/game_values/variable_definitions.h"

using namespace Ostrel::Nembra::GameCore;

template <>
void engine::RegisterFolder<"framework/core/game_values">() {
  Register<NamedNumberVariableCollectionAsset>("NamedNumberVariableCollectionAsset");
  Register<NamedVariableCollectionAsset>("NamedVariableCollectionAsset");
  KeepWhileRunning<gameValuesTable>();
}
