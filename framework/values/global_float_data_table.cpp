/*
 * Finds the table row that a handle's id refers to, and checks at compile time that the handle
 * satisfies its concept.
 */
#include "framework/values/global_float_data_table.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "framework/values/data_tables_collection.h"

namespace Ostrel::Nembra::GameCore {

static_assert(IDataTableEntryHandle<GlobalFloatEntryHandle, GlobalFloatDataTableEntry>);

const GlobalFloatDataTableEntry& GlobalFloatEntryHandle::GetEntry() const {
  // A null result means an unknown id and leads to the exception below.
  if (const auto* entry = DataTableEntryHandle::GetTableEntry<GlobalFloatDataTable>(RowID)) return *entry;
  throw NotFound(Format("No entry was found for ID {0} inside GlobalFloatDataTable.", RowID));
}

}  // namespace Ostrel::Nembra::GameCore
