#pragma once
#include <memory>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/track/building/voxel_tile.h"
#include "game/track/themes/look_instantiation_order.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;
class TrackLayoutNode;

// Neighbours that pass over a cell when they ask whether somebody fills it: those beside it, before and behind it, or
// above and below it.
enum class VoxelNeighbors { None = 0, Right = 1, Far = 2, Up = 8 };
constexpr VoxelNeighbors operator|(VoxelNeighbors a, VoxelNeighbors b) {
  return static_cast<VoxelNeighbors>(static_cast<int>(a) | static_cast<int>(b));
}
EnumNames<VoxelNeighbors> NamesOf(VoxelNeighbors);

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
  VoxelNeighbors IgnoredAs = VoxelNeighbors::None;  // … all but these
  Ref<VoxelTile> PseudoTile;  // that such a cell has below it

  bool Occupied() const { return static_cast<bool>(Tile); }
};

// The same cell when it stands.
struct Voxel {
  Ref<VoxelTile> Tile;
  std::shared_ptr<PartInstance> GridElement;
};

// Plans the ground of a stretch, cell by cell, so that the body of the road shows only where it is open:
//   SetUpFor(node) · each piece says what its cells are · FillToBottom() · PlanVoxels()
class TrackSegmentVoxelGridBuilder {
 public:
  // Pieces of ground, and copies of those that reach over from the stretch before. Both in metres, in the stretch.
  struct Ground {
    std::vector<std::shared_ptr<PartInstance>> Pieces;
    float MinX = 0, MaxX = 0;  // outermost places of the pieces
    float LowestY = 0;  // on which one runs
    float Overhang = 0;  // how far it begins before the stretch
  };

  void SetUpFor(TrackLayoutNode& node);  // throws InvalidArgument without a blueprint
  void SetUpFor(TrackLayoutNode& node, const Ground& own, const Ground& fromBefore, float originXOffset);

  // All three throw InvalidOperation for a piece that fills no cell. The first says whether there is something on top
  // of every cell of the piece.
  bool SetVoxelTileForPart(const PartInstance& part, const Ref<VoxelTile>& tile);
  void SetForceOccupyVoxelTileForPart(const PartInstance& part, const Ref<VoxelTile>& pseudoTile,
                                      const std::vector<TrackVoxelBlueprint::PseudoVoxelData>& cells = {});

  void FillToBottom();  // each column down to the floor
  void PlanVoxels();  // who has which neighbours, and where
  void CleanUpReferences() { *this = {}; }

 private:
  struct PieceCells {
    const PartInstance* Piece;
    std::vector<Coordinates> Cells;
  };
  const std::vector<Coordinates>& CellsOf(const PartInstance& part) const;
  Grid3D<TrackVoxelBlueprint>& Grid() const;
  int FacesOf(Coordinates cell) const;

  std::shared_ptr<TrackLayoutNode> node_;
  std::vector<PieceCells> cells_;
  Vec3 origin_{0};  // the lowest corner of the first cell, in the stretch
};

// Orders what shows of the planned ground, and gives the stretch its cells.
void PlanVoxelLooks(const TrackLayoutNode& node, TrackSegment& segment, LookInstantiationOrders& orders);

}  // namespace Ostrel::Nembra::RunnerMode
