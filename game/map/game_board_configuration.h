#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/theme.h"
#include "framework/grids/coordinates.h"
#include "game/map/biomes_table.h"
#include "game/map/landmark_objectives.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::ExplorationScoutMode {

class GameBoardRegion;

// Row and column of a cell: rows count away from the player, columns to his left.
using BoardPlace = std::array<int, 2>;
inline Coordinates OnBoard(BoardPlace place) { return {place[0], 0, place[1]}; }

// Sides of a cell; north is away from the player.
enum class CellWalls { None = 0, North = 2, East = 4, South = 8, West = 16 };
EnumNames<CellWalls> NamesOf(CellWalls);
void AreFlags(CellWalls);

// OneTime ends with the cell's first run, Limited when it is complete; both then stay closed.
enum class CellReplay { Unlimited, Limited, OneTime };
EnumNames<CellReplay> NamesOf(CellReplay);

struct CellWallLocation {
  BoardPlace Coordinate{};
  ExplorationScoutMode::CellWalls CellWalls{};
  static void Describe(TypeBuilder<CellWallLocation>& type);
};

// A landmark on the board, with objectives of its own. Once it is complete, the next one in the region's list opens.
struct LandmarkConfiguration {
  BoardPlace Coordinates{};
  std::string CellTitle;  // text key
  Ref<Mesh> Look;
  Ref<LandmarkObjectivesScriptable> LandmarkObjectives;
  static void Describe(TypeBuilder<LandmarkConfiguration>& type);

  // Values of the first objective. Setting them changes the asset, and so all landmarks that share it.
  int PointsRequired() const { return FirstObjective().NeededPoints; }
  void SetPointsRequired(int points) { FirstObjective().NeededPoints = points; }
  bool CompleteInOneRun() const { return FirstObjective().CompleteInOneRun; }
  void SetCompleteInOneRun(bool inOneRun) { FirstObjective().CompleteInOneRun = inOneRun; }

 private:
  Vantor::LandmarkObjectives& FirstObjective() const { return LandmarkObjectives->Objectives.at(0); }
};

// Settings that distinguish one cell from the others of its region.
struct CellInfoConfiguration {
  BoardPlace Coordinates{};
  bool UseCustomColor = false;  // use the three colours below
  Colour CellColor, CellColorLight, CellColorDark;
  bool SkipCellInfoPopup = false;  // a tap selects the cell without opening its popup
  bool UseCustomTitle = false;
  std::string CellTitle;  // text key
  bool EndRunWhenPointsMet = false;
  ExplorationScoutMode::CellReplay CellReplay{};
  bool OverrideTrackSystemConfig = false;
  AssetLink<TrackSystemConfiguration> TrackSystemConfigOverride;
  bool OverrideOrchestratorConfig = false;
  AssetLink<TrackOrchestratorConfiguration> OrchestratorConfigOverride;
  static void Describe(TypeBuilder<CellInfoConfiguration>& type);
};

// A cell's settings. If it belongs to a zone of the region's biome, the zone sets title and road.
class CellData {
 public:
  CellData() = default;
  CellData(const Ref<BiomesTable>& dataTable, int currentBiomeID);
  static void Describe(TypeBuilder<CellData>& type);

  std::string CurrentZone;  // id of the zone; empty: none
  CellInfoConfiguration CellInfo;
  int CurrentBiomeID = 0;  // not stored, like the table: the region sets both when it is loaded

  const Ref<BiomesTable>& DataTable() const { return biomesDataTable_; }
  void SetDataTable(const Ref<BiomesTable>& table);  // a new table also sets title and road
  void SetZonesCellInfo();
  std::vector<std::pair<std::string, std::string>> GetAllZonesValues() const;  // names and ids, to choose from

 private:
  const BiomesTableEntry* Biome() const {
    return biomesDataTable_ ? biomesDataTable_->GetEntryByID(CurrentBiomeID) : nullptr;
  }

  Ref<BiomesTable> biomesDataTable_;
};

// One region of the map: the cells of its board, the ways over it, landmarks, and the goal at the far end.
class GameBoardConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GameBoardConfiguration>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  GameBoardRegion CreateRegion() const;

  // For tools.
  void GenerateAndAddCellData();
  void UpdateDataTableOnElements();
  void UpdateBiomeOnElements();
  std::vector<std::pair<std::string, int>> GetAllBiomesValues() const;  // names and ids, to choose from

  BoardPlace Dimensions{};  // numbers of rows and columns
  int PointsForEachCell = 2000;  // metres that complete an ordinary cell
  int PointsForGrandVorhold = 2000;  // metres in one run that complete the goal, if GrandVorholdConfiguration is null
  Ref<LandmarkObjectivesScriptable> GrandVorholdConfiguration;
  // Ways from a starting cell to the goal, which opens once one of them is complete. They may share cells.
  std::vector<std::vector<BoardPlace>> Lanes;
  std::vector<BoardPlace> StartingCells;
  std::vector<CellWallLocation> CellWalls;
  std::vector<LandmarkConfiguration> Landmarks;
  std::vector<BoardPlace> TreasureChests;  // cells with a reward, which the player finds on completing them
  Ref<Mesh> Ground;  // the land around the board
  Ref<engine::Theme> Theme;  // colours, light and air of the region
  Colour RegionCellColor, RegionCellColorLight, RegionCellColorDark;
  static constexpr const char* DefaultTitle = "Region_BlazingSands";
  std::string RegionCellTitle = DefaultTitle;  // text key
  AssetLink<TrackOrchestratorConfiguration> RegionTrackOrchestratorConfiguration;  // road of the region's cells
  // Road of the goal; empty: the same as for cells.
  AssetLink<TrackOrchestratorConfiguration> GrandVorholdTrackOrchestratorConfiguration;
  // Stretches of the region and of its goal, with a road that is used where no other is named. Empty: the default
  // ones, and for the goal those of the region.
  AssetLink<TrackSystemConfiguration> RegionTrackSystemConfiguration, GrandVorholdTrackSystemConfiguration;

  Ref<ExplorationScoutMode::BiomesTable> BiomesTable;
  int CurrentBiome = 0;  // id of the biome that the cells' zones belong to
  std::vector<ExplorationScoutMode::CellData> CellData;
};

}  // namespace Vantor::ExplorationScoutMode
