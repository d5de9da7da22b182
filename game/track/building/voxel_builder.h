#pragma once
#include <vector>

#include "framework/grids/grid_3d.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/track/building/track_voxel_blueprint.h"

// Builds cells of ground from a piece for each corner. The road itself uses whole sides instead: see VoxelPartsSO.
namespace Ostrel::Nembra::RunnerMode {

using VoxelBlueprints = Grid3D<TrackVoxelBlueprint>;

VoxelCorners GetCategoryCornersToHide(VoxelTile::TileCategory category);

// The filled cells among those that meet at one corner of `cell`. `side` is the corner's side in WindingOrder.
VoxelNeighbors GetCornerRelativeMatches(const VoxelBlueprints& grid, Coordinates side, Coordinates cell,
                                        bool treatOutOfBoundsAsMatch);

// Chooses the corner pieces of a cell by the cells around it. The cell must have a tile.
void SelectSubvoxelTiles(VoxelBlueprints& grid, Coordinates cell, bool treatOutOfBoundsAsMatch);

// The grid split into corners: twice as many cells along each axis.
struct TrackSubvoxelBlueprint {
  const TrackVoxelBlueprint* VoxelBlueprint = nullptr;  // points into the grid given to SubvoxelsOf
  SubvoxelCategory Category = SubvoxelCategory::Invalid;
  VoxelCorners Corner = VoxelCorners::None;
};
Grid3D<TrackSubvoxelBlueprint> SubvoxelsOf(const VoxelBlueprints& grid);

// Models that each replace all corner pieces of a cell, to save objects.
class BakedVoxelTileSO final : public DataAsset {
 public:
  struct Entry {
    LookTemplate Template;  // its origin in the middle of the cell
    std::vector<LookTemplate> Pieces;  // the replaced pieces, in WindingOrder

    static void Describe(TypeBuilder<Entry>& type);
  };
  static void Describe(TypeBuilder<BakedVoxelTileSO>& type);
  LookTemplate Find(const TrackVoxelBlueprint& blueprint) const;  // returns null if no entry matches

  std::vector<Entry> Entries;
};

struct VoxelBuilder {
  Ref<BakedVoxelTileSO> Baked;  // may be null
  GameObjectPoolCollection* SubVoxelTilePools = nullptr;  // null: each piece is a new copy

  // Returns an object in the middle of the cell with the pieces as children, null if no piece is visible.
  SceneObject* Build(const TrackVoxelBlueprint& blueprint, SceneObject* parent) const;
  void BuildVoxels(const VoxelBlueprints& grid, SceneObject& parent) const;  // each cell at its place in `parent`
};

}  // namespace Ostrel::Nembra::RunnerMode
