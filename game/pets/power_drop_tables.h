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

// Tables from which new pets draw their perks and traits.
class IPowerDropTableCollection {
 public:
  virtual ~IPowerDropTableCollection() = default;
  // Returns the name of a power; "NULL" and "" mean none. Throws InvalidArgument for an unknown table.
  virtual std::string RollPowerOnTable(std::string_view tableName, IRandomNumberGenerator& random) const = 0;
};

// The tables shipped with the game, for those missing in live data.
class PowerDropTableCollection final : public DataAsset, public IPowerDropTableCollection {
 public:
  struct DropTableEntry : WeightedListElement {
    PowersTableEntryHandle EntryHandle;
    bool NoPower = false;  // this entry gives no power

    static void Describe(TypeBuilder<DropTableEntry>& type);
    std::string GetPowerName() const;
  };
  struct DropTableWithName {
    std::string Name;  // ignores letter case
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

// A table from live data. Tables of perks and of traits only use different keys for the same members.
struct PowerDropTableInfoRaw {
  struct Entry {
    std::string PowerID;
    float Weight = 0;
    std::string Criteria;  // not used

    static void Describe(TypeBuilder<Entry>& type);
  };
  std::string GroupID;
  std::vector<Entry> Powers;

  static void Describe(TypeBuilder<PowerDropTableInfoRaw>& type);
};

// Tables from live data. Missing ones are looked up in the fallback collection.
class NakamaPowerDropTableCollection final : public IPowerDropTableCollection {
 public:
  void Populate(const std::vector<PowerDropTableInfoRaw>& dropTableInfo);  // replaces all previous tables
  void SetFallbackTable(Ref<PowerDropTableCollection> collection) { FallbackTables_ = collection; }
  std::string RollPowerOnTable(std::string_view tableName, IRandomNumberGenerator& random) const override;

 private:
  OrderedMap<std::string, WeightedList<StringWeightedListElement>> DropTablesByName_;
  Ref<PowerDropTableCollection> FallbackTables_;
};

// Draws several times and joins the distinct names with commas. There may be fewer names than rolls, because entries
// can be empty.
std::string RollPowersOnTable(int rolls, std::string_view tableName, const IPowerDropTableCollection& tables);

}  // namespace Vantor::Pets
