#pragma once
#include <vector>

#include "framework/grids/grid_3d.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/track/building/track_voxel_blueprint.h"

// Cells of ground made of a piece for each corner. The road itself shows whole sides of them: see VoxelPartsSO.
namespace Ostrel::Nembra::RunnerMode {

using VoxelBlueprints = Grid3D<TrackVoxelBlueprint>;

VoxelCorners GetCategoryCornersToHide(VoxelTile::TileCategory category);

// Which of the cells that meet at a corner are filled, seen from the cell that it belongs to. `side` is that of the
// corner in WindingOrder.
VoxelNeighbors GetCornerRelativeMatches(const VoxelBlueprints& grid, Coordinates side, Coordinates cell,
                                        bool treatOutOfBoundsAsMatch);

// Gives the cell, which must have a tile, the pieces of that tile for what lies around it.
void SelectSubvoxelTiles(VoxelBlueprints& grid, Coordinates cell, bool treatOutOfBoundsAsMatch);

// A cell for each corner: twice as many along each axis.
struct TrackSubvoxelBlueprint {
  const TrackVoxelBlueprint* VoxelBlueprint = nullptr;  // in the grid that it was made from
  SubvoxelCategory Category = SubvoxelCategory::Invalid;
  VoxelCorners Corner = VoxelCorners::None;
};
Grid3D<TrackSubvoxelBlueprint> SubvoxelsOf(const VoxelBlueprints& grid);

// Models that show the same as several pieces together.
class BakedVoxelTileSO final : public DataAsset {
 public:
  struct Entry {
    LookTemplate Template;  // its origin in the middle of the cell
    std::vector<LookTemplate> Pieces;  // those that it stands for, as WindingOrder has them

    static void Describe(TypeBuilder<Entry>& type);
  };
  static void Describe(TypeBuilder<BakedVoxelTileSO>& type);
  LookTemplate Find(const TrackVoxelBlueprint& blueprint) const;  // null for none

  std::vector<Entry> Entries;
};

struct VoxelBuilder {
  Ref<BakedVoxelTileSO> Baked;  // may be null
  GameObjectPoolCollection* SubVoxelTilePools = nullptr;  // null: each piece is a new copy

  // An object around the middle of the cell, with the pieces below it; null when none of them is to be seen.
  SceneObject* Build(const TrackVoxelBlueprint& blueprint, SceneObject* parent) const;
  void BuildVoxels(const VoxelBlueprints& grid, SceneObject& parent) const;  // each at its place in the parent
};

}  // namespace Ostrel::Nembra::RunnerMode
