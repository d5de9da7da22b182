/*
 * Holds the lookups and id rules of the biome table, in which each biome owns its zones. Searches
 * go through the vectors from the front and return pointers into them, so adding an entry can
 * invalidate pointers and references handed out earlier. New entries get an id that no sibling
 * has.
 */
#include "game/map/biomes_table.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Vantor::ExplorationScoutMode {

void BiomeZonesTableEntry::Describe(TypeBuilder<BiomeZonesTableEntry>& type) {
  type.Field("ID", &BiomeZonesTableEntry::ID)
      .Field("ZoneName", &BiomeZonesTableEntry::ZoneName)
      .Field("ZoneOrchestratorConfiguration", &BiomeZonesTableEntry::ZoneOrchestratorConfiguration);
}
void BiomesTableEntry::Describe(TypeBuilder<BiomesTableEntry>& type) {
  type.Field("ID", &BiomesTableEntry::ID)
      .Field("BiomeName", &BiomesTableEntry::BiomeName)
      .Field("ZoneEntries", &BiomesTableEntry::ZoneEntries);
}
void BiomesTable::Describe(TypeBuilder<BiomesTable>& type) { type.Field("BiomeEntries", &BiomesTable::BiomeEntries); }

std::string BiomeZonesTableEntry::GetDisplayName() const { return "Zone " + ID + ": " + ZoneName; }
std::string BiomesTableEntry::GetDisplayName() const {
  // Biome 3 reads "Biome 3" without a name and "Biome 3: Name" with one.
  return BiomeName.empty() ? Format("Biome {0}", ID) : Format("Biome {0}: {1}", ID, BiomeName);
}

BiomeZonesTableEntry BiomeZonesTableEntry::CreateDefaultWithID(std::string id, int rowID) {
  BiomeZonesTableEntry zone;
  zone.ID = std::move(id);
  zone.rowID_ = rowID;
  return zone;
}
BiomesTableEntry BiomesTableEntry::CreateDefaultWithID(int id) {
  BiomesTableEntry biome;
  biome.ID = id;
  return biome;
}

void BiomesTableEntry::GetAllZonesEntries(std::vector<const BiomeZonesTableEntry*>& entries) const {
  entries.clear();
  for (const BiomeZonesTableEntry& zone : ZoneEntries) entries.push_back(&zone);
}
const BiomeZonesTableEntry* BiomesTableEntry::FindZone(std::string_view id) const {
  // Compares whole ids, so "4.3" is looked up with its biome part.
  const auto found = std::ranges::find(ZoneEntries, id, &BiomeZonesTableEntry::ID);
  return found == ZoneEntries.end() ? nullptr : &*found;
}

// Starts at the count plus one and goes up until the id is free. If biome 4 had zones 1 to 3 and
// lost "4.1", two remain; the search starts at 3, finds "4.3" taken and returns "4.4". The number
// also becomes the row id.
BiomeZonesTableEntry& BiomesTableEntry::GenerateAndAddZoneEntryWithUniqueID() {
  int number = static_cast<int>(ZoneEntries.size()) + 1;
  // After a zone was removed, the number may belong to a later one.
  while (FindZone(Format("{0}.{1}", ID, number))) ++number;
  return ZoneEntries.emplace_back(BiomeZonesTableEntry::CreateDefaultWithID(Format("{0}.{1}", ID, number), number));
}

const BiomesTableEntry* BiomesTable::GetEntryByID(int entryID) const {
  const auto found = std::ranges::find(BiomeEntries, entryID, &BiomesTableEntry::ID);
  return found == BiomeEntries.end() ? nullptr : &*found;
}
void BiomesTable::GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const {
  entryList.clear();
  for (const BiomesTableEntry& biome : BiomeEntries) entryList.push_back(&biome);
}

// Takes the largest id plus one, so gaps are not filled: 1, 2 and 7 give 8, and an empty table
// gives 1.
BiomesTableEntry& BiomesTable::GenerateAndAddEntryWithUniqueID() {
  int largest = 0;
  for (const BiomesTableEntry& biome : BiomeEntries) largest = std::max(largest, biome.ID);
  return BiomeEntries.emplace_back(BiomesTableEntry::CreateDefaultWithID(largest + 1));
}

}  // namespace Vantor::ExplorationScoutMode
