#pragma once
#include <memory>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/track/building/track_voxel_blueprint.h"

namespace Ostrel::Nembra::RunnerMode {

// Plans the ground of a stretch cell by cell, so that the sides of the road's body are drawn only where they are open:
//   SetUpFor(node) · SetVoxelTileForPart or SetForceOccupyVoxelTileForPart per piece · FillToBottom() · PlanVoxels()
class TrackSegmentVoxelGridBuilder {
 public:
  // Pieces of ground: those of the stretch, or copies of those that reach into it from the stretch before. In metres,
  // in the space of the stretch.
  struct Ground {
    std::vector<std::shared_ptr<PartInstance>> Pieces;
    float MinX = 0, MaxX = 0;  // outermost positions of the pieces
    float LowestY = 0;  // height of the lowest floor to run on
    float Overhang = 0;  // how far the pieces begin before the stretch
  };

  void SetUpFor(TrackLayoutNode& node);  // throws InvalidArgument if the node has no blueprint
  void SetUpFor(TrackLayoutNode& node, const Ground& own, const Ground& fromBefore, float originXOffset);

  // These set the tiles of a piece's cells and throw InvalidOperation if it fills none. The first returns whether every
  // cell of the piece has another one on top.
  bool SetVoxelTileForPart(const PartInstance& part, const Ref<VoxelTile>& tile);
  void SetForceOccupyVoxelTileForPart(const PartInstance& part, const Ref<VoxelTile>& pseudoTile,
                                      const std::vector<TrackVoxelBlueprint::PseudoVoxelData>& cells = {});

  void FillToBottom();  // fills each column below its lowest piece
  void PlanVoxels();  // finds the filled neighbours and the position of each cell
  void CleanUpReferences() { *this = {}; }

 private:
  struct PieceCells {
    const PartInstance* Piece;
    std::vector<Coordinates> Cells;
  };
  const std::vector<Coordinates>& CellsOf(const PartInstance& part) const;
  Grid3D<TrackVoxelBlueprint>& Grid() const;
  int AdjacencyOf(Coordinates cell) const;  // a VoxelNeighborhoodCode

  std::shared_ptr<TrackLayoutNode> node_;
  std::vector<PieceCells> cells_;
  Vec3 origin_{0};  // metres in the stretch; the lowest corner of the first cell
};

}  // namespace Ostrel::Nembra::RunnerMode
