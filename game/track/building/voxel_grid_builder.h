#pragma once
#include <memory>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/track/building/track_voxel_blueprint.h"
#include "game/track/themes/look_instantiation_order.h"

namespace Ostrel::Nembra::RunnerMode {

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
