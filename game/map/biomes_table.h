#pragma once
#include <string>
#include <vector>

#include "engine/data/asset_link.h"
#include "framework/values/data_table.h"
#include "game/names.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::ExplorationScoutMode {

// A part of a land, with a name and a road of its own. Cells of the map name it by its id.
struct BiomeZonesTableEntry {
  std::string ID;  // the biome's number, a full stop and its own: "4.3"
  std::string ZoneName;  // key of its text
  AssetLink<TrackOrchestratorConfiguration> ZoneOrchestratorConfiguration;

  std::string GetDisplayName() const;
  static void Describe(TypeBuilder<BiomeZonesTableEntry>& type);
};

struct BiomesTableEntry final : IDataTableEntry {
  int ID = 0;
  std::string BiomeName;
  std::vector<BiomeZonesTableEntry> ZoneEntries;

  int RowID() const override { return ID; }
  const BiomeZonesTableEntry* FindZone(std::string_view id) const;  // null when there is none
  BiomeZonesTableEntry& GenerateAndAddZoneEntryWithUniqueID();
  std::string GetDisplayName() const;
  static void Describe(TypeBuilder<BiomesTableEntry>& type);
};

// For whoever builds regions: their lands, and the zones in them.
class BiomesTable final : public DataTable {
 public:
  static void Describe(TypeBuilder<BiomesTable>& type);

  const BiomesTableEntry* GetEntryByID(int entryID) const override;
  void GetAllEntries(std::vector<const IDataTableEntry*>& entryList) const override;
  BiomesTableEntry& GenerateAndAddEntryWithUniqueID();

  std::vector<BiomesTableEntry> BiomeEntries;
};

}  // namespace Vantor::ExplorationScoutMode
