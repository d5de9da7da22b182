#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/collections/ordered_map.h"
#include "framework/collections/weighted_list.h"
#include "game/names.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Vantor::Pets {

// From which new pets get their perks and traits.
class IPowerDropTableCollection {
 public:
  virtual ~IPowerDropTableCollection() = default;
  // The name of a power; "NULL" and the empty text mean none. Throws InvalidArgument for a table that nobody knows.
  virtual std::string RollPowerOnTable(std::string_view tableName, IRandomNumberGenerator& random) const = 0;
};

// Comes with the game, for tables that live data does not have.
class PowerDropTableCollection final : public DataAsset, public IPowerDropTableCollection {
 public:
  struct DropTableEntry : WeightedListElement {
    PowersTableEntryHandle EntryHandle;
    bool NoPower = false;  // drawing this gives none

    static void Describe(TypeBuilder<DropTableEntry>& type);
    std::string GetPowerName() const;
  };
  struct DropTableWithName {
    std::string Name;  // in any letter case
    WeightedList<DropTableEntry> Entries;

    static void Describe(TypeBuilder<DropTableWithName>& type);
  };
  static void Describe(TypeBuilder<PowerDropTableCollection>& type);

  bool HasTableOfName(std::string_view tableName) const { return Find(tableName) != nullptr; }
  std::string RollPowerOnTable(std::string_view tableName, IRandomNumberGenerator& random) const override;

 private:
  const DropTableWithName* Find(std::string_view tableName) const;

  std::vector<DropTableWithName> Tables_;
};

// A table as live data has it. Those for perks and for traits differ only in what their members are called.
struct PowerDropTableInfoRaw {
  struct Entry {
    std::string PowerID;
    float Weight = 0;

    static void Describe(TypeBuilder<Entry>& type);
  };
  std::string GroupID;
  std::vector<Entry> Powers;

  static void Describe(TypeBuilder<PowerDropTableInfoRaw>& type);
};

// The tables of live data, before those that come with the game.
class NakamaPowerDropTableCollection final : public IPowerDropTableCollection {
 public:
  void Populate(const std::vector<PowerDropTableInfoRaw>& dropTableInfo);  // instead of what it had
  void SetFallbackTable(Ref<PowerDropTableCollection> collection) { FallbackTables_ = collection; }
  std::string RollPowerOnTable(std::string_view tableName, IRandomNumberGenerator& random) const override;

 private:
  OrderedMap<std::string, WeightedList<StringWeightedListElement>> DropTablesByName_;
  Ref<PowerDropTableCollection> FallbackTables_;
};

// The names of several rolls, each once, joined with commas: fewer than were rolled when some gave none.
std::string RollPowersOnTable(int rolls, std::string_view tableName, const IPowerDropTableCollection& tables);

}  // namespace Vantor::Pets
