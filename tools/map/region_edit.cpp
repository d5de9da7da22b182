/*
 * Changes the cells of a region and writes the result as JSON text. The type of a cell is not
 * stored: TypeOf derives it from the lanes and the lists of chests, starting cells and landmarks,
 * and SetType edits those. Lanes are ordered ways of neighbouring cells; JoinLane and CutLanes add
 * a cell to them or take it out. WriteInto updates the text of a region's file, whereas TextOf
 * writes that of objectives from scratch, and both get their layout from WholeFile.
 */
#include "tools/map/region_edit.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/assets.h"
#include "engine/data/data_node.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/text/text.h"

namespace Vantor::ExplorationScoutMode::Regions {

using Json = nlohmann::ordered_json;

EnumNames<CellType> NamesOf(CellType) {
  using enum CellType;
  static constexpr std::pair<std::string_view, CellType> names[] = {{"Default", Default},
                                                                    {"Landmark", Landmark},
                                                                    {"Starting", Starting},
                                                                    {"Unexplorable", Unexplorable},
                                                                    {"TreasureChest", TreasureChest}};
  return names;
}

static bool Lists(const std::vector<BoardPlace>& list, BoardPlace cell) { return std::ranges::count(list, cell) > 0; }

// The order of the tests decides for a cell in several lists: a cell on no lane is unexplorable
// whatever else lists it, then a chest goes before a start, and a start before a landmark.
CellType TypeOf(const GameBoardConfiguration& region, BoardPlace cell) {
  if (std::ranges::none_of(region.Lanes, [=](const auto& lane) { return Lists(lane, cell); }))
    return CellType::Unexplorable;
  if (Lists(region.TreasureChests, cell)) return CellType::TreasureChest;
  if (Lists(region.StartingCells, cell)) return CellType::Starting;
  const bool hasLandmark = std::ranges::count(region.Landmarks, cell, &LandmarkConfiguration::Coordinates) > 0;
  return hasLandmark ? CellType::Landmark : CellType::Default;
}

using Lane = std::vector<BoardPlace>;

// Extends a way that ends beside the cell, or else adds a new way that branches off there. Pieces of ways that were cut
// at this cell are joined again.
static bool JoinLane(GameBoardConfiguration& region, BoardPlace cell) {
  // True for the four direct neighbours only: a diagonal one has the distance 2, the cell itself
  // 0.
  const auto isBeside = [=](BoardPlace other) {
    return std::abs(other[0] - cell[0]) + std::abs(other[1] - cell[1]) == 1;
  };
  // A lane that starts beside the cell, but not at a starting cell, is taken for the rear piece of
  // a way that was cut here.
  const auto isCutOff = [&](const Lane& lane) {
    return !lane.empty() && !Lists(region.StartingCells, lane.front()) && isBeside(lane.front());
  };
  std::vector<Lane>& lanes = region.Lanes;
  // Rear pieces are left out, for they are to follow the cell and not to lead to it.
  const auto before = std::ranges::find_if(
      lanes, [&](const Lane& lane) { return !lane.empty() && !isCutOff(lane) && isBeside(lane.back()); });
  Lane way;
  if (before != lanes.end()) {
    way = *before;
    lanes.erase(before);
  } else {
    for (const Lane& lane : lanes) {
      const auto beside = std::ranges::find_if(lane, isBeside);
      if (isCutOff(lane) || beside == lane.end()) continue;
      // Copies the way up to the neighbour and leaves the lane as it is. With a lane A, B, C and a
      // cell beside B, the new way is A, B and the cell.
      way.assign(lane.begin(), beside + 1);
      break;
    }
  }
  // Nothing has been changed at this point if no way was found, so the caller can simply refuse.
  if (way.empty()) return false;
  way.push_back(cell);
  bool goesOn = false;
  // Every rear piece gets the whole way in front. If 1, 2, 3, 4, 5 was cut at 3, the way 1, 2
  // becomes 1, 2, 3, and the piece 4, 5 becomes 1, 2, 3, 4, 5 again. Only if no piece follows does
  // the way become a lane of its own.
  for (Lane& lane : lanes) {
    if (!isCutOff(lane)) continue;
    lane.insert(lane.begin(), way.begin(), way.end());
    goesOn = true;
  }
  if (!goesOn) lanes.push_back(std::move(way));
  return true;
}

// Splits each lane at the cell and drops empty and equal pieces. Lanes 1, 2, 3 and 1, 2, 4 cut at
// 2 leave 1, 3 and 4, as the second 1 is a duplicate. A lane without the cell stays whole.
static void CutLanes(std::vector<Lane>& lanes, BoardPlace cell) {
  std::vector<Lane> pieces;
  const auto keep = [&](Lane piece) {
    if (!piece.empty() && !std::ranges::count(pieces, piece)) pieces.push_back(std::move(piece));
  };
  for (const Lane& lane : lanes) {
    const auto cut = std::ranges::find(lane, cell);
    keep(Lane(lane.begin(), cut));
    if (cut != lane.end()) keep(Lane(cut + 1, lane.end()));
  }
  lanes = std::move(pieces);
}

// The copy has an address of its own, so that the region can be saved.
static Ref<LandmarkObjectivesScriptable> CopyObjectives(const LandmarkObjectivesScriptable& objectives,
                                                        BoardPlace cell) {
  const std::string address = Format("{0}_{1}_{2}", assets->AddressOf(objectives), cell[0], cell[1]);
  // An address that exists already, as when a landmark is set again at the same cell, is used
  // again, and its contents are replaced below. A new one first gets a minimal text with a guid of
  // its own, so that Find has something to load.
  if (!assets->Exists(address)) {
    assets->AddText(address, Format(R"({"guid": "{0}", "type": "LandmarkObjectivesScriptable"})",
                                    engine::Guid::Random().ToString()));
  }
  Ref copy = assets->Find<LandmarkObjectivesScriptable>(address);
  copy->Objectives = objectives.Objectives;
  copy->CanCompleteMultipleOjectives = objectives.CanCompleteMultipleOjectives;
  return copy;
}

// Gives the cell the type, or returns false and leaves the region unchanged: if there is no
// landmark to copy, if the only starting cell would vanish, or if no lane passes beside an
// unexplorable cell. JoinLane has to be the last test, since it changes the lanes when it
// succeeds.
bool SetType(GameBoardConfiguration& region, BoardPlace cell, CellType type) {
  const CellType before = TypeOf(region, cell);
  if (type == CellType::Landmark && region.Landmarks.empty()) return false;
  if (type != CellType::Starting && region.StartingCells == std::vector{cell}) return false;
  if (before == CellType::Unexplorable && type != before && !JoinLane(region, cell)) return false;

  // A copy, not a reference: push_back below may move the landmarks, while the objectives of this
  // one are still needed afterwards.
  const LandmarkConfiguration latest = region.Landmarks.empty() ? LandmarkConfiguration() : region.Landmarks.back();
  // Removed from both lists whatever the type, so that setting a type twice makes no second entry.
  std::erase(region.StartingCells, cell);
  std::erase(region.TreasureChests, cell);
  if (type != CellType::Landmark)
    std::erase_if(region.Landmarks, [=](const auto& landmark) { return landmark.Coordinates == cell; });
  switch (type) {
    case CellType::Default: break;
    case CellType::Landmark:
      // A landmark that is chosen again keeps its objectives and points.
      if (before == type) break;
      region.Landmarks.push_back(latest);
      region.Landmarks.back().Coordinates = cell;
      region.Landmarks.back().LandmarkObjectives = CopyObjectives(*latest.LandmarkObjectives, cell);
      break;
    case CellType::Starting: region.StartingCells.push_back(cell); break;
    case CellType::TreasureChest: region.TreasureChests.push_back(cell); break;
    case CellType::Unexplorable: CutLanes(region.Lanes, cell);
  }
  return true;
}

// Flips the bits of the side: an entry of 5 with side 4 becomes 1, and the same call again makes
// it 5. Cells without walls have no entry, so one is added when needed and erased once no wall is
// left.
void ToggleWall(GameBoardConfiguration& region, BoardPlace cell, CellWalls side) {
  auto found = std::ranges::find(region.CellWalls, cell, &CellWallLocation::Coordinate);
  if (found == region.CellWalls.end()) found = region.CellWalls.insert(found, {.Coordinate = cell});
  found->CellWalls = static_cast<CellWalls>(static_cast<int>(found->CellWalls) ^ static_cast<int>(side));
  if (found->CellWalls == CellWalls::None) region.CellWalls.erase(found);
}

// Takes the same five lists that WriteInto writes. A further list to be edited has to be added to
// both, or memory and file would differ after saving.
void TakeOver(GameBoardConfiguration& region, const GameBoardConfiguration& edited) {
  region.StartingCells = edited.StartingCells;
  region.Lanes = edited.Lanes;
  region.Landmarks = edited.Landmarks;
  region.TreasureChests = edited.TreasureChests;
  region.CellWalls = edited.CellWalls;
}

// ---- the file ----

static std::string OneLine(const Json& value) {
  std::vector<std::string> parts;
  if (value.is_object()) {
    // Dumping the key as a JSON value adds its quotes and escapes.
    for (const auto& [key, member] : value.items()) parts.push_back(Json(key).dump() + ": " + OneLine(member));
    return "{" + Join(parts, ", ") + "}";
  }
  if (!value.is_array()) return value.dump();
  for (const Json& element : value) parts.push_back(OneLine(element));
  return "[" + Join(parts, ", ") + "]";
}

// A line for each member, and for each object of a long list.
static std::string WholeFile(const Json& json) {
  constexpr std::size_t LongestLine = 160;
  std::vector<std::string> members;
  for (const auto& [key, value] : json.items()) {
    std::string text = OneLine(value);
    // An empty list is only two characters long, so front is reached only for a list with
    // elements. Lanes are lists of lists, not of objects, and therefore stay on one line however
    // long they are.
    if (text.size() > LongestLine && value.is_array() && value.front().is_object()) {
      std::vector<std::string> lines;
      for (const Json& element : value) lines.push_back("    " + OneLine(element));
      text = "[\n" + Join(lines, ",\n") + "\n  ]";
    }
    members.push_back("  " + Json(key).dump() + ": " + text);
  }
  return "{\n" + Join(members, ",\n") + "\n}\n";
}

std::string WriteInto(const std::string& file, const GameBoardConfiguration& region) {
  // The ordered kind of JSON keeps members in the file's order, so those that aren't edited stay
  // where they are. Text that is no JSON throws here.
  Json json = Json::parse(file);
  const auto set = [&json](const char* name, const auto& list) {
    // An empty list is written only over an existing member, which clears it; otherwise saving
    // would add empty members to the file.
    if (list.empty() && !json.contains(name)) return;
    DataWriter writer(&json[name]);
    Value<std::decay_t<decltype(list)>>::Write(list, writer);
  };
  set("StartingCells", region.StartingCells);
  set("Lanes", region.Lanes);
  set("Landmarks", region.Landmarks);
  set("TreasureChests", region.TreasureChests);
  set("CellWalls", region.CellWalls);
  return WholeFile(json);
}

std::string TextOf(const LandmarkObjectivesScriptable& objectives) {
  Json json = {{"guid", objectives.Guid()}, {"type", "LandmarkObjectivesScriptable"}};
  // Flags are written only when true, here and for each objective below, so a missing member
  // stands for false.
  if (objectives.CanCompleteMultipleOjectives) json["CanCompleteMultipleOjectives"] = true;
  for (const LandmarkObjectives& objective : objectives.Objectives) {
    Json& written = json["Objectives"].emplace_back();
    written["ObjectiveEnums"] = NameOfEnum(objective.ObjectiveEnums);
    written["NeededPoints"] = objective.NeededPoints;
    if (objective.CompleteInOneRun) written["CompleteInOneRun"] = true;
  }
  return WholeFile(json);
}

}  // namespace Vantor::ExplorationScoutMode::Regions
