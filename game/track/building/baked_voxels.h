#pragma once
#include <string>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// The 3³ cells around a cell of ground, which is the middle one, as a code: bit x + 3 y + 9 z is set for a filled cell.
namespace VoxelNeighborhoodCode {
constexpr GridDimensions Size{3, 3, 3};
constexpr int BitOf(Coordinates cell) { return 1 << (cell.X + 3 * cell.Y + 9 * cell.Z); }
}  // namespace VoxelNeighborhoodCode

// Models for cells of ground, each for one code.
class BakedVoxelSO final : public DataAsset {
 public:
  struct BakedConfiguration {
    std::vector<int> AssetInstanceIdentifiers;  // ids of the objects that the model was made of; nothing reads them
    int HashCode = 0;
    LookTemplate BakedVoxel;  // its origin in the middle of the cell

    static void Describe(TypeBuilder<BakedConfiguration>& type);
  };
  static void Describe(TypeBuilder<BakedVoxelSO>& type);
  void CheckContent(const Reader& reader) const;

  static int GridToHashCode(const Grid3D<bool>& twentySevenCellsGridOccupied);
  // For a cell of a larger grid, which has one more cell on each side. The cell itself counts as filled.
  static int GridToHashCode(const Grid3D<bool>& gridWithBorder, Coordinates cell);
  static int GridToHashCodeMajorAxisOnly(const Grid3D<bool>& gridWithBorder, Coordinates cell);  // cells beside a face
  static Grid3D<bool> HashCodeToGrid(int hashCode);

  LookTemplate GetBakedConfigurationByHashCode(int hashCode) const;  // null if there is none
  LookTemplate GetBakedConfigurationByGrid(const Grid3D<bool>& grid) const {
    return GetBakedConfigurationByHashCode(GridToHashCode(grid));
  }
  void CollectBakedVoxels(LookTemplates& set) const;
  // Replaces the model for a code, or adds one.
  void AddBakedConfigurationByHashCodeAndObject(int hashCode, const LookTemplate& bakedVoxel);

  // Counts the codes that it gets, and logs the frequent ones with their cells at every hundredth call.
  static void LogHashCode(int hashCode);
  static void Init();  // forgets these counts

 private:
  std::vector<BakedConfiguration> BakedConfigurations_;
};

}  // namespace Ostrel::Nembra::RunnerMode
