/*
 * Checks cell coordinates, inclusive ranges, the geometry of neighbouring cells, and the grids
 * that store values by cell. Many expectations join the visited cells into one text, so they fix
 * the order of iteration as well as the contents. The neighbour tests compare flags, offsets and
 * shared edges with each other, and the neighbour views are then read from filled grids. At the
 * end, objects with boxes are fitted into a grid, and grids are written to JSON and read back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "framework/grids/dictionary_backed_grid_3d.h"
#include "framework/grids/grid_fitter.h"
#include "framework/grids/neighborhood.h"
#include "framework/grids/serializable_grid_3d.h"

using namespace Ostrel::Nembra::GameCore;
using engine::operator|;
using testing::ElementsAre;

namespace {

template <class Cells>
std::string Texts(const Cells& cells) {
  std::string text;
  for (const Coordinates cell : cells) text += cell.ToString();
  return text;
}

TEST(Coordinates, HashAsStoredDataExpects) {
  // Both values fit ((X * 397) ^ Y) * 397 ^ Z: here 397 ^ 2 = 399, 399 * 397 = 158403, and 158403
  // ^ 3 = 158400. A different formula would no longer match hashes in stored data.
  EXPECT_EQ((Coordinates{1, 2, 3}.GetHashCode()), 158400);
  Coordinates cell;
  cell[1] = 5;
  EXPECT_EQ(cell.GetHashCode(), 1985);
  EXPECT_EQ((Coordinates{1, -2, 3}.ToString()), "(1, -2, 3)");
  // The valid indices are 0 to 2, for X, Y and Z.
  EXPECT_THROW(cell[3], engine::OutOfRange);
  EXPECT_EQ(Coordinates::BackDownRight, (Coordinates{1, -1, -1}));
}

TEST(Grids, WalkCellsWithXFastest) {
  EXPECT_EQ(Texts(RectangularVolumeCoordinates({2, 2, 2})),
            "(0, 0, 0)(1, 0, 0)(0, 1, 0)(1, 1, 0)(0, 0, 1)(1, 0, 1)(0, 1, 1)(1, 1, 1)");
  // One dimension of 0 is enough to leave no cells, whatever the others are.
  EXPECT_EQ(Texts(RectangularVolumeCoordinates({0, 5, 5})), "");
  const auto edges = RectangularVolume({}, {3, 3, 3}).CoordinatesAlongEdges();
  // Of 27 cells, the centre and the 6 face centres are not on an edge, which leaves 20. Corners
  // belong to three edges but must appear once.
  EXPECT_EQ(edges.size(), 20u);
  EXPECT_EQ(Texts(std::vector(edges.end() - 4, edges.end())), "(0, 1, 0)(0, 1, 2)(2, 1, 0)(2, 1, 2)");
  EXPECT_EQ(Texts(RectangularVolume({4, 5, 6}, {1, 1, 1}).CoordinatesAlongEdges()), "(4, 5, 6)");
  // In a box one cell thick the edges coincide, and its three cells must still not be repeated.
  EXPECT_EQ(RectangularVolume({}, {1, 1, 3}).CoordinatesAlongEdges().size(), 3u);
}

TEST(Range, HoldsBothItsEnds) {
  std::vector<int> rows;
  for (const int row : Range(-1, 1)) rows.push_back(row);
  EXPECT_THAT(rows, ElementsAre(-1, 0, 1));
  // Both ends belong to a range, so 0 to 3 and 3 to 4 share the value 3.
  EXPECT_TRUE(Range(0, 3).Overlaps({3, 4}));
  // The smallest shared value is the larger of the two starts: 3 here and 4 in the next line.
  // Ranges without a common value have no answer and throw.
  EXPECT_EQ(Range(0, 5).GetSmallestValueSharedWith({3, 9}), 3);
  EXPECT_EQ(Range(4, 5).GetSmallestValueSharedWith({0, 9}), 4);
  EXPECT_THROW(Range(0, 2).GetSmallestValueSharedWith({3, 4}), engine::InvalidArgument);
}

TEST(NeighborLocations, AgreeWithEachOtherOnEveryLineTwoCellsShare) {
  for (const auto& neighbor : AllLocations(EdgeAdjacentNeighborLocations())) {
    EXPECT_EQ(OffsetFromCellToLocation(neighbor.Offset), neighbor.Flag);
    const auto pairs = GetPairsForNeighborAt(neighbor.Flag);
    // Reversing the offset looks back from the neighbour. A shared line must then appear with
    // source and target swapped, or the two cells would disagree about it.
    const auto back = GetPairsForNeighborAt(OffsetFromCellToLocation(neighbor.Offset * -1));
    // Names are joined from capitalised words, so a second capital, as in TopLeft, marks a
    // neighbour that touches along one edge. A name with one capital, such as Top, shares a face
    // and thereby four edges.
    const bool sharesFace = neighbor.Name.find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ", 1) == std::string_view::npos;
    EXPECT_EQ(pairs.size(), sharesFace ? 4u : 1u) << neighbor.Name;
    for (const auto& [source, target] : pairs) {
      EXPECT_THAT(back, testing::Contains(ConnectableEdgeLocationPair{target, source})) << neighbor.Name;
    }
  }
  // A cell at (1, 1, 1) touches at a corner point, which is neither a shared face nor a shared
  // edge.
  EXPECT_FALSE(LocationExistsAtOffset({1, 1, 1}));
  // The top edge at the front of a cell is the top edge at the back of the cell before it. TopLeft
  // below runs away from that neighbour and is not shared, so the answer is None.
  EXPECT_EQ(FindEdgeLocationThatConnects(EdgeLocations::FrontTop, EdgeAdjacentNeighborLocations::Front),
            EdgeLocations::BackTop);
  EXPECT_EQ(FindEdgeLocationThatConnects(EdgeLocations::TopLeft, EdgeAdjacentNeighborLocations::Front),
            EdgeLocations::None);
  EXPECT_EQ(FindEdgeLocationThatConnects(EdgeLocations::None, EdgeAdjacentNeighborLocations::Front),
            EdgeLocations::None);
  // Two flags together do not name a single face neighbour, so there is no one offset to return.
  EXPECT_THROW(GetOffsetFromCenter(FaceAdjacentNeighborLocations::Top | FaceAdjacentNeighborLocations::Left),
               engine::InvalidArgument);
}

TEST(NeighborLocations, FindEdgesAndFacesOfABlock) {
  // The edge lies at the last X and Y, 4 - 1 = 3 and 3 - 1 = 2, and runs along Z from 0, so its
  // length is the depth of 2.
  EXPECT_EQ(GetStartingCoordinates(EdgeLocations::TopRight, {4, 3, 2}), (Coordinates{3, 2, 0}));
  EXPECT_EQ(GetLength(EdgeLocations::TopRight, {4, 3, 2}), 2);
  // The cells need not touch, since a target three cells up still gives Top and Bottom. A diagonal
  // direction matches no face and gives None twice.
  EXPECT_EQ(GetTouchingFacesInDirection({}, {0, 3, 0}), std::pair(FaceLocations::Top, FaceLocations::Bottom));
  EXPECT_EQ(GetTouchingFacesInDirection({}, {1, 1, 0}), std::pair(FaceLocations::None, FaceLocations::None));
  EXPECT_THAT(GetEdges(FaceLocations::Top), ElementsAre(EdgeLocations::FrontTop, EdgeLocations::BackTop,
                                                        EdgeLocations::TopLeft, EdgeLocations::TopRight));
  EXPECT_THROW(GetEdges(FaceLocations::Top | FaceLocations::Left), engine::InvalidArgument);
  EXPECT_THROW(GetStartingCoordinates(EdgeLocations::None, {4, 3, 2}), engine::InvalidArgument);
}

TEST(Grid3D, HoldsValuesInsideItsBoxOnly) {
  Grid3D<int> grid({2, 2, 5});
  grid.Set({0, 0, 4}, 0);
  grid.Set({0, 0, 4}, 7);
  EXPECT_TRUE(grid.HasDataAt({0, 0, 4}));
  // Find answers null outside the box, while the index operator and RemoveAt throw.
  EXPECT_EQ(grid.Find({-1, 0, 0}), nullptr);
  // The inner parentheses keep the preprocessor from splitting the macro argument at the commas
  // inside the braces.
  EXPECT_THROW((grid[{-1, 0, 0}]), engine::OutOfRange);
  try {
    grid.RemoveAt({0, 0, 5});
    FAIL();
  } catch (const engine::OutOfRange& error) {
    EXPECT_STREQ(error.what(), "(0, 0, 5) refers to a location that is not in this grid.");
  }
  grid.RemoveAt({0, 0, 4});
  EXPECT_TRUE(grid.IsEmpty());
}

TEST(Grid3D, ForgetsDestroyedObjects) {
  engine::TestGame game;
  engine::SceneObject& post = game.Create("Post");
  Grid3D<engine::Ref<engine::SceneObject>> grid({1, 1, 2});
  grid.Set({}, &post);
  EXPECT_THROW(grid.Set({0, 0, 1}, nullptr), engine::InvalidArgument);
  engine::Destroy(&post);
  // The destroyed object counts as no data at once, and iteration passes over its cell, without
  // anybody removing it from the grid.
  EXPECT_FALSE(grid.HasDataAt({}));
  EXPECT_EQ(grid.begin(), grid.end());
  grid.Shift({0, 0, 1});
  EXPECT_TRUE(grid.IsEmpty());
}

TEST(Grid3D, ShiftsAndFillsToTheBottom) {
  Grid3D<char> grid({2, 4, 1});
  grid.Set({0, 2, 0}, 'a');
  grid.Set({1, 0, 0}, 'b');
  // The a moves to (1, 2, 0), while b would land at X = 2 in a grid 2 wide and is dropped. Filling
  // then copies a into the cells below it; the cell above, at Y = 3, stays empty.
  grid.Shift({1, 0, 0});
  grid.FillToBottom();
  std::string found;
  for (const auto& [cell, value] : grid) found += cell.ToString() + value;
  EXPECT_EQ(found, "(1, 0, 0)a(1, 1, 0)a(1, 2, 0)a");
}

TEST(DictionaryBackedGrid3D, KeepsCellsBeyondItsBoxUntilItIsShifted) {
  DictionaryBackedGrid3D<char> grid({2, 3, 1});
  grid.Set({0, 1, 0}, 'a');
  // This cell is outside the box of 2 by 3 by 1 but is still stored. The index operator reads it
  // and gives a default value for a missing cell, whereas Find and RemoveAt respect the box.
  grid.Set({5, 0, 0}, 'b');
  EXPECT_EQ((grid[{5, 0, 0}]), 'b');
  EXPECT_EQ((grid[{9, 0, 0}]), '\0');
  EXPECT_EQ(grid.Find({5, 0, 0}), nullptr);
  EXPECT_THROW(grid.RemoveAt({5, 0, 0}), engine::OutOfRange);
  EXPECT_EQ(std::ranges::distance(grid.GetFaceAdjacentNeighborsOf({1, 1, 0})), 1);
  // The a arrives at (1, 1, 0) and is filled down to (1, 0, 0). The b falls away, so removing
  // these two cells must leave the grid empty.
  grid.Shift({1, 0, 0});
  grid.FillToBottom();
  EXPECT_FALSE(grid.HasDataAt({5, 0, 0}));
  std::string found;
  for (const auto& [cell, value] : grid.AsReadOnly()) found += cell.ToString() + value;
  EXPECT_EQ(found, "(1, 0, 0)a(1, 1, 0)a");
  grid.RemoveAt({1, 0, 0});
  grid.RemoveAt({1, 1, 0});
  EXPECT_TRUE(grid.IsEmpty());
}

TEST(Neighborhood, HoldsTheCellsAroundOneAlsoBeyondTheGrid) {
  Grid3D<int> grid({3, 3, 3});
  // A value spells out its own cell, so 12 can come from nowhere but (0, 1, 2).
  for (const Coordinates cell : grid.Coordinates()) grid.Set(cell, 100 * cell.X + 10 * cell.Y + cell.Z);
  auto around = Neighborhood<int>::Of(grid, {});
  // Around a corner cell, two of three positions per axis are inside the grid, which makes 2 * 2 *
  // 2 = 8. The other entries exist too but are marked as off the grid.
  EXPECT_EQ(std::count_if(around.begin(), around.end(), [](const auto& entry) { return entry.IsOnGrid; }), 8);
  EXPECT_EQ((around[{-1, -1, -1}].GridCoordinates), (Coordinates{-1, -1, -1}));
  // Here Z runs fastest, unlike the order of the grid's own cells.
  EXPECT_EQ((around.begin() + 1)->GridCoordinates, (Coordinates{-1, -1, 0}));
  // This form refills an existing neighborhood. The offset (-1, 0, 1) from the new centre (1, 1,
  // 1) leads to (0, 1, 2), hence the 12.
  Neighborhood<int>::Of(around, grid, {1, 1, 1});
  EXPECT_EQ((around[{-1, 0, 1}].Data), 12);
  EXPECT_THROW((around[{2, 0, 0}]), engine::OutOfRange);
  EXPECT_THROW(Neighborhood<int>::Of(grid, {3, 0, 0}), engine::InvalidArgument);
}

TEST(AdjacentNeighbors, HoldOnlyCellsWithData) {
  Grid3D<int> grid({3, 3, 3});
  for (const Coordinates cell : grid.Coordinates()) {
    // The cell right above the centre stays empty, so Top is missing from the neighbours listed
    // and asking for it must throw.
    if (cell != Coordinates{1, 2, 1}) grid.Set(cell, 1);
  }
  const auto faces = grid.GetFaceAdjacentNeighborsOf({1, 1, 1});
  std::vector<Coordinates> cells;
  for (const auto& [cell, value] : faces) cells.push_back(cell);
  EXPECT_EQ(Texts(cells), "(1, 1, 2)(1, 1, 0)(0, 1, 1)(2, 1, 1)(1, 0, 1)");
  EXPECT_EQ(faces[FaceAdjacentNeighborLocations::Bottom].Coordinates, (Coordinates{1, 0, 1}));
  // None asks for no neighbour, so the condition is met trivially.
  EXPECT_TRUE(faces.HasNeighborsAt(FaceAdjacentNeighborLocations::None));
  try {
    faces[FaceAdjacentNeighborLocations::Top];
    FAIL();
  } catch (const NeighborDoesNotExistException& error) {
    EXPECT_STREQ(error.what(), "No neighbor exists at Top");
  }
  try {
    faces[FaceAdjacentNeighborLocations::Back | FaceAdjacentNeighborLocations::Front];
    FAIL();
  } catch (const engine::InvalidArgument& error) {
    // The message lists the flags in their own order, Front before Back, not in the order of the
    // expression.
    EXPECT_STREQ(error.what(), "This indexer only supports flags with exactly one flag set. Received: Front, Back");
  }
  EXPECT_EQ(std::ranges::distance(grid.GetEdgeAdjacentNeighborsOf({1, 0, 1})),
            13);  // 8 around it and 5 above, without corners
}

struct Part final : IFitableToGrid {
  explicit Part(AABBExtents box) : Box(box) {}
  AABBExtents Box;
  AABBExtents GetGridSpaceAABBExtents() const override { return Box; }
  bool IsOnLastRow() const override { return false; }
  bool IsOnPenultimateRow() const override { return false; }
  bool ShouldBeIgnored() const override { return false; }
  bool IsCopy() const override { return false; }
};

TEST(GridFitter, GivesSharedCellsToTheEarlierObject) {
  const Part road({0, 6.2f, 0, 2, 0, 4}), wall({3.9f, 6, 0, 4, 0, 4});
  const auto grid = GridFitter<const Part*>::BuildGridWhichTightlyFits(std::vector{&road, &wall}, {3, 2, 4});
  // With cells of 3 by 2 by 4, the road's 6.2 along X needs three cells, the wall's 4 along Y
  // needs two, and the depth of 4 needs one.
  EXPECT_EQ(grid.Dimensions(), (GridDimensions{3, 2, 1}));
  // Both objects reach into this cell, and the road wins because it comes first in the list. The
  // wall keeps the cell above, where the road does not reach.
  EXPECT_EQ((grid[{1, 0, 0}]), &road);
  EXPECT_EQ((grid[{1, 1, 0}]), &wall);
  EXPECT_EQ((grid[{0, 1, 0}]), nullptr);
  // Without objects there is no box to fit the grid to.
  EXPECT_THROW(GridFitter<const Part*>::BuildGridWhichTightlyFits(std::vector<const Part*>(), {3, 2, 4}),
               engine::InvalidArgument);
}

TEST(Grids, CanBePartOfADataAsset) {
  Grid3D<std::string> grid({3, 1, 2});
  grid.Set({2, 0, 1}, "post");
  grid.Set({0, 0, 1}, "");  // cells with data count, too
  const std::string text = engine::ToJson(grid);
  const auto read = engine::FromJson<Grid3D<std::string>>(text);
  EXPECT_EQ(read.Dimensions(), grid.Dimensions());
  EXPECT_EQ(read[(Coordinates{2, 0, 1})], "post");
  EXPECT_TRUE(read.HasDataAt({0, 0, 1}));
  // A cell that was not set must stay without data after reading, and not return as an empty
  // string like the one stored above.
  EXPECT_FALSE(read.HasDataAt({1, 0, 1}));
  // An empty grid has no cells to derive its size from, so the dimensions must be stored
  // themselves.
  EXPECT_EQ(engine::FromJson<Grid3D<int>>(engine::ToJson(Grid3D<int>({4, 5, 6}))).Dimensions(),
            GridDimensions(4, 5, 6));
}

}  // namespace
