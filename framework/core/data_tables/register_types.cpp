/*
 * Registers DataTablesCollection by name and hands dataTable2System to KeepWhileRunning, which
 * takes it as a template argument.
 */
#include "engine/data/register.h"
#include "framework/core/data_tables/csv_data_table.h"
#include "framework/core/data_tables/data_tables_collection.h"

using namespace Ostrel::Nembra::GameCore;

template <>
void engine::RegisterFolder<"framework/core/data_tables">() {
  Register<DataTablesCollection>("DataTablesCollection");
  KeepWhileRunning<dataTable2System>();
}
