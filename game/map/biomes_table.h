#pragma once
#include <string>
#include <vector>

#include "engine/data/asset_link.h"
#include "framework/values/data_table.h"
#include "game/names.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::ExplorationScoutMode {

// A zone of a biome, with its own name and road. Cells of the map refer to it by id.
struct BiomeZonesTableEntry final : IDataTableEntry {
  std::string ID;  // id of the biome, a full stop, and the zone's number: "4.3"
  std::string ZoneName;  // text key
  AssetLink<TrackOrchestratorConfiguration> ZoneOrchestratorConfiguration;

  int RowID() const override { return rowID_; }
  std::string GetDisplayName() const;
  static BiomeZonesTableEntry CreateDefaultWithID(std::string id, int rowID);
  static void Describe(TypeBuilder<BiomeZonesTableEntry>& type);

 private:
  int rowID_ = 0;  // the zone's number; not stored, so that it is 0 for entries from a file
};

struct BiomesTableEntry final : IDataTableEntry {
  int ID = 0;
  std::string BiomeName;
  std::vector<BiomeZonesTableEntry> ZoneEntries;

  int RowID() const override { return ID; }
  void GetAllZonesEntries(std::vector<const BiomeZonesTableEntry*>& entries) const;  // replaces the list
  const BiomeZonesTableEntry* FindZone(std::string_view id) const;  // null if no zone has this id
  BiomeZonesTableEntry& GenerateAndAddZoneEntryWithUniqueID();
  std::string GetDisplayName() const;
  static BiomesTableEntry CreateDefaultWithID(int id);
  static void Describe(TypeBuilder<BiomesTableEntry>& type);
};

// All biomes with their zones. Used only when regions are built.
class BiomesTable final : public DataTable {
 public:
  static void Describe(TypeBuilder<BiomesTable>& type);

  const BiomesTableEntry* GetEntryByID(int entryID) const override;
  void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const override;
  BiomesTableEntry& GenerateAndAddEntryWithUniqueID() override;

  std::vector<BiomesTableEntry> BiomeEntries;
};

}  // namespace Vantor::ExplorationScoutMode
