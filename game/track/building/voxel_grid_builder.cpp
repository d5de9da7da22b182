/*
 * Turns the pieces of ground of a stretch into a grid of cells and works out which neighbours of
 * each cell are filled. SetUpFor fits the pieces into the grid, which it stores in the node, and
 * notes in cells_ which cells each piece fills. The two setters use that list to give the cells
 * their tiles, FillToBottom copies tiles downwards, and PlanVoxels derives neighbour codes and
 * positions. The order matters: the filling reads the tiles, and the codes depend on all tiles,
 * including those of the filling.
 */
#include "game/track/building/voxel_grid_builder.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/errors/errors.h"
#include "framework/grids/grid_fitter.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

using VoxelMetrics::SurfaceVoxelSizeInMeters;

void TrackVoxelBlueprint::PseudoVoxelData::Describe(TypeBuilder<PseudoVoxelData>& type) {
  type.Field("GridPosition", &PseudoVoxelData::GridPosition)
      .Field("IgnoredAs", &PseudoVoxelData::IgnoredAs)
      .Field("ShouldActAsVoxelTile", &PseudoVoxelData::ShouldActAsVoxelTile);
}

// ---- which piece fills which cells ----

namespace {

// Copies from the stretch before keep the tile that they had there, because ApplyTheme runs only for a stretch's own
// pieces.
void TakeOverState(TrackVoxelBlueprint& cell, const PartInstance& copy) {
  const Ref<SceneObject> look = copy.SelectedObject();
  if (look) cell.Tile = look->Find<VoxelTile>();
  cell.ForceOccupied =
      !cell.Tile && (copy.Template().ForceOccupiesVoxelGrid() || (look && look->Find<PseudoVoxelTile>()));
}

}  // namespace

void TrackSegmentVoxelGridBuilder::SetUpFor(TrackLayoutNode& node, const Ground& own, const Ground& fromBefore,
                                            float originXOffset) {
  node_ = node.shared_from_this();
  cells_.clear();
  std::vector<std::shared_ptr<PartInstance>> pieces = own.Pieces;
  pieces.insert(pieces.end(), fromBefore.Pieces.begin(), fromBefore.Pieces.end());
  if (pieces.empty()) {
    // The node still gets a grid, so that Grid() has something to return. CellsOf then throws for
    // every piece.
    node.VoxelBlueprintGrid = std::make_shared<Grid3D<TrackVoxelBlueprint>>();
    return;
  }

  using Fitter = GridFitter<std::shared_ptr<PartInstance>>;
  const auto fitted = Fitter::BuildGridWhichTightlyFits(pieces, SurfaceVoxelSizeInMeters);
  // The additional top layer stays empty, so that every cell has a neighbour above.
  node.VoxelBlueprintGrid = std::make_shared<Grid3D<TrackVoxelBlueprint>>(
      GridDimensions{fitted.Width(), fitted.Height() + 1, fitted.Depth()});
  // Each piece gets its entry before the cells are handed out, so the search below finds one. A
  // piece that fills no cell keeps an empty list, which CellsOf reports.
  for (const auto& piece : pieces) cells_.push_back({piece.get(), {}});
  for (const auto& [cell, piece] : fitted) {
    TrackVoxelBlueprint blueprint;
    blueprint.GridElement = piece;
    if (piece->IsCopy()) TakeOverState(blueprint, *piece);
    node.VoxelBlueprintGrid->Set(cell, std::move(blueprint));
    std::ranges::find(cells_, piece.get(), &PieceCells::Piece)->Cells.push_back(cell);
  }

  // Ground from the stretch before may be wider and then moves the middle.
  float xOffset = originXOffset, lowestY = own.LowestY;
  // An empty Ground has zeros by default, which would distort the minimum and maximum. With own
  // pieces from -3 to 3 and earlier ones from -3 to 6, xOffset becomes -1.5 and the middle of the
  // grid lies at 1.5.
  if (!fromBefore.Pieces.empty()) {
    const float minX = std::min(own.MinX, fromBefore.MinX), maxX = std::max(own.MaxX, fromBefore.MaxX);
    if (minX < own.MinX || maxX > own.MaxX) xOffset = -(minX + maxX) / 2;
    lowestY = std::min(lowestY, fromBefore.LowestY);
  }
  // Starts one cell below the lowest floor, because PlanVoxels measures to the top of a cell: the
  // top of layer 0 is then at lowestY.
  origin_ = {-SurfaceVoxelSizeInMeters.x * static_cast<float>(fitted.Width()) / 2 - xOffset,
             lowestY - SurfaceVoxelSizeInMeters.y, -fromBefore.Overhang};
}

Grid3D<TrackVoxelBlueprint>& TrackSegmentVoxelGridBuilder::Grid() const {
  if (node_) return *node_->VoxelBlueprintGrid;
  throw InvalidOperation("Builder was not initialized with a node. Please initialize the builder via SetUpFor");
}

// ---- what the pieces say ----

const std::vector<Coordinates>& TrackSegmentVoxelGridBuilder::CellsOf(const PartInstance& part) const {
  // Called only for its exception: before SetUpFor, node_ is null and must not be reached below.
  Grid();
  const auto found = std::ranges::find(cells_, &part, &PieceCells::Piece);
  if (found != cells_.end() && !found->Cells.empty()) return found->Cells;
  const Vec3 at = part.LocalPosition();
  const auto& contract = node_->BlueprintContract;
  throw InvalidOperation(Format(
      "Part was not present in the voxel grid. partName={0} partPosition=({1}, {2}, {3}) BlueprintContract.name={4}",
      part.Name(), at.x, at.y, at.z, contract ? contract->Name() : ""));
}

bool TrackSegmentVoxelGridBuilder::SetVoxelTileForPart(const PartInstance& part, const Ref<VoxelTile>& tile) {
  bool isCovered = true;
  for (const Coordinates cell : CellsOf(part)) {
    Grid().Find(cell)->Tile = tile;
    // The empty top layer makes the highest cells count as uncovered. A cell of the same piece is
    // cover, too.
    isCovered &= Grid().Find(cell + Coordinates::Up) != nullptr;
  }
  return isCovered;
}

void TrackSegmentVoxelGridBuilder::SetForceOccupyVoxelTileForPart(
    const PartInstance& part, const Ref<VoxelTile>& pseudoTile,
    const std::vector<TrackVoxelBlueprint::PseudoVoxelData>& cells) {
  const std::vector<Coordinates>& filled = CellsOf(part);
  // The list counts only if it has one entry per cell. For a piece of three cells and a list of
  // two, all three cells are forced and IgnoredAs stays as it was.
  const bool each = cells.size() == filled.size();
  for (std::size_t i = 0; i < filled.size(); ++i) {
    TrackVoxelBlueprint& cell = *Grid().Find(filled[i]);
    if (each && cells[i].ShouldActAsVoxelTile && pseudoTile) {
      cell.Tile = pseudoTile;
      continue;
    }
    cell.PseudoTile = pseudoTile;
    cell.ForceOccupied = true;
    if (each) cell.IgnoredAs = cells[i].IgnoredAs;
  }
}

// ---- the plan ----

void TrackSegmentVoxelGridBuilder::FillToBottom() {
  Grid3D<TrackVoxelBlueprint>& grid = Grid();
  for (int x = 0; x < grid.Width(); ++x) {
    for (int z = 0; z < grid.Depth(); ++z) {
      int lowest = 0;
      while (lowest < grid.Height() && !grid.Find({x, lowest, z})) ++lowest;
      if (lowest == grid.Height()) continue;
      const TrackVoxelBlueprint& top = *grid.Find({x, lowest, z});
      if (top.GridElement && top.GridElement->IsCopy()) continue;
      TrackVoxelBlueprint below;
      // If both are null, the cells below get an entry but stay air, since AdjacencyOf asks for a
      // tile.
      below.Tile = top.Tile ? top.Tile : top.PseudoTile;
      for (int y = 0; y < lowest; ++y) grid.Set({x, y, z}, below);
    }
  }
}

// A flag covers every step that moves along all of its axes, in either direction: one with axes
// (1, 0, 0) covers (-1, 1, 0), but one with axes (1, 1, 0) does not cover (1, 0, 0).
static bool IsIgnored(VoxelNeighbors as, Coordinates step) {
  return std::ranges::any_of(NeighborSteps, [&](const auto& neighbor) {
    const auto& [flag, axes] = neighbor;
    return HasAll(as, flag) && (!axes.X || step.X) && (!axes.Y || step.Y) && (!axes.Z || step.Z);
  });
}

// Cells beyond the grid's sides and floor count as filled, because other stretches draw their own ground. Above the
// grid is air.
int TrackSegmentVoxelGridBuilder::AdjacencyOf(Coordinates cell) const {
  // Set in advance, so that a cell without a tile carries the bit, too.
  int code = TrackVoxelBlueprint::Itself;
  for (const Coordinates around : RectangularVolumeCoordinates(VoxelNeighborhoodCode::Size)) {
    const Coordinates step = around - Coordinates::One;
    const TrackVoxelBlueprint* const neighbour = Grid().Find(cell + step);
    // Null inside the grid means empty, null outside means filled. The cell above the highest
    // piece is empty only because SetUpFor adds a layer.
    const bool isFilled =
        neighbour ? neighbour->Occupied() || (neighbour->ForceOccupied && !IsIgnored(neighbour->IgnoredAs, step))
                  : !Grid().ContainsCoordinates(cell + step);
    if (isFilled) code |= VoxelNeighborhoodCode::BitOf(around);
  }
  return code;
}

void TrackSegmentVoxelGridBuilder::PlanVoxels() {
  for (auto [cell, blueprint] : Grid()) {
    blueprint.AdjacencyHashCode = AdjacencyOf(cell);
    blueprint.AdjacencyHashCodeMajorAxisOnly = blueprint.AdjacencyHashCode & TrackVoxelBlueprint::Enclosed;
    // Cell (0, 0, 0) gives (0.5, 1, 0): half a cell to the right of origin_, one cell up, at the
    // near edge.
    const Vec3 pivot{static_cast<float>(cell.X) + 0.5f, static_cast<float>(cell.Y) + 1, static_cast<float>(cell.Z)};
    blueprint.Position = origin_ + pivot * SurfaceVoxelSizeInMeters;
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
