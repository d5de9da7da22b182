#pragma once
#include <algorithm>
#include <concepts>
#include <memory>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/shared_part.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class IDataTableEntry {
 public:
  virtual ~IDataTableEntry() = default;
  virtual int RowID() const = 0;  // unique within its table
};

// A data asset that consists of rows, which are found by their ids.
class DataTable : public DataAsset {
 public:
  virtual const IDataTableEntry* GetEntryByID(int entryID) const = 0;  // null when there is none
  virtual void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const = 0;  // replaces the list
  // For tools. The new id is one above the highest: gaps are not filled, so that an old reference never finds a wrong
  // row.
  virtual IDataTableEntry& GenerateAndAddEntryWithUniqueID() = 0;
};

// A reference to a row, as data files have it. It stays a plain value.
template <class Handle, class Entry>
concept IDataTableEntryHandle = requires(const Handle& handle) {
  { handle.GetEntry() } -> std::same_as<const Entry&>;
};

// The usual table: its file lists the rows, which are records with an ID. Rows never change, and may be shared with
// callers that keep them.
template <class Entry>
class ListedDataTable : public DataTable {
 public:
  static void Describe(TypeBuilder<ListedDataTable>& type) { type.Field("Entries", &ListedDataTable::Entries_); }

  const Entry* GetEntryByID(int entryID) const override {
    for (const auto& entry : Entries_) {
      if (entry->RowID() == entryID) return entry.get();
    }
    return nullptr;
  }
  void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const override {
    entryList.clear();
    for (const auto& entry : Entries_) entryList.push_back(entry.get());
  }
  Entry& GenerateAndAddEntryWithUniqueID() override {
    const auto entry = std::make_shared<Entry>();
    for (const auto& other : Entries_) entry->ID = std::max(entry->ID, other->ID);
    ++entry->ID;
    Entries_.push_back(entry);
    return *entry;
  }
  const std::vector<std::shared_ptr<const Entry>>& Entries() const { return Entries_; }

 protected:
  std::vector<std::shared_ptr<const Entry>> Entries_;
};

}  // namespace Ostrel::Nembra::GameCore
