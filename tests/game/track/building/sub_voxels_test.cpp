/*
 * Tests how the pieces for the eight corners of a voxel are chosen and built. First comes the rule
 * that turns filled neighbours into a kind of corner, then the choice within a grid, including
 * ignored neighbours and gutters, and last the building of scene objects, from single pieces or
 * one baked whole. The fixture makes tiles whose pieces can be told apart by the first letter of
 * their name, so a cell's choice reads as a string of eight letters.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/objects/world.h"
#include "game/track/building/voxel_builder.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// The cases show the bits: 1, 2 and 8 are the neighbours along X, Z and Y, 4, 16 and 32 the
// diagonals between XZ, XY and YZ, and 64 the one across all three. A diagonal matters only if
// both sides next to it are filled: 8 + 4 remains a TubeY, but 3 + 4 becomes FlatY. The far one
// counts only when all others are filled, so 75 is still a TripleTube while 63 turns into 127,
// Filled.
TEST(KindOfSubVoxel, FollowsFromTheFilledCellsAroundTheCorner) {
  using enum SubvoxelCategory;
  const struct {
    int Filled;
    SubvoxelCategory Kind;
  } cases[] = {{0, Terminal},
               {4 + 16 + 32 + 64, Terminal},
               {1, TubeX},
               {2 + 64, TubeZ},
               {8 + 4, TubeY},
               {3, DoubleTubeXZ},
               {3 + 4, FlatY},
               {9, DoubleTubeXY},
               {9 + 16, FlatZ},
               {10, DoubleTubeYZ},
               {10 + 32, FlatX},
               {11, TripleTube},
               {75, TripleTube},
               {11 + 4, CouplingY},
               {11 + 16, CouplingZ},
               {11 + 32, CouplingX},
               {11 + 4 + 16, CurbYZ},
               {11 + 4 + 32, CurbXY},
               {11 + 16 + 32, CurbXZ},
               {63, CurbCorner},
               {127, Filled},
               {128, Invalid}};
  for (const auto& [filled, kind] : cases) EXPECT_EQ(CategoryFor(static_cast<VoxelNeighbors>(filled)), kind) << filled;
}

// Each corner has a piece for corners that stick out ("end") and one for the open road ("flat"). Others are "odd".
struct SubVoxels : testing::Test {
  SubVoxels() {
    // Shown keeps only the first letter, so these names must differ in it.
    for (const char* name : {"end", "flat", "odd", "whole"}) {
      assets->AddText(name, R"({"type": "Template", "root": {}})");
    }
    // The Invalid entry serves the kinds that have no entry of their own, such as tubes.
    assets->AddText("pieces", R"({"type": "SubVoxelTile", "Tiles": [{"Category": "Terminal", "Template": "end"},
        {"Category": "FlatY", "Template": "flat"}, {"Category": "Invalid", "Template": "odd"}]})");
    std::string corners;
    for (const auto& [name, corner] : NamesOf(VoxelCorners())) {
      if (corner == VoxelCorners::None) continue;
      corners += std::string(corners.empty() ? "" : ", ") + R"({"Corners": ")" + std::string(name) +
                 R"(", "SubTile": "pieces"})";
    }
    assets->AddText("tile", R"({"type": "Template", "root": {"name": "Stone", "components":
        [{"type": "VoxelTile", "SubVoxelCorners": [)" +
                                corners + "]}]}}");
    tile = assets->Find<VoxelTile>("tile");
  }

  void Put(Coordinates cell) {
    TrackVoxelBlueprint blueprint;
    blueprint.Tile = tile;
    grid.Set(cell, blueprint);
  }
  // Names of the cell's pieces, in the order of the corners; "-" for a corner without one.
  std::string Shown(Coordinates cell, bool endless = false) {
    // Choosing writes the pieces into the grid, so the cell must have been put there before.
    SelectSubvoxelTiles(grid, cell, endless);
    const TrackVoxelBlueprint& blueprint = *grid.Find(cell);
    std::string names;
    for (const SubVoxelTile::Tile* piece : blueprint.SubvoxelTiles) names += piece ? piece->Template->Name()[0] : '-';
    return names;
  }

  TestGame game;
  Ref<VoxelTile> tile;
  VoxelBlueprints grid{{3, 3, 3}};
};

TEST_F(SubVoxels, StandAloneOrJoinTheirNeighbours) {
  Put({0, 0, 0});
  EXPECT_EQ(Shown({0, 0, 0}), "eeeeeeee");
  Put({1, 0, 0});
  Put({0, 0, 1});
  Put({1, 0, 1});
  // Corners go right far, right near, left near, left far, first the upper four and then the
  // lower. Right far touches all three neighbours and is flat, right near and left far touch one
  // each, and left near touches none.
  EXPECT_EQ(Shown({0, 0, 0}), "foeofoeo") << "flat towards the three others, a tube along each of the two";
  // Cells outside the grid now count as filled. The upper corners see a full plane, while the
  // lower ones are filled all round, a kind without its own entry.
  EXPECT_EQ(Shown({0, 0, 0}, true), "ffffoooo") << "the road goes on beyond the grid, and below it";
}

TEST_F(SubVoxels, PassOverNeighboursIgnoredInTheirDirection) {
  Put({1, 1, 1});
  TrackVoxelBlueprint gutter;
  gutter.ForceOccupied = true;
  gutter.IgnoredAs = VoxelNeighbors::Up;
  grid.Set({1, 2, 1}, gutter);
  grid.Set({2, 1, 1}, gutter);
  // The gutter above is passed over because it is ignored as Up. The same gutter on the right
  // counts, as it is not ignored in that direction.
  EXPECT_EQ(GetCornerRelativeMatches(grid, {1, 1, 1}, {1, 1, 1}, false), VoxelNeighbors::Right);
  EXPECT_EQ(GetCornerRelativeMatches(grid, {-1, 1, 1}, {1, 1, 1}, false), VoxelNeighbors::None);
}

TEST_F(SubVoxels, OfGuttersOnlyOneHalfIsThere) {
  tile->Category = VoxelTile::TileCategory::GutterLeft;
  Put({0, 0, 0});
  // The left gutter keeps its right half, corners 0, 1, 4 and 5.
  EXPECT_EQ(Shown({0, 0, 0}), "ee--ee--");
  const auto subvoxels = SubvoxelsOf(grid);
  // Each cell becomes two subvoxels along each axis, so 3 turns into 6, and cell 0 covers indices
  // 0 and 1.
  EXPECT_EQ(subvoxels.Dimensions(), (GridDimensions{6, 6, 6}));
  EXPECT_EQ(subvoxels.Find({0, 1, 1}), nullptr);
  ASSERT_TRUE(subvoxels.Find({1, 1, 1}));
  EXPECT_EQ(subvoxels.Find({1, 1, 1})->Corner, VoxelCorners::FarUpRight);
}

TEST_F(SubVoxels, AreBuiltAroundTheMiddleOfTheirCellOrAsOneWhole) {
  Put({0, 0, 0});
  GameObjectPoolCollection pools{false};
  VoxelBuilder builder;
  EXPECT_EQ(builder.Build(*grid.Find({0, 0, 0}), nullptr), nullptr) << "nobody has chosen pieces yet";
  SelectSubvoxelTiles(grid, {0, 0, 0}, false);
  // Both ways of getting pieces, without pools and with them, must give the same voxel.
  for (GameObjectPoolCollection* const from : {static_cast<GameObjectPoolCollection*>(nullptr), &pools}) {
    builder.SubVoxelTilePools = from;
    SceneObject& parent = world->Create("Road");
    parent.SetPosition({10, 0, 0});
    builder.BuildVoxels(grid, parent);
    ASSERT_EQ(parent.ChildCount(), 1);
    const SceneObject& voxel = *parent.Child(0);
    EXPECT_EQ(voxel.Name(), "Stone Voxel");
    EXPECT_EQ(voxel.Position(), Vec3(10, -1, 2));
    ASSERT_EQ(voxel.ChildCount(), 8);
    // Pieces sit a quarter of a cell from the middle: 0.75, 0.5 and 1 fit a cell 3 wide, 2 high
    // and 4 long.
    EXPECT_EQ(voxel.Child(0)->LocalPosition(), Vec3(0.75f, 0.5f, 1));
    EXPECT_EQ(voxel.Child(6)->LocalPosition(), Vec3(-0.75f, -0.5f, -1));
  }

  const Owned<BakedVoxelTileSO> baked = MakeOwned<BakedVoxelTileSO>();
  const LookTemplate end = assets->Find<SceneObject>("end"), whole = assets->Find<SceneObject>("whole");
  // A lone voxel has eight end pieces, so only the second entry matches it. The first lists a
  // single piece and must not be taken.
  baked->Entries = {{end, {end}}, {whole, std::vector<LookTemplate>(8, end)}};
  builder = {.Baked = baked.get()};
  const SceneObject& voxel = *builder.Build(*grid.Find({0, 0, 0}), nullptr);
  ASSERT_EQ(voxel.ChildCount(), 1);
  EXPECT_TRUE(voxel.Child(0)->Name().starts_with("whole"));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
