/*
 * Chooses the models of the road's body from codes with one bit for each filled neighbour. Tools
 * file baked models under such codes, read from the models' names, and lookups use the same codes;
 * for curbs, the Edges table serves both directions. Parts without baked models use CollectLooks
 * instead, which picks from lists for each open side. GetSubobjects gathers the models of both
 * kinds.
 */
#include "game/track/building/voxel_tile.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/track/building/track_voxel_blueprint.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

void VoxelPartsSO::Faces::Describe(TypeBuilder<Faces>& type) {
  type.Field("Near", &Faces::Near).Field("Left", &Faces::Left).Field("Right", &Faces::Right).Field("Far", &Faces::Far);
}

// SelectedToAdd is left out, as it only holds a tool's current selection.
void VoxelPartsSO::Describe(TypeBuilder<VoxelPartsSO>& type) {
  type.Field("VoxelsScriptableObject", &VoxelPartsSO::VoxelsScriptableObject)
      .Field("CurbsScriptableObject", &VoxelPartsSO::CurbsScriptableObject)
      .Field("Sides", &VoxelPartsSO::Sides_)
      .Field("DeepSides", &VoxelPartsSO::DeepSides_)
      .Field("Rims", &VoxelPartsSO::Rims_)
      .Field("StoreysBelow", &VoxelPartsSO::StoreysBelow_);
}

void VoxelPartsSO::CheckContent(const Reader& reader) const {
  // Passes if both are set or both are null. GetSubobjects tests only VoxelsScriptableObject and
  // then uses the curbs as well, so one without the other is reported here.
  if (!VoxelsScriptableObject == !CurbsScriptableObject) return;
  reader.Complain(VoxelsScriptableObject ? "_VoxelPartsSO.CurbsScriptableObject unset"
                                         : "_VoxelPartsSO.VoxelsScriptableObject unset");
}

// ---- baked ----

// The cells beyond the twelve edges of a cell, named after their side: left or right, down or up, near or far. A curb
// that is named after several belongs to the first of them here.
static constexpr std::pair<std::string_view, Coordinates> Edges[] = {
    {"DF", {1, 0, 2}}, {"DN", {1, 0, 0}}, {"LD", {0, 0, 1}}, {"LF", {0, 1, 2}}, {"LN", {0, 1, 0}}, {"LU", {0, 2, 1}},
    {"RD", {2, 0, 1}}, {"RF", {2, 1, 2}}, {"RN", {2, 1, 0}}, {"RU", {2, 2, 1}}, {"UF", {1, 2, 2}}, {"UN", {1, 2, 0}}};

std::vector<LookTemplate> VoxelPartsSO::GetCurbsByGrid(int adjacencyHashCode, bool isGutter) const {
  using VoxelNeighborhoodCode::BitOf;
  std::vector<LookTemplate> curbs;
  for (const auto& [name, edge] : Edges) {
    // These edges run from left to right (DF, DN, UF and UN); a gutter keeps the other eight.
    if (isGutter && edge.X == 1) continue;
    bool hasCurb = !(adjacencyHashCode & BitOf(edge));
    // Puts the edge's value into one axis at a time. For LU, {0, 2, 1}, that gives the left cell
    // {0, 1, 1}, the one above {1, 2, 1}, and {1, 1, 1}, the cell itself, so the code must have
    // the cell's own bit set too.
    for (int axis = 0; axis < 3; ++axis) {
      Coordinates beside = Coordinates::One;
      beside[axis] = edge[axis];
      hasCurb &= (adjacencyHashCode & BitOf(beside)) != 0;
    }
    // A missing curb is only logged; the cell keeps its other curbs.
    if (!hasCurb) continue;
    if (const LookTemplate curb = CurbsScriptableObject->GetBakedConfigurationByHashCode(BitOf(edge))) {
      curbs.push_back(curb);
    } else {
      LogError(
          Format("Could not find expected curb game object for hash code {0}. Expecting this hash code for {1} "
                 "Curb rule is voxel on edge unfilled, adjacent voxels on major axis filled.",
                 BitOf(edge), name));
    }
  }
  return curbs;
}

void VoxelPartsSO::PopulateVoxelsWithSelected() {
  using enum TrackVoxelBlueprint::Face;
  static constexpr TrackVoxelBlueprint::Face digits[] = {Left, Right, Down, Up, Near, Far};
  for (const LookTemplate& look : SelectedToAdd) {
    const std::string& name = look->Name();
    const std::size_t first = name.find_last_not_of("01") + 1;  // 0 if the name has nothing else
    if (name.size() - first != std::size(digits)) {
      LogError("Failed to process " + name + ". Requires a string of 6 digits containing 0 or 1");
      continue;
    }
    // Codes include the cell's own bit whatever the digits say: "Rock_110011" gives Itself, Left,
    // Right, Near and Far.
    int code = Itself;
    for (std::size_t i = 0; i < std::size(digits); ++i) code |= name[first + i] == '1' ? digits[i] : 0;
    VoxelsScriptableObject->AddBakedConfigurationByHashCodeAndObject(code, look);
  }
}

void VoxelPartsSO::PopulateCurbsWithSelected() {
  for (const LookTemplate& look : SelectedToAdd) {
    const std::string name = ToUpper(look->Name());
    // Table order decides, not the order in the name: "Rock_UN_LU" is filed under LU.
    const auto edge =
        std::ranges::find_if(Edges, [&](const auto& entry) { return Contains(name, "_" + std::string(entry.first)); });
    if (edge == std::end(Edges)) {
      LogError("Failed to process " + look->Name() +
               ". Requires _ followed by _DF, _DN, etc for down (D), up (U), near (N), far (F), left (L), right (R).");
      continue;
    }
    CurbsScriptableObject->AddBakedConfigurationByHashCodeAndObject(VoxelNeighborhoodCode::BitOf(edge->second), look);
  }
}

// ---- sides ----

void VoxelPartsSO::CollectLooks(Cell cell, std::vector<Look>& looks) const {
  using Models = std::vector<LookTemplate> Faces::*;
  static constexpr std::pair<int, Models> faces[] = {{TrackVoxelBlueprint::Near, &Faces::Near},
                                                     {TrackVoxelBlueprint::Left, &Faces::Left},
                                                     {TrackVoxelBlueprint::Right, &Faces::Right},
                                                     {TrackVoxelBlueprint::Far, &Faces::Far}};
  constexpr Vec3 Size = VoxelMetrics::SurfaceVoxelSizeInMeters;
  // A filled cell above means that this one has no floor on top, so it takes the deep sides and no
  // rims.
  const bool isDeep = cell.AdjacencyHashCode & TrackVoxelBlueprint::Up;
  for (const auto& [face, models] : faces) {
    if (cell.AdjacencyHashCode & face) continue;
    const Vec3 edge{0, 0, face == TrackVoxelBlueprint::Far ? Size.z : 0};
    const auto add = [&](const Faces& from, int storey) {
      // An empty list adds nothing and leaves Variant as it is. Otherwise each pick moves it on:
      // from 15, lists of four models give index 3, then 0. `cell` is a copy, so the caller's
      // value stays.
      const std::vector<LookTemplate>& choice = from.*models;
      if (!choice.empty())
        looks.push_back({choice[cell.Variant++ % choice.size()], edge - Vec3(0, storey * Size.y, 0)});
    };
    if (cell.HasRims && !isDeep) add(Rims_, 0);
    add(isDeep ? DeepSides_ : Sides_, 0);
    // With two storeys, a lowest cell gets two more walls on an open side, one and two cell
    // heights further down.
    for (int storey = 1; cell.IsLowest && storey <= StoreysBelow_; ++storey) add(DeepSides_, storey);
  }
}

void VoxelPartsSO::GetSubobjects(LookTemplates& set) const {
  if (VoxelsScriptableObject) {
    VoxelsScriptableObject->CollectBakedVoxels(set);
    CurbsScriptableObject->CollectBakedVoxels(set);
  }
  // The lists of sides count even if baked sets are present.
  for (const Faces* faces : {&Sides_, &DeepSides_, &Rims_}) {
    for (const auto* models : {&faces->Near, &faces->Left, &faces->Right, &faces->Far}) {
      set.insert(models->begin(), models->end());
    }
  }
}

EnumNames<VoxelTile::TileCategory> NamesOf(VoxelTile::TileCategory) {
  using enum VoxelTile::TileCategory;
  static constexpr std::pair<std::string_view, VoxelTile::TileCategory> names[] = {
      {"SurfacePart", SurfacePart}, {"GutterLeft", GutterLeft}, {"GutterRight", GutterRight}};
  return names;
}
void VoxelTile::SubVoxelInfo::Describe(TypeBuilder<SubVoxelInfo>& type) {
  type.Field("Corners", &SubVoxelInfo::Corners).Field("SubTile", &SubVoxelInfo::SubTile);
}
void VoxelTile::Describe(TypeBuilder<VoxelTile>& type) {
  type.Field("VoxelParts", &VoxelTile::VoxelParts)
      .Field("HasRims", &VoxelTile::HasRims)
      .Field("Category", &VoxelTile::Category)
      .Field("SubVoxelCorners", &VoxelTile::SubVoxelCorners);
}

}  // namespace Ostrel::Nembra::RunnerMode
