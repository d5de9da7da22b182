#pragma once
#include <vector>

#include "framework/objects/service_locator.h"
#include "framework/values/data_table.h"

namespace Ostrel::Nembra::GameCore {

// The game's tables, one of each type. A copy of the authored one is registered as a service at start-up.
class DataTablesCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DataTablesCollection>& type);
  void CheckContent(const Reader& reader) const;

  template <class T>
  T* GetTable() const {  // null when there is none
    const int found = IndexOf(TypeOf<T>());
    return found < 0 ? nullptr : static_cast<T*>(Tables_[found].Get());
  }

  // Puts it in the place of the table of type T, for this collection alone.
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
// The row of the game's table of type T; null without such a row or table.
template <class T>
auto GetTableEntry(int entryID) {
  const T* table = Services().Resolve<DataTablesCollection>().template GetTable<T>();
  return table ? table->GetEntryByID(entryID) : nullptr;
}
}  // namespace DataTableEntryHandle

}  // namespace Ostrel::Nembra::GameCore
