/*
 * Looks up the rows that define powers and lets live data add or replace them while the game runs.
 * The static lookups ask the service locator for the current table on each call, so nothing is
 * cached and they yield null until the tables are there. A PowersTableEntryHandle takes the same
 * path, but throws where the lookups return null. The table shares ownership of its rows, while
 * the lookups hand out plain pointers that keep nothing alive.
 */
#include "game/powers/powers_table.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "framework/values/data_tables_collection.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Ostrel::Nembra::RunnerMode {

void PowersTableEntry::Describe(TypeBuilder<PowersTableEntry>& type) {
  type.Field("ID", &PowersTableEntry::ID)
      .Field("Name", &PowersTableEntry::Name)
      .Field("AdvancedPowerEffects", &PowersTableEntry::AdvancedPowerEffects)
      .Field("DurationMode", &PowersTableEntry::DurationMode)
      .Field("DurationStackingMode", &PowersTableEntry::DurationStackingMode)
      .Field("DurationValue", &PowersTableEntry::DurationValue)
      .Field("CooldownValue", &PowersTableEntry::CooldownValue)
      .Field("CycleCount", &PowersTableEntry::CycleCount)
      .Field("ExtinguishingValue", &PowersTableEntry::ExtinguishingValue)
      .Field("CreatedByServer", &PowersTableEntry::CreatedByServer)
      .Field("FallbackIcon", &PowersTableEntry::FallbackIcon)
      .Field("IgnorePowerTray", &PowersTableEntry::IgnorePowerTray)
      .Field("OperationModifiers", &PowersTableEntry::OperationModifiers)
      .Field("StackableModifiers", &PowersTableEntry::StackableModifiers)
      .Field("Stackable", &PowersTableEntry::Stackable)
      .Field("Chainable", &PowersTableEntry::Chainable)
      .Field("PowerLevels", &PowersTableEntry::PowerLevels);
}
std::shared_ptr<PowersTableEntry> PowersTableEntry::Create(int id, std::string name) {
  const auto entry = std::make_shared<PowersTableEntry>();
  entry->ID = id;
  entry->Name = std::move(name);
  return entry;
}
std::string PowersTableEntry::GetDisplayName() const { return Name.empty() ? Format("Power {0}", ID) : Name; }

// ExtinguishingValue is cleared for every mode because its unit follows the mode: a 5 that meant
// seconds under Time would mean metres under Distance.
void PowersTableEntry::HandleDurationModeChanged() {
  if (DurationModeIsEndless() || DurationMode == ExpirationMode::Instant) DurationValue = 0;
  ExtinguishingValue = 0;
}
// Only the plain Time and Distance modes give a maximum; the cycling modes end in the last line,
// although they count seconds or metres too.
std::string PowersTableEntry::GetExtinguishingValueInfo() const {
  if (DurationMode == ExpirationMode::Time) return Format("Max: {0}s", DurationValue);
  if (DurationMode == ExpirationMode::Distance) return Format("Max: {0}m", DurationValue);
  return Format("{0} does not support Extinguishing", DurationMode);
}

void PowersTable::Describe(TypeBuilder<PowersTable>& type) {
  type.Base<ListedDataTable<PowersTableEntry>>().Field("PowersVFXCatalogAsset", &PowersTable::VFX);
}

PowersTable* PowersTable::Current() {
  const auto* const tables = ServiceLocator::Find<DataTablesCollection>();
  return tables ? tables->GetTable<PowersTable>() : nullptr;
}

const PowersTableEntry* PowersTable::Find(std::string_view powerName) {
  const PowersTable* const table = Current();
  return table ? table->GetEntryByName(powerName) : nullptr;
}

const PowersTableEntry* PowersTable::Find(int id) {
  const PowersTable* const table = Current();
  return table ? table->GetEntryByID(id) : nullptr;
}

const PowersTableEntry* PowersTable::GetEntryByName(std::string_view powerName) const {
  // Compares letter case exactly and takes the first match from the front. Entries must not be
  // null, since each one is dereferenced.
  const auto found = std::ranges::find_if(Entries_, [=](const auto& entry) { return entry->Name == powerName; });
  return found == Entries_.end() ? nullptr : found->get();
}
const PowersTableEntry* PowersTable::GetEntryByUniqueName(std::string_view name) const {
  const auto found =
      std::ranges::find_if(Entries_, [=](const auto& entry) { return EqualsIgnoringCase(entry->Name, name); });
  return found == Entries_.end() ? nullptr : found->get();
}

void PowersTable::AddRuntimePower(std::shared_ptr<const PowersTableEntry> entry) {
  // The id goes before the name. With rows 5 "A" and 7 "B", a new row 9 "B" matches no id, so it
  // takes the place of 7 "B", and id 7 is gone from the list.
  auto place = std::ranges::find_if(Entries_, [&](const auto& other) { return other->ID == entry->ID; });
  if (place == Entries_.end()) {
    place = std::ranges::find_if(Entries_, [&](const auto& other) { return other->Name == entry->Name; });
  }
  if (place == Entries_.end()) {
    // A replaced row lives on only while someone else, such as a running power, shares it. Don't
    // keep a plain pointer from Find across this call.
    Entries_.push_back(std::move(entry));
  } else {
    *place = std::move(entry);
  }
}

static_assert(GameCore::IDataTableEntryHandle<PowersTableEntryHandle, PowersTableEntry>);
// The reference points into the table's row, so it is subject to the same limit as a pointer from
// Find.
const PowersTableEntry& PowersTableEntryHandle::GetEntry() const {
  if (const PowersTableEntry* const entry = PowersTable::Find(PowerID)) return *entry;
  throw NotFound(Format("PowersTableEntry with ID {0} could not be found inside PowersTable", PowerID));
}

}  // namespace Ostrel::Nembra::RunnerMode
