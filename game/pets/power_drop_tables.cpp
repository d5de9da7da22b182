/*
 * Draws random power names for pets from weighted tables, which two collections hold behind one
 * interface. RollPowersOnTable rolls repeatedly on the collection it is given and joins the
 * results. The live collection answers from the tables that Populate stored and passes other names
 * on to the shipped collection, if one is set. Both draw through the same helper, so a table from
 * which nothing can be drawn throws in either.
 */
#include "game/pets/power_drop_tables.h"

#include "engine/log/log.h"
#include "engine/text/text.h"
#include "game/powers/powers_table.h"

namespace Vantor::Pets {

// The result refers to an element inside entries, so the list must outlive its use.
template <class T>
static const T& Draw(const WeightedList<T>& entries, std::string_view tableName, IRandomNumberGenerator& random) {
  if (const T* entry = entries.Get(random)) return *entry;
  throw InvalidOperation("Nothing can be drawn from the drop table " + std::string(tableName));
}

void PowerDropTableCollection::DropTableEntry::Describe(TypeBuilder<DropTableEntry>& type) {
  type.Base<WeightedListElement>()
      .Field("EntryHandle", &DropTableEntry::EntryHandle)
      .Field("NoPower", &DropTableEntry::NoPower);
}
void PowerDropTableCollection::DropTableWithName::Describe(TypeBuilder<DropTableWithName>& type) {
  type.Field("Name", &DropTableWithName::Name).Field("Entries", &DropTableWithName::Entries);
}
void PowerDropTableCollection::Describe(TypeBuilder<PowerDropTableCollection>& type) {
  type.Field("Tables", &PowerDropTableCollection::Tables_);
}

// NoPower is tested first, so the handle of an empty entry is not looked up.
std::string PowerDropTableCollection::DropTableEntry::GetPowerName() const {
  return NoPower ? "NULL" : EntryHandle.GetEntry().Name;
}

// The first match in the order of Tables_ wins. The pointer leads into that vector and holds only
// while the vector is unchanged.
const PowerDropTableCollection::DropTableWithName* PowerDropTableCollection::Find(std::string_view tableName) const {
  for (const DropTableWithName& table : Tables_) {
    if (EqualsIgnoringCase(table.Name, tableName)) return &table;
  }
  return nullptr;
}

std::string PowerDropTableCollection::RollPowerOnTable(std::string_view tableName,
                                                       IRandomNumberGenerator& random) const {
  const DropTableWithName* const table = Find(tableName);
  if (!table) {
    throw InvalidArgument(Name() + " does not contain a drop table with the name " + std::string(tableName));
  }
  return Draw(table->Entries, tableName, random).GetPowerName();
}

void PowerDropTableInfoRaw::Entry::Describe(TypeBuilder<Entry>& type) {
  // Both keys fill PowerID, so perks and traits share all the code after loading.
  type.Field("PerkID", &Entry::PowerID)
      .Field("TraitID", &Entry::PowerID)
      .Field("Weight", &Entry::Weight)
      .Field("Criteria", &Entry::Criteria);
}
void PowerDropTableInfoRaw::Describe(TypeBuilder<PowerDropTableInfoRaw>& type) {
  type.Field("GroupID", &PowerDropTableInfoRaw::GroupID)
      .Field("Perks", &PowerDropTableInfoRaw::Powers)
      .Field("Traits", &PowerDropTableInfoRaw::Powers);
}

void NakamaPowerDropTableCollection::Populate(const std::vector<PowerDropTableInfoRaw>& dropTableInfo) {
  DropTablesByName_.Clear();
  for (const PowerDropTableInfoRaw& info : dropTableInfo) {
    WeightedList<StringWeightedListElement> table;
    for (const auto& entry : info.Powers) table.Add({{entry.Weight}, entry.PowerID});
    // Add refuses a GroupID that is already stored. The later table is dropped whole; its entries
    // are not merged into the first.
    if (!DropTablesByName_.Add(info.GroupID, std::move(table))) {
      LogError("There are two drop tables with the name " + info.GroupID + ". The first one counts.");
    }
  }
}

// A live table that is found decides alone: if nothing can be drawn from it, this throws and does
// not try the fallback.
std::string NakamaPowerDropTableCollection::RollPowerOnTable(std::string_view tableName,
                                                             IRandomNumberGenerator& random) const {
  if (const auto* table = DropTablesByName_.Find(std::string(tableName))) {
    return Draw(*table, tableName, random).StringValue;
  }
  if (FallbackTables_) return FallbackTables_->RollPowerOnTable(tableName, random);
  throw InvalidArgument("There is no drop table with the name " + std::string(tableName));
}

// Empty and repeated results use up a roll too: three rolls that give "A", "NULL" and "A" return
// "A". Zero or negative rolls return an empty string. An exception from a roll reaches the caller,
// and the names drawn before it are lost.
std::string RollPowersOnTable(int rolls, std::string_view tableName, const IPowerDropTableCollection& tables) {
  SystemRandomRandomNumberGenerator random;
  std::vector<std::string> names;
  while (rolls-- > 0) {
    std::string name = tables.RollPowerOnTable(tableName, random);
    if (name.empty() || EqualsIgnoringCase(name, "NULL") || std::ranges::find(names, name) != names.end()) continue;
    names.push_back(std::move(name));
  }
  return Join(names, ",");
}

}  // namespace Vantor::Pets
