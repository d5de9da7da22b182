/*
 * Chooses a model for each corner of a ground cell by the cells that meet there, then creates the
 * objects. SelectSubvoxelTiles comes first and needs the tiles of the neighbouring cells in place,
 * because it reads them to fill a blueprint's SubvoxelTiles. SubvoxelsOf, BakedVoxelTileSO::Find
 * and VoxelBuilder::Build then read these through EachShownPiece, so a hidden corner is left out
 * of all three.
 */
#include "game/track/building/voxel_builder.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- which piece for which corner ----

VoxelCorners GetCategoryCornersToHide(VoxelTile::TileCategory category) {
  using enum VoxelCorners;
  switch (category) {
    case VoxelTile::TileCategory::GutterLeft: return NearUpLeft | FarUpLeft | NearDownLeft | FarDownLeft;
    case VoxelTile::TileCategory::GutterRight: return NearUpRight | FarUpRight | NearDownRight | FarDownRight;
    case VoxelTile::TileCategory::SurfacePart: break;
  }
  return None;
}

VoxelNeighbors GetCornerRelativeMatches(const VoxelBlueprints& grid, Coordinates side, Coordinates cell,
                                        bool treatOutOfBoundsAsMatch) {
  VoxelNeighbors filled = VoxelNeighbors::None;
  for (const auto& [neighbor, step] : NeighborSteps) {
    // Multiplying by the side mirrors the step towards this corner: a step of (1, 0, 1) at side
    // (-1, 1, 1) looks at the cell (-1, 0, 1) away.
    const Coordinates beside = cell + step * side;
    const TrackVoxelBlueprint* const there = grid.Find(beside);
    // IgnoredAs matters only for cells without a tile. Null can mean air inside the grid, which
    // never matches, or a place outside it, where the flag decides.
    const bool isMatch = there ? there->Occupied() || (there->ForceOccupied && !HasAll(there->IgnoredAs, neighbor))
                               : treatOutOfBoundsAsMatch && !grid.ContainsCoordinates(beside);
    if (isMatch) filled = filled | neighbor;
  }
  return filled;
}

void SelectSubvoxelTiles(VoxelBlueprints& grid, Coordinates cell, bool treatOutOfBoundsAsMatch) {
  TrackVoxelBlueprint& blueprint = *grid.Find(cell);
  // Comes before the loop, which skips hidden corners. Corners hidden earlier stay hidden.
  blueprint.CornersToHide = blueprint.CornersToHide | GetCategoryCornersToHide(blueprint.Tile->Category);
  for (const VoxelTile::SubVoxelInfo& pieces : blueprint.Tile->SubVoxelCorners) {
    for (std::size_t i = 0; i < WindingOrder.size(); ++i) {
      const auto& [corner, side] = WindingOrder[i];
      if (!pieces.SubTile || !HasAll(pieces.Corners, corner) || HasAll(blueprint.CornersToHide, corner)) continue;
      const VoxelNeighbors filled = GetCornerRelativeMatches(grid, side, cell, treatOutOfBoundsAsMatch);
      const SubVoxelTile::Tile* const piece = pieces.SubTile->GetTileForNeighbors(filled);
      // A later entry for the same corner replaces an earlier one only if it has a template;
      // otherwise the earlier piece stays.
      if (piece && piece->Template) blueprint.SubvoxelTiles[i] = piece;
    }
  }
}

Grid3D<TrackSubvoxelBlueprint> SubvoxelsOf(const VoxelBlueprints& grid) {
  Grid3D<TrackSubvoxelBlueprint> subvoxels({2 * grid.Width(), 2 * grid.Height(), 2 * grid.Depth()});
  for (const auto& [cell, blueprint] : grid) {
    blueprint.EachShownPiece([&](const SubVoxelTile::Tile& piece, VoxelCorners corner, Coordinates side) {
      // Cell (3, 0, 2) with side (1, -1, 1) lands in (7, 0, 5).
      const Coordinates upper{side.X > 0, side.Y > 0, side.Z > 0};
      subvoxels.Set(2 * cell + upper, {&blueprint, piece.Category, corner});
    });
  }
  return subvoxels;
}

// ---- whole cells ----

void BakedVoxelTileSO::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("Template", &Entry::Template).Field("Pieces", &Entry::Pieces);
}
void BakedVoxelTileSO::Describe(TypeBuilder<BakedVoxelTileSO>& type) {
  type.Field("Entries", &BakedVoxelTileSO::Entries);
}

LookTemplate BakedVoxelTileSO::Find(const TrackVoxelBlueprint& blueprint) const {
  std::vector<LookTemplate> pieces;
  blueprint.EachShownPiece([&](const SubVoxelTile::Tile& piece, auto...) { pieces.push_back(piece.Template); });
  // The lists must agree in length and order. A hidden corner is missing from the list rather than
  // null in it. The first match wins.
  const auto found = std::ranges::find(Entries, pieces, &Entry::Pieces);
  return found == Entries.end() ? LookTemplate() : found->Template;
}

// ---- building ----

SceneObject* VoxelBuilder::Build(const TrackVoxelBlueprint& blueprint, SceneObject* parent) const {
  SceneObject* voxel = nullptr;
  const auto add = [&](const LookTemplate& look, Vec3 place, Quat rotation) {
    // Made with the first piece, so that a cell without visible pieces leaves no empty object
    // behind.
    if (!voxel) voxel = &world->Create(blueprint.Tile->Owner().Name() + " Voxel", parent);
    SceneObject& piece =
        SubVoxelTilePools ? SubVoxelTilePools->GetInstanceOf(*look, place, rotation, voxel) : Instantiate(*look, voxel);
    // Instantiate is not given a pose, so a new copy gets its place only here.
    piece.SetLocalPose(place, rotation);
  };
  if (const LookTemplate whole = Baked ? Baked->Find(blueprint) : LookTemplate()) {
    add(whole, Vec3(0), NoRotation);
    return voxel;
  }
  blueprint.EachShownPiece([&](const SubVoxelTile::Tile& piece, VoxelCorners corner, Coordinates) {
    add(piece.Template, VoxelMetrics::GetLocalPositionOffsetForVoxelCorner(corner), Euler(piece.RotationAngles));
  });
  return voxel;
}

void VoxelBuilder::BuildVoxels(const VoxelBlueprints& grid, SceneObject& parent) const {
  for (const auto& [cell, blueprint] : grid) {
    // Air is skipped because Build names the object after the owner of the tile.
    SceneObject* const voxel = blueprint.Occupied() ? Build(blueprint, &parent) : nullptr;
    if (voxel) voxel->SetLocalPose(blueprint.Position + VoxelMetrics::MiddleFromPivot, NoRotation);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
