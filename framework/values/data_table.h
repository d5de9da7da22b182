#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class IDataTableEntry {
 public:
  virtual ~IDataTableEntry() = default;
  virtual int RowID() const = 0;  // within its table
};

// A data asset of rows, found by their numbers.
class DataTable : public DataAsset {
 public:
  virtual const IDataTableEntry* GetEntryByID(int entryID) const = 0;  // null when there is none
  virtual void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const = 0;
};

// The common kind of table: its file lists the rows, which are records with a RowID.
template <class Entry>
class ListedDataTable : public DataTable {
 public:
  static void Describe(TypeBuilder<ListedDataTable>& type) { type.Field("Entries", &ListedDataTable::Entries_); }

  const Entry* GetEntryByID(int entryID) const override {
    for (const Entry& entry : Entries_) {
      if (entry.RowID() == entryID) return &entry;
    }
    return nullptr;
  }
  void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const override {
    for (const Entry& entry : Entries_) entryList.push_back(&entry);
  }
  const std::vector<Entry>& Entries() const { return Entries_; }

 protected:
  std::vector<Entry> Entries_;
};

}  // namespace Ostrel::Nembra::GameCore
