#pragma once
#include <memory>
#include <vector>

#include "game/track/building/voxel_tile.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;
class TrackLayoutNode;

// One cell of the road's ground as planned.
class TrackVoxelBlueprint {
 public:
  // Bits of the cells that share a face with this one, as in VoxelNeighborhoodCode.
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

  // One cell of a piece that fills cells without being a voxel tile.
  struct PseudoVoxelData {
    Coordinates GridPosition;  // tells the reader of the data which cell it is; only the order of the list counts
    VoxelNeighbors IgnoredAs = VoxelNeighbors::None;
    bool ShouldActAsVoxelTile = false;

    static void Describe(TypeBuilder<PseudoVoxelData>& type);
  };

  Ref<VoxelTile> Tile;  // null for air
  std::shared_ptr<PartInstance> GridElement;  // the piece that fills the cell; null below the pieces
  int AdjacencyHashCode = 0;  // VoxelNeighborhoodCode of the filled neighbours and of the cell itself
  int AdjacencyHashCodeMajorAxisOnly = 0;  // the same without neighbours that share no face: only Face flags
  Vec3 Position{0};  // metres in the stretch; the middle of the near edge of the cell's top

  bool ForceOccupied = false;  // true: the cell has no tile, but its neighbours treat it as filled
  // Directions, seen from another cell, in which this one counts as empty all the same.
  VoxelNeighbors IgnoredAs = VoxelNeighbors::None;
  Ref<VoxelTile> PseudoTile;  // tile of the cells below a ForceOccupied cell

  VoxelCorners CornersToHide = VoxelCorners::None;
  std::array<const SubVoxelTile::Tile*, 8> SubvoxelTiles{};  // in WindingOrder; null for no piece

  bool Occupied() const { return static_cast<bool>(Tile); }
  // Calls `call(piece, corner, side)` for each visible corner piece.
  template <class F>
  void EachShownPiece(F call) const {
    for (std::size_t i = 0; i < WindingOrder.size(); ++i) {
      const auto& [corner, side] = WindingOrder[i];
      const SubVoxelTile::Tile* const piece = SubvoxelTiles[i];
      if (piece && !HasAll(CornersToHide, corner)) call(*piece, corner, side);
    }
  }
};

// One cell of the road's ground as built.
struct Voxel {
  Ref<VoxelTile> Tile;
  std::shared_ptr<PartInstance> GridElement;
  Vec3 Position{0};  // metres in the stretch; see TrackVoxelBlueprint::Position
  std::vector<Ref<SceneObject>> SubvoxelGameObjects;  // its corner pieces
};

}  // namespace Ostrel::Nembra::RunnerMode
