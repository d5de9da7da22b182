/*
 * Registers four types, each under a fixed string, and passes dataTable2System and gameValuesTable
 * to KeepWhileRunning. The strings are separate from the C++ names, so renaming a class alone does
 * not change its registered name.
 */
#include "engine/data/register.h"
#include "framework/values/csv_data_table.h"
#include "framework/values/data_tables_collection.h"
#include "framework/values/global_float_data_table.h"
#include "framework/values/global_game_values.h"
#include "framework/values/variable_definitions.h"

template <>
void engine::RegisterFolder<"framework/values">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<DataTablesCollection>("DataTablesCollection");
  Register<GlobalFloatDataTable>("GlobalFloatDataTable");
  KeepWhileRunning<dataTable2System>();
  Register<NamedNumberVariableCollectionAsset>("NamedNumberVariableCollectionAsset");
  Register<NamedVariableCollectionAsset>("NamedVariableCollectionAsset");
  KeepWhileRunning<gameValuesTable>();
}
