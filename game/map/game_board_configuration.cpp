/*
 * Binds the authored data of a map region to field names, completes it after loading, and reports
 * content that would block the player. OnLoad fills gaps, then passes the region's biome id and
 * table on to its CellData entries. Each entry looks up its zone in that table and overwrites its
 * own title and road with the zone's. Setting a biome id does not trigger this lookup, so the id
 * has to arrive before the table. CheckContent changes nothing in the region.
 */
#include "game/map/game_board_configuration.h"

#include <algorithm>

#include "engine/text/format.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationScoutMode {

// The sides are separate bits, so a cell walled to the north and east holds 2 + 4 = 6; the table
// names just the single sides and the empty value.
EnumNames<CellWalls> NamesOf(CellWalls) {
  using enum CellWalls;
  static constexpr std::pair<std::string_view, CellWalls> names[] = {
      {"None", None}, {"North", North}, {"East", East}, {"South", South}, {"West", West}};
  return names;
}
EnumNames<CellReplay> NamesOf(CellReplay) {
  using enum CellReplay;
  static constexpr std::pair<std::string_view, CellReplay> names[] = {
      {"Unlimited", Unlimited}, {"Limited", Limited}, {"OneTime", OneTime}};
  return names;
}

void CellWallLocation::Describe(TypeBuilder<CellWallLocation>& type) {
  type.Field("Coordinate", &CellWallLocation::Coordinate).Field("CellWalls", &CellWallLocation::CellWalls);
}
void LandmarkConfiguration::Describe(TypeBuilder<LandmarkConfiguration>& type) {
  type.Field("Coordinates", &LandmarkConfiguration::Coordinates)
      .Field("CellTitle", &LandmarkConfiguration::CellTitle)
      .Field("Look", &LandmarkConfiguration::Look)
      .Field("LandmarkObjectives", &LandmarkConfiguration::LandmarkObjectives);
}
void CellInfoConfiguration::Describe(TypeBuilder<CellInfoConfiguration>& type) {
  using Info = CellInfoConfiguration;
  type.Field("Coordinates", &Info::Coordinates)
      .Field("UseCustomColor", &Info::UseCustomColor)
      .Field("CellColor", &Info::CellColor)
      .Field("CellColorLight", &Info::CellColorLight)
      .Field("CellColorDark", &Info::CellColorDark)
      .Field("SkipCellInfoPopup", &Info::SkipCellInfoPopup)
      .Field("UseCustomTitle", &Info::UseCustomTitle)
      .Field("CellTitle", &Info::CellTitle)
      .Field("EndRunWhenPointsMet", &Info::EndRunWhenPointsMet, "EndRunOnCompletion")
      .Field("CellReplay", &Info::CellReplay)
      .Field("OverrideTrackSystemConfig", &Info::OverrideTrackSystemConfig)
      .Field("TrackSystemConfigOverride", &Info::TrackSystemConfigOverride, "TrackSystemConfiguration")
      .Field("OverrideOrchestratorConfig", &Info::OverrideOrchestratorConfig)
      .Field("OrchestratorConfigOverride", &Info::OrchestratorConfigOverride, "OrchestratorConfiguration");
}
void CellData::Describe(TypeBuilder<CellData>& type) {
  type.Field("CurrentZone", &CellData::CurrentZone).Field("CellInfo", &CellData::CellInfo);
}

CellData::CellData(const Ref<BiomesTable>& dataTable, int currentBiomeID)
    : CurrentBiomeID(currentBiomeID), biomesDataTable_(dataTable) {
  SetZonesCellInfo();
}

void CellData::SetDataTable(const Ref<BiomesTable>& table) {
  // The exchange stores the new table and yields the old one for the comparison, so
  // SetZonesCellInfo already reads the new table. Passing the same table again does nothing, even
  // if CurrentBiomeID has changed meanwhile.
  if (std::exchange(biomesDataTable_, table) != table) SetZonesCellInfo();
}

// The zone's road is used only if OverrideOrchestratorConfig is set.
void CellData::SetZonesCellInfo() {
  const BiomesTableEntry* const biome = Biome();
  const BiomeZonesTableEntry* const zone = biome ? biome->FindZone(CurrentZone) : nullptr;
  // Without a table, biome or zone the cell keeps the title and road it has, even those of an
  // earlier zone.
  if (!zone) return;
  CellInfo.OrchestratorConfigOverride = zone->ZoneOrchestratorConfiguration;
  CellInfo.CellTitle = zone->ZoneName;
  CellInfo.UseCustomTitle = true;
}

// Each pair holds the name first and then the id, which is what CurrentZone stores. The list is
// empty without a table or if the biome id has no entry.
std::vector<std::pair<std::string, std::string>> CellData::GetAllZonesValues() const {
  std::vector<std::pair<std::string, std::string>> choices;
  if (const BiomesTableEntry* const biome = Biome())
    for (const BiomeZonesTableEntry& zone : biome->ZoneEntries) choices.emplace_back(zone.ZoneName, zone.ID);
  return choices;
}

void GameBoardConfiguration::Describe(TypeBuilder<GameBoardConfiguration>& type) {
  using Region = GameBoardConfiguration;
  type.Field("RegionCellTitle", &Region::RegionCellTitle)
      .Field("Dimensions", &Region::Dimensions)
      .Field("PointsForEachCell", &Region::PointsForEachCell, "MetersToRunInEachCell")
      .Field("PointsForGrandVorhold", &Region::PointsForGrandVorhold, "MetersToRunInGrandVorhold")
      .Field("GrandVorholdConfiguration", &Region::GrandVorholdConfiguration)
      .Field("RegionTrackOrchestratorConfiguration", &Region::RegionTrackOrchestratorConfiguration)
      .Field("GrandVorholdTrackOrchestratorConfiguration", &Region::GrandVorholdTrackOrchestratorConfiguration)
      .Field("RegionTrackSystemConfiguration", &Region::RegionTrackSystemConfiguration)
      .Field("GrandVorholdTrackSystemConfiguration", &Region::GrandVorholdTrackSystemConfiguration)
      .Field("Ground", &Region::Ground)
      .Field("Theme", &Region::Theme)
      .Field("RegionCellColor", &Region::RegionCellColor)
      .Field("RegionCellColorLight", &Region::RegionCellColorLight)
      .Field("RegionCellColorDark", &Region::RegionCellColorDark)
      .Field("StartingCells", &Region::StartingCells)
      .Field("Lanes", &Region::Lanes)
      .Field("Landmarks", &Region::Landmarks)
      .Field("TreasureChests", &Region::TreasureChests)
      .Field("CellWalls", &Region::CellWalls)
      .Field("BiomesTable", &Region::BiomesTable)
      .Field("CurrentBiome", &Region::CurrentBiome)
      .Field("CellData", &Region::CellData);
}

void GameBoardConfiguration::OnLoad() {
  // The player's first cell is drawn from this list, which therefore needs at least one entry; row
  // 0, column 0 serves if the author gave none.
  if (StartingCells.empty()) StartingCells = {{0, 0}};
  if (RegionCellTitle.empty()) RegionCellTitle = DefaultTitle;
  // Must come before the table: a freshly loaded cell has no table yet, so receiving one makes it
  // look up its zone at once, and it would do so with the default id 0.
  UpdateBiomeOnElements();
  UpdateDataTableOnElements();
}

// The new cell gets table and biome at once and needs no later update. Its coordinates start as
// row 0, column 0.
void GameBoardConfiguration::GenerateAndAddCellData() { CellData.emplace_back(BiomesTable, CurrentBiome); }
void GameBoardConfiguration::UpdateDataTableOnElements() {
  for (ExplorationScoutMode::CellData& cell : CellData) cell.SetDataTable(BiomesTable);
}
void GameBoardConfiguration::UpdateBiomeOnElements() {
  // Changes the id alone; titles and roads stay those of the former biome until SetZonesCellInfo
  // runs.
  for (ExplorationScoutMode::CellData& cell : CellData) cell.CurrentBiomeID = CurrentBiome;
}
std::vector<std::pair<std::string, int>> GameBoardConfiguration::GetAllBiomesValues() const {
  std::vector<std::pair<std::string, int>> choices;
  if (BiomesTable)
    for (const BiomesTableEntry& biome : BiomesTable->BiomeEntries) choices.emplace_back(biome.BiomeName, biome.ID);
  return choices;
}

GameBoardRegion GameBoardConfiguration::CreateRegion() const { return GameBoardRegion(*this); }

// Reports errors that would make the region impossible to complete.
void GameBoardConfiguration::CheckContent(const Reader& reader) const {
  const auto isOnWay = [this](BoardPlace place) {
    return std::ranges::any_of(Lanes, [&](const auto& lane) { return std::ranges::count(lane, place) > 0; });
  };
  const auto needWay = [&](BoardPlace place, std::string_view what) {
    if (!isOnWay(place)) reader.Complain(Format("no lane leads over {0} [{1}, {2}]", what, place[0], place[1]));
  };
  const auto needBoard = [&](BoardPlace place, std::string_view what) {
    const auto [x, y] = place;
    // Dimensions are counts, so the last valid index is one less: on a board of 5 by 3 the place
    // [4, 2] is inside and [5, 0] is not.
    if (x < 0 || y < 0 || x >= Dimensions[0] || y >= Dimensions[1])
      reader.Complain(Format("{0} leaves the board at [{1}, {2}]", what, x, y));
  };
  for (const auto& lane : Lanes) {
    for (const BoardPlace place : lane) needBoard(place, "a lane");
    if (lane.empty()) reader.Complain("a lane has no cells");
  }
  // Starting cells and chests need no check against the board: a place on a lane was checked with
  // that lane, and any other is reported here.
  for (const BoardPlace start : StartingCells) needWay(start, "the starting cell");
  for (const BoardPlace chest : TreasureChests) needWay(chest, "the chest");
  for (const CellWallLocation& wall : CellWalls) needBoard(wall.Coordinate, "a wall");
  for (const ExplorationScoutMode::CellData& cell : CellData) needBoard(cell.CellInfo.Coordinates, "a cell's settings");
  // Landmarks must lie on the board, but are not required to lie on a lane.
  for (const LandmarkConfiguration& landmark : Landmarks) {
    needBoard(landmark.Coordinates, landmark.CellTitle);
    // The null check has to come first. An empty list is reported too, since FirstObjective reads
    // element 0 and throws without one.
    if (!landmark.LandmarkObjectives || landmark.LandmarkObjectives->Objectives.empty())
      reader.Complain(landmark.CellTitle + " has no objectives");
    // The count includes the landmark itself, so 1 is normal. Two landmarks on one cell are both
    // reported, each under its own title.
    if (std::ranges::count(Landmarks, landmark.Coordinates, &LandmarkConfiguration::Coordinates) > 1)
      reader.Complain(landmark.CellTitle + " shares its cell with another landmark");
  }
}

}  // namespace Vantor::ExplorationScoutMode
