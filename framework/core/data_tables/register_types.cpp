#include "engine/data/register.h"
#include "framework/core/data_tables/data_tables_collection.h"

template <>
void engine::RegisterFolder<"framework/core/data_tables">() {
  Register<Ostrel::Nembra::GameCore::DataTablesCollection>("DataTablesCollection");
}
