/*
 * Shows one tile in the middle of a grid of 3 x 3 x 3 cells. Keys change the grid or the tile, and
 * each change ends in RefreshVoxelTileInstance, which destroys the last preview and builds a new
 * one from the grid. Neighbours that aren't built are drawn as wire cubes, anew in each frame.
 */
#include "tools/voxels/voxel_tile_previewer.h"

#include "engine/input/keyboard.h"
#include "engine/objects/world.h"
#include "framework/debug/debug_visualizer.h"
#include "game/track/building/voxel_metrics.h"
#include "tools/voxels/sub_voxel_pieces.h"

namespace Vantor::Tools {

static constexpr Coordinates Centre = Coordinates::One;
static constexpr Vec3 CellSize = VoxelMetrics::SurfaceVoxelSizeInMeters;

void VoxelTilePreviewer::Describe(TypeBuilder<VoxelTilePreviewer>& type) {
  type.Field("VoxelTile", &VoxelTilePreviewer::VoxelTile_);
}

void VoxelTilePreviewer::OnStart() {
  if (!VoxelTile_) VoxelTile_ = &SubVoxelPieces::Instance().Tile();
  Clear();
}

// A cell's pivot, relative to the middle of the centre cell.
static Vec3 PlaceOf(Coordinates cell) {
  const Coordinates from = cell - Centre;
  // The pivot lies half a cell above and half a cell before the middle: the centre cell gives (0,
  // 0.5, -0.5) times CellSize.
  return Vec3{from.X, static_cast<float>(from.Y) + 0.5f, static_cast<float>(from.Z) - 0.5f} * CellSize;
}

void VoxelTilePreviewer::Clear() {
  for (const Coordinates cell : grid_.Coordinates()) {
    TrackVoxelBlueprint empty;
    empty.Position = PlaceOf(cell);
    // Replaces the whole blueprint, so its tile goes too. The refresh below puts the centre's
    // back.
    grid_.Set(cell, std::move(empty));
  }
  RefreshVoxelTileInstance();
}

void VoxelTilePreviewer::ToggleCell(Coordinates cell) {
  Ref<VoxelTile>& tile = grid_.Find(cell)->Tile;
  tile = tile ? nullptr : VoxelTile_;
  RefreshVoxelTileInstance();
}

void VoxelTilePreviewer::RefreshVoxelTileInstance() {
  if (shown_) Destroy(shown_.Get());
  shown_ = &world->Create("Preview", &Owner());
  // Comes before the selection, so that the centre is occupied even if digit 5 has just switched
  // it off.
  grid_.Find(Centre)->Tile = VoxelTile_;
  for (const auto& [cell, blueprint] : grid_) {
    // Blueprints stay in the grid between refreshes; what was selected for the previous neighbours
    // has to go first.
    blueprint.CornersToHide = VoxelCorners::None;
    blueprint.SubvoxelTiles = {};
    // A hidden neighbour still occupies its cell in the grid that the centre's selection reads,
    // but gets no pieces of its own.
    if (blueprint.Occupied() && (showsNeighbours_ || cell == Centre)) SelectSubvoxelTiles(grid_, cell, cell == Centre);
  }
  const VoxelBuilder builder{.Baked = &SubVoxelPieces::Instance().Baked()};
  builder.BuildVoxels(grid_, *shown_);
}

void VoxelTilePreviewer::OnUpdate() {
  // Shift wins if both keys are held.
  const int layer = keyboard->IsDown(Key::LeftShift) ? 2 : keyboard->IsDown(Key::LeftCtrl) ? 0 : 1;
  for (int i = 0; i < 9; ++i) {
    const auto digit = static_cast<Key>(static_cast<int>(Key::Digit1) + i);
    // Digit 8 has i = 7 and gives x = 1, z = 2, the middle of the far row. This needs the key
    // codes of 1 to 9 to be consecutive.
    if (keyboard->WasPressed(digit)) ToggleCell({i % 3, layer, i / 3});
  }
  if (keyboard->WasPressed(Key::N)) {
    showsNeighbours_ = !showsNeighbours_;
    RefreshVoxelTileInstance();
  }
  if (keyboard->WasPressed(Key::G)) {
    // Goes 0, 1, 2 and back to 0. It changes the tile itself, not a copy, so others that use the
    // tile get the new category as well.
    VoxelTile_->Category = static_cast<VoxelTile::TileCategory>((static_cast<int>(VoxelTile_->Category) + 1) % 3);
    RefreshVoxelTileInstance();
  }
  if (keyboard->WasPressed(Key::Backspace)) Clear();
  DrawNeighbours();
}

// Marks neighbours that are there but not shown.
void VoxelTilePreviewer::DrawNeighbours() const {
  DebugVisualizer::Brush& brush = DebugVisualizer::ThisFrame();
  for (const auto& [cell, blueprint] : grid_) {
    if (!blueprint.Occupied() || cell == Centre || showsNeighbours_) continue;
    // The middle of the cell, without the half cells that PlaceOf adds for the pivot. The owner's
    // transform is applied here because the cubes are drawn in world space.
    const Vec3 middle = Owner().WorldPoint(Vec3{cell.X - 1, cell.Y - 1, cell.Z - 1} * CellSize);
    DebugVisualizer::WireCube(middle, CellSize * 0.48f, Owner().Rotation(), {1, 1, 1, 0.5f}).Draw(brush);
  }
}

}  // namespace Vantor::Tools
