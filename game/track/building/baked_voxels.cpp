/*
 * Finds models for cells of ground by the pattern of filled cells around them. CodeAt packs the
 * pattern into the low 27 bits of an int, and the configurations are searched for that code from
 * the front. The first match wins, so a code should occur once, which CheckContent verifies. Apart
 * from this, LogHashCode keeps statistics in static data that all assets share and Init resets.
 */
#include "game/track/building/baked_voxels.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/building/track_voxel_blueprint.h"

namespace Ostrel::Nembra::RunnerMode {

void BakedVoxelSO::BakedConfiguration::Describe(TypeBuilder<BakedConfiguration>& type) {
  type.Field("AssetInstanceIdentifiers", &BakedConfiguration::AssetInstanceIdentifiers)
      .Field("HashCode", &BakedConfiguration::HashCode)
      .Field("BakedVoxel", &BakedConfiguration::BakedVoxel);
}
void BakedVoxelSO::Describe(TypeBuilder<BakedVoxelSO>& type) {
  type.Field("BakedConfigurations", &BakedVoxelSO::BakedConfigurations_);
}

void BakedVoxelSO::CheckContent(const Reader& reader) const {
  for (const BakedConfiguration& one : BakedConfigurations_) {
    // Each entry is compared with the whole list, so a code that occurs twice is reported twice.
    if (std::ranges::count(BakedConfigurations_, one.HashCode, &BakedConfiguration::HashCode) > 1) {
      reader.Inside("BakedConfigurations").Complain(Format("several models for the code {0}", one.HashCode));
    }
  }
}

// ---- codes ----

static int CodeAt(const Grid3D<bool>& grid, Coordinates first) {
  int code = 0;
  for (const Coordinates cell : RectangularVolumeCoordinates(VoxelNeighborhoodCode::Size)) {
    const bool* const isFilled = grid.Find(first + cell);
    // A position for which the grid has no cell counts as empty.
    if (isFilled && *isFilled) code |= VoxelNeighborhoodCode::BitOf(cell);
  }
  return code;
}

int BakedVoxelSO::GridToHashCode(const Grid3D<bool>& twentySevenCellsGridOccupied) {
  return CodeAt(twentySevenCellsGridOccupied, Coordinates::Zero);
}

int BakedVoxelSO::GridToHashCode(const Grid3D<bool>& gridWithBorder, Coordinates cell) {
  // The cell is counted without the border, so the same numbers name the lowest corner of its
  // neighbourhood in the grid with border. Cell (0, 0, 0) lies at (1, 1, 1) there, and its 27
  // cells begin at (0, 0, 0).
  return CodeAt(gridWithBorder, cell) | TrackVoxelBlueprint::Itself;
}

int BakedVoxelSO::GridToHashCodeMajorAxisOnly(const Grid3D<bool>& gridWithBorder, Coordinates cell) {
  return GridToHashCode(gridWithBorder, cell) & TrackVoxelBlueprint::Enclosed;
}

Grid3D<bool> BakedVoxelSO::HashCodeToGrid(int hashCode) {
  Grid3D<bool> grid(VoxelNeighborhoodCode::Size);
  // Reverses the packing: cell (2, 1, 0) is filled if bit 2 + 3 = 5 is set, which has the value
  // 32.
  for (const Coordinates cell : grid.Coordinates()) grid.Set(cell, hashCode & VoxelNeighborhoodCode::BitOf(cell));
  return grid;
}

static std::map<int, int>& CountsOfCodes() {
  static std::map<int, int> counts;
  return counts;
}
static constinit int countedCodes = 0;

void BakedVoxelSO::LogHashCode(int hashCode) {
  ++CountsOfCodes()[hashCode];
  const int total = ++countedCodes;
  if (total % 100 != 0) return;
  for (const auto& [code, count] : CountsOfCodes()) {
    // Leaves out codes below 2.5 percent of all calls, rounded up: at 100 calls a code needs 3, at
    // 200 it needs 5.
    if (count < std::ceil(static_cast<float>(total) * 0.025f)) continue;
    std::string text = Format("[BakedVoxelTileSidesSO] {0}: {1} of {2}", code, count, total);
    int cells = 0;
    for (const Coordinates cell : RectangularVolumeCoordinates(VoxelNeighborhoodCode::Size)) {
      if (!(code & VoxelNeighborhoodCode::BitOf(cell))) continue;
      // Starts a new line before every third filled cell, beginning with the first.
      text += Format("{0}{{{1}, {2}, {3}}},", cells++ % 3 == 0 ? "\n" : " ", cell.X, cell.Y, cell.Z);
    }
    Log(text);
  }
}

void BakedVoxelSO::Init() {
  // The map and the total must be reset together, because the threshold compares one with the
  // other.
  CountsOfCodes().clear();
  countedCodes = 0;
}

// ---- models ----

LookTemplate BakedVoxelSO::GetBakedConfigurationByHashCode(int hashCode) const {
  const auto found = std::ranges::find(BakedConfigurations_, hashCode, &BakedConfiguration::HashCode);
  return found == BakedConfigurations_.end() ? LookTemplate() : found->BakedVoxel;
}

void BakedVoxelSO::CollectBakedVoxels(LookTemplates& set) const {
  for (const BakedConfiguration& one : BakedConfigurations_) {
    if (one.BakedVoxel) set.insert(one.BakedVoxel);
  }
}

void BakedVoxelSO::AddBakedConfigurationByHashCodeAndObject(int hashCode, const LookTemplate& bakedVoxel) {
  const auto found = std::ranges::find(BakedConfigurations_, hashCode, &BakedConfiguration::HashCode);
  if (found != BakedConfigurations_.end()) {
    // A null model replaces the old one but keeps the entry, so a lookup then gives null as for an
    // unknown code. For a code without an entry, null adds nothing.
    found->BakedVoxel = bakedVoxel;
  } else if (bakedVoxel) {
    BakedConfigurations_.push_back({{bakedVoxel.InstanceId()}, hashCode, bakedVoxel});
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
