#pragma once
#include <vector>

#include "framework/objects/service_locator.h"
#include "framework/values/data_table.h"

namespace Ostrel::Nembra::GameCore {

// All tables of the game, one of each type. A copy of the authored collection is registered as a service at the start.
class DataTablesCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DataTablesCollection>& type);
  void CheckContent(const Reader& reader) const;

  template <class T>
  T* GetTable() const {  // null when there is none
    const int found = IndexOf(TypeOf<T>());
    return found < 0 ? nullptr : static_cast<T*>(Tables_[found].Get());
  }

  // Replaces the table of type T in this collection only. Throws OutOfRange when there is none.
  template <class T>
  void OverrideTable(Owned<T> replacement) {
    const int found = IndexOf(TypeOf<T>());
    if (found < 0) ThrowNothingToOverride(NameOf<T>());
    Tables_[found] = replacement.get();
    overrides_.push_back(std::move(replacement));
  }

  const std::vector<Ref<DataTable>>& GetAllTables() const { return Tables_; }

 private:
  int IndexOf(const TypeInfo& type) const;
  [[noreturn]] static void ThrowNothingToOverride(std::string_view type);

  std::vector<Ref<DataTable>> Tables_;  // one of each type
  std::vector<Owned<DataTable>> overrides_;
};

namespace DataTableEntryHandle {
// The row of this id in the game's table of type T; null when the row or the table is missing.
template <class T>
auto GetTableEntry(int entryID) {
  const T* table = Services().Resolve<DataTablesCollection>().template GetTable<T>();
  return table ? table->GetEntryByID(entryID) : nullptr;
}
}  // namespace DataTableEntryHandle

}  // namespace Ostrel::Nembra::GameCore
