#pragma once
#include <memory>

#include "game/track/building/voxel_tile.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;
class TrackLayoutNode;

// One cell of the road's ground as it was planned.
class TrackVoxelBlueprint {
 public:
  // The bits of the neighbours that share a face, in a cube of 3 × 3 × 3 cells: x + 3 y + 9 z.
  enum Face {
    Near = 1 << 4,
    Down = 1 << 10,
    Left = 1 << 12,
    Itself = 1 << 13,
    Right = 1 << 14,
    Up = 1 << 16,
    Far = 1 << 22
  };
  static constexpr int Enclosed = Near | Down | Left | Itself | Right | Up | Far;

  // How a piece that fills cells without being a tile wants each of them to count.
  struct PseudoVoxelData {
    VoxelNeighbors IgnoredAs = VoxelNeighbors::None;
    bool ShouldActAsVoxelTile = false;

    static void Describe(TypeBuilder<PseudoVoxelData>& type);
  };

  Ref<VoxelTile> Tile;  // null for air
  std::shared_ptr<PartInstance> GridElement;  // the piece that fills it; null below the pieces
  int AdjacencyHashCodeMajorAxisOnly = 0;  // its neighbours that are filled, and itself
  Vec3 Position{0};  // of its pivot, in the stretch: the middle of the near edge of its top

  bool ForceOccupied = false;  // no tile, but its neighbours see it as filled …
  VoxelNeighbors IgnoredAs = VoxelNeighbors::None;  // … all but those in these directions
  Ref<VoxelTile> PseudoTile;  // that such a cell has below it

  VoxelCorners CornersToHide = VoxelCorners::None;
  std::array<const SubVoxelTile::Tile*, 8> SubvoxelTiles{};  // as WindingOrder has them; null: none

  bool Occupied() const { return static_cast<bool>(Tile); }
};

// The same cell when it stands.
struct Voxel {
  Ref<VoxelTile> Tile;
  std::shared_ptr<PartInstance> GridElement;
  Vec3 Position{0};  // of its pivot, in the stretch
};

}  // namespace Ostrel::Nembra::RunnerMode
