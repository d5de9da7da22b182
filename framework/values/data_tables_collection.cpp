/*
 * Checks that a collection has no empty slot and no type of table twice, and finds a table's index
 * by its type. The check and the header's templates share that search.
 */
#include "framework/values/data_tables_collection.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

void DataTablesCollection::Describe(TypeBuilder<DataTablesCollection>& type) {
  type.Field("Tables", &DataTablesCollection::Tables_);
}

void DataTablesCollection::CheckContent(const Reader& reader) const {
  // The search returns the first match: with types A, B, A the third table gets index 0 instead of
  // 2 and is reported.
  for (std::size_t i = 0; i < Tables_.size(); ++i) {
    if (!Tables_[i]) {
      reader.Complain("Attempted to generate an ID for a null table. Ensure a valid DataTable asset is configured.");
    } else if (IndexOf(Tables_[i]->Type()) != static_cast<int>(i)) {
      reader.Complain(Format("a second table of type {0}: {1}", Tables_[i]->Type().Name, Tables_[i]->Name()));
    }
  }
}

int DataTablesCollection::IndexOf(const TypeInfo& type) const {
  for (std::size_t i = 0; i < Tables_.size(); ++i) {
    // Compares the exact type, so a table of a derived type is no match.
    if (Tables_[i] && &Tables_[i]->Type() == &type) return static_cast<int>(i);
  }
  return -1;
}

void DataTablesCollection::ThrowNothingToOverride(std::string_view type) {
  throw OutOfRange(Format("There is no table of type {0} to override", type));
}

}  // namespace Ostrel::Nembra::GameCore
