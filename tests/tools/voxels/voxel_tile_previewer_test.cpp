/*
 * Checks how many pieces the preview shows for one cell while its neighbours are toggled: eight
 * while it is open, one when all 26 cells around it are set.
 */
#include "tools/voxels/voxel_tile_previewer.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/objects/part_of.h"

namespace Vantor::Tools {

TEST(VoxelTilePreviewer, ShowsOneBlockOnceTheCellIsEnclosed) {
  TestGame game;
  auto& previewer = game.Add<VoxelTilePreviewer>();
  game.Frames(1);
  const auto pieces = [&] {
    game.Frames(1);
    return previewer.Owner().Child("Preview/Boxes Voxel")->ChildCount();
  };
  EXPECT_EQ(pieces(), 8);
  for (const Coordinates cell : RectangularVolumeCoordinates(GridDimensions{3, 3, 3})) {
    if (cell != Coordinates::One) previewer.ToggleCell(cell);
  }
  EXPECT_EQ(pieces(), 1);
  // The loop has toggled this cell before, so now it opens one corner again.
  previewer.ToggleCell({2, 2, 2});
  EXPECT_EQ(pieces(), 8);
  previewer.Clear();
  EXPECT_EQ(pieces(), 8);
}

}  // namespace Vantor::Tools
