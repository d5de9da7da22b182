#pragma once
#include <string>
#include <vector>

#include "framework/values/data_table.h"

namespace Ostrel::Nembra::GameCore {

// Named values that are used by many data files, which refer to a row by its id.
template <class T>
struct GlobalDataTableEntry : IDataTableEntry {
  int ID = 0;
  std::string Name;  // ignored by the game
  T EntryValue{};

  static void Describe(TypeBuilder<GlobalDataTableEntry>& type) {
    type.Field("RowID", &GlobalDataTableEntry::ID)
        .Field("Name", &GlobalDataTableEntry::Name)
        .Field("Value", &GlobalDataTableEntry::EntryValue);
  }
  int RowID() const override { return ID; }
};

template <class Entry>
class GlobalDataTable : public ListedDataTable<Entry> {
 public:
  // Unlike other tables, adds its rows to those in the list.
  void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const override {
    for (const auto& entry : this->Entries_) entryList.push_back(entry.get());
  }
};

using GlobalFloatDataTableEntry = GlobalDataTableEntry<float>;
class GlobalFloatDataTable final : public GlobalDataTable<GlobalFloatDataTableEntry> {};

// A reference to a row: {"RowID": 3}.
struct GlobalFloatEntryHandle {
  int RowID = 0;

  static void Describe(TypeBuilder<GlobalFloatEntryHandle>& type) {
    type.Field("RowID", &GlobalFloatEntryHandle::RowID);
  }
  const GlobalFloatDataTableEntry& GetEntry() const;  // throws NotFound
};

}  // namespace Ostrel::Nembra::GameCore
