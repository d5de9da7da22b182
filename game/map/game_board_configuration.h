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

using BoardPlace = std::array<int, 2>;  // of a cell: how far away from the player, and how far to his left
inline Coordinates OnBoard(BoardPlace place) { return {place[0], 0, place[1]}; }

enum class CellWalls { None = 0, North = 2, East = 4, South = 8, West = 16 };  // north is away from the player
EnumNames<CellWalls> NamesOf(CellWalls);
constexpr CellWalls operator|(CellWalls a, CellWalls b) {
  return static_cast<CellWalls>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(CellWalls walls, CellWalls side) { return (walls | side) == walls; }

enum class CellReplay { Unlimited, Limited, OneTime };  // the last one is done with its first run; both end for good
EnumNames<CellReplay> NamesOf(CellReplay);

struct CellWallLocation {
  BoardPlace Coordinate{};
  ExplorationScoutMode::CellWalls CellWalls{};
  static void Describe(TypeBuilder<CellWallLocation>& type);
};

// A sight on the board. It asks for more than an ordinary cell, and keeps a key to the region's goal.
struct LandmarkConfiguration {
  BoardPlace Coordinates{};
  std::string CellTitle;  // key of its text
  Ref<Mesh> Look;
  Ref<LandmarkObjectivesScriptable> LandmarkObjectives;
  static void Describe(TypeBuilder<LandmarkConfiguration>& type);
};

// What makes one cell different from the others of its region.
struct CellInfoConfiguration {
  BoardPlace Coordinates{};
  bool UseCustomColor = false;  // the three below
  Colour CellColor, CellColorLight, CellColorDark;
  bool SkipCellInfoPopup = false;  // a tap only chooses it
  bool UseCustomTitle = false;
  std::string CellTitle;  // key of its text
  bool EndRunWhenPointsMet = false;
  ExplorationScoutMode::CellReplay CellReplay{};
  bool OverrideTrackSystemConfig = false;
  AssetLink<TrackSystemConfiguration> TrackSystemConfigOverride;
  bool OverrideOrchestratorConfig = false;
  AssetLink<TrackOrchestratorConfiguration> OrchestratorConfigOverride;
  static void Describe(TypeBuilder<CellInfoConfiguration>& type);
};

// The same, with title and road of a zone of the region's biome.
struct CellData {
  std::string CurrentZone;  // its id; empty: none
  CellInfoConfiguration CellInfo;

  void SetZonesCellInfo(const BiomesTable& table, int biome);
  static void Describe(TypeBuilder<CellData>& type);
};

// One region of the map: a board of cells, the ways over it, its sights, and the goal behind them.
class GameBoardConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GameBoardConfiguration>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  GameBoardRegion CreateRegion() const;

  BoardPlace Dimensions{};  // cells away from the player, and beside each other
  int PointsForEachCell = 2000;  // metres that finish an ordinary cell
  int PointsForGrandVorhold = 2000;  // the same in one run, where the goal names no objectives
  Ref<LandmarkObjectivesScriptable> GrandVorholdConfiguration;
  std::vector<std::vector<BoardPlace>> Lanes;  // each a way from a starting cell towards the goal; they may share cells
  std::vector<BoardPlace> StartingCells;
  std::vector<CellWallLocation> CellWalls;
  std::vector<LandmarkConfiguration> Landmarks;
  std::vector<BoardPlace> TreasureChests;  // found by whoever finishes their cells
  Ref<Mesh> Ground;  // the land around the board
  Ref<engine::Theme> Theme;  // its colours, light and air
  Colour RegionCellColor, RegionCellColorLight, RegionCellColorDark;
  std::string RegionCellTitle = "Region_BlazingSands";  // key of its text
  AssetLink<TrackOrchestratorConfiguration> RegionTrackOrchestratorConfiguration;  // the road of its cells
  AssetLink<TrackOrchestratorConfiguration> GrandVorholdTrackOrchestratorConfiguration;  // of the goal; empty: the same

  Ref<ExplorationScoutMode::BiomesTable> BiomesTable;
  int CurrentBiome = 0;  // whose zones the cells name
  std::vector<ExplorationScoutMode::CellData> CellData;
};

}  // namespace Vantor::ExplorationScoutMode
