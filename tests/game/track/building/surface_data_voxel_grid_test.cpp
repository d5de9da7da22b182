/*
 * Checks how ground is kept in a grid of cells 3 m wide, 2 m high and 4 m long, and how it is read
 * back as heights, next cells and text. GridOf turns fitted shapes into data for each cell, and
 * the tests then ask the grid or its helpers about single cells and places. X runs to the right, Y
 * up and Z along the grid's forward direction. The last test takes its ground from physics
 * colliders instead, so it must update the grid at a place before it searches there.
 */
#include "game/track/building/surface_data_voxel_grid.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/data/assets.h"
#include "engine/physics/colliders.h"
#include "engine/physics/collision_mesh.h"
#include "game/track/building/surface_voxel_grids.h"
#include "physics/physics_scene.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// A grid of these shapes; later ones replace earlier ones.
DebugVoxelGrid GridOf(GridDimensions size, std::initializer_list<VoxelFittedShape> shapes, Vec3 origin = Zero,
                      Vec3 forward = Forward) {
  // The origin is the middle of cell {0, 0, 0}, not its corner: with the default origin this cell
  // reaches from -1 to 1 in height.
  Grid3D<CellSurfaceData> cells(size);
  for (const VoxelFittedShape& shape : shapes) {
    // The shape is asked with the grid's coordinates, not with ones counted from its own Min.
    for (const Coordinates cell : RectangularVolumeCoordinates({shape.Size.X, shape.Size.Y, shape.Size.Z}, shape.Min)) {
      cells.Set(cell, shape.GetHeightPercentilesForCell(cell));
    }
  }
  return {std::move(cells), origin, forward};
}

TEST(SurfaceDataVoxelGrid, KnowsTheHeightOfRoadsAndRampsInEveryDirection) {
  for (const Vec3 forward : {Vec3(0, 0, 1), Vec3(1, 0, 0), Vec3(0, 0, -1), Vec3(-1, 0, 0)}) {
    // A flat row, a ramp that rises by two cells over four, and air behind it.
    const DebugVoxelGrid grid =
        GridOf({1, 3, 6}, {{.Min = {0, 0, 0}, .Size = {1, 1, 1}}, {.Min = {0, 0, 1}, .Size = {1, 2, 4}, .Slope = 0.5f}},
               {100, 0, 50}, forward);
    // Looks through all three storeys, because the ramp's surface moves from the lowest to the one
    // above it half way up. If each of them is air, the lowest float comes back.
    const auto heightAt = [&](float metres) {
      const Vec3 at = Vec3(100, 0, 50) + forward * (metres - 2);  // the first cell begins 2 m before its middle
      float highest = std::numeric_limits<float>::lowest();
      for (int y = 0; y < 3; ++y) {
        const Coordinates cell{0, y, grid.GetCoordinates(at).Z};
        if (!grid.GetData(cell).IsEmpty()) highest = std::max(highest, grid.GetWorldHeightAt(at, cell));
      }
      return highest;
    };
    // The flat cell's top is 1 m above its middle. The ramp begins at 4 m and rises 1 m in 4: at 5
    // m it is at -1 + 0.25, at 18 m at -1 + 14 / 4 = 2.5.
    EXPECT_FLOAT_EQ(heightAt(1), 1);
    EXPECT_FLOAT_EQ(heightAt(5), -0.75f);
    EXPECT_FLOAT_EQ(heightAt(18), 2.5f);
    EXPECT_FLOAT_EQ(heightAt(21), std::numeric_limits<float>::lowest());
    EXPECT_TRUE(grid.IsWalkable({0, 0, 0}));
    EXPECT_FALSE(grid.IsWalkable({0, 0, 3}));  // below the ramp
    EXPECT_TRUE(grid.IsWalkable({0, 1, 3}));
    EXPECT_FALSE(grid.IsWalkable({0, 0, 5}));
  }
}

TEST(SurfaceDataVoxelGrid, FindsTheCellOfAPlace) {
  using enum VoxelCoordinateSystem::CellPoint;
  // The direction is slightly more east than north and is snapped to east, so cells are 4 m long
  // in x and 3 m wide in z. Cell {1, 1, 2} then lies at x = 10 + 2 * 4, y = 2 and z = 10 - 3.
  const VoxelCoordinateSystem east({10, 0, 10}, {1.01f, 0, 1});
  EXPECT_EQ(east.GetCoordinates({18, 2, 7}), (Coordinates{1, 1, 2}));  // south is to the right of east
  EXPECT_EQ(east.GetPosition({1, 1, 2}), Vec3(18, 2, 7));
  EXPECT_EQ(east.GetPosition({1, 1, 2}, FrontBottom), Vec3(20, 1, 7));
  EXPECT_EQ(east.GetCellWorldExtents(), Vec3(4, 2, 3));
  // -4.4 / 4 is -1.1, which gives -1: places behind the origin have negative coordinates. A height
  // of 1 is just on the border of two cells and belongs to the lower one.
  EXPECT_EQ(VoxelCoordinateSystem({0, 0, 0}, Forward).GetCoordinates({0, 1, -4.4f}), (Coordinates{0, 0, -1}));
}

TEST(SurfaceDataVoxelGrid, AWayDownBeginsAtItsFullHeight) {
  const VoxelFittedShape down{.Min = {0, 0, 0}, .Size = {1, 2, 4}, .Slope = -0.5f};
  // Four cells at -0.5 fall by two in all, so the shape begins two cells high: its upper cell goes
  // from 1 to 0.5 over the first length.
  EXPECT_EQ(down.GetHeightPercentilesForCell({0, 1, 0}).FillPercentiles(), Vec2(1, 0.5f));
}

TEST(SurfaceDataVoxelGrid, ABoxCanBeReadAsARamp) {
  const Bounds box{{3, 0.5f, 10}, {1.5f, 0.5f, 2}};
  // The box reaches from 0 to 1 in height and from 8 to 12 in z. A positive sign climbs from its
  // bottom to its top, a negative one goes down, and 0 gives a flat way along the top.
  const struct { float Sign, Start, End; } cases[] = {{1, 0, 1}, {-1, 1, 0}, {0, 1, 1}};
  for (const auto& [sign, start, end] : cases) {
    Vec3 origin;
    float slope;
    VoxelGridHelper::BoundsAsRamp(box, sign, origin, slope);
    EXPECT_EQ(origin, Vec3(3, start, 8));
    EXPECT_FLOAT_EQ(VoxelGridHelper::GetHeightAlongSlope(origin.y, slope, 4), end);
  }
  // A started cell does not count as another one: 5 m in height are 2.5 cells and give 2, 12.1 m
  // in length give 3.
  EXPECT_EQ(VoxelGridHelper::GetSizeInGrid({3, 5, 12.1f}), (Coordinates{1, 2, 3}));
  EXPECT_EQ((CellSurfaceData{{0, 1, 4}, 0, 0.5f, 0.25f}.ToString()), "Cell@(0, 1, 4) {Height:0.50, Slope:0.25}");
}

TEST(SurfaceDataVoxelGrid, TellsHowTheRoadGoesOn) {
  const DebugVoxelGrid grid = GridOf({1, 4, 8}, {{.Min = {0, 0, 0}, .Size = {1, 1, 7}},
                                                 {.Min = {0, 1, 1}, .Size = {1, 1, 2}, .Slope = 0.5f},
                                                 {.Min = {0, 1, 3}, .Size = {1, 1, 1}},
                                                 {.Min = {0, 1, 4}, .Size = {1, 1, 1}, .Slope = -1},
                                                 {.Min = {0, 1, 6}, .Size = {1, 2, 1}}});  // a wall before a hole
  // On a full block the place to stand is the air cell above it, on a slope it is the slope's own
  // cell. That is why the way over the top goes from {0, 1, 2} to {0, 2, 3}, one storey up.
  const struct {
    Coordinates Cell, Next;
    bool Wall = false, Ledge = false;
  } cases[] = {
      {{0, 1, 0}, {0, 1, 1}},  // on to the slope
      {{0, 1, 2}, {0, 2, 3}},  // over its top
      {{0, 2, 3}, {0, 1, 4}},  // down
      {.Cell = {0, 1, 5}, .Next = {0, 1, 6}, .Wall = true},
      {.Cell = {0, 3, 6}, .Next = {0, 3, 7}, .Ledge = true},
  };
  for (const auto& c : cases) {
    const VoxelSurfaceWalkableStatus status(grid, c.Cell);
    EXPECT_EQ(status.NextCoordinates, c.Next) << c.Cell.Z;
    EXPECT_EQ(status.EndsInWall, c.Wall) << c.Cell.Z;
    EXPECT_EQ(status.EndsInLedge, c.Ledge) << c.Cell.Z;
  }
}

TEST(SurfaceDataVoxelGrid, ReadsLikeARoadSeenFromTheSide) {
  const DebugVoxelGrid grid =
      GridOf({1, 2, 3}, {{.Min = {0, 0, 0}, .Size = {1, 1, 1}}, {.Min = {0, 0, 1}, .Size = {1, 1, 2}, .Slope = 0.4f}});
  // The top storey is written first, and each number is the mean height within its cell: the slope
  // of 0.4 goes from 0 to 0.4 and on to 0.8, so it reads 0.2 and 0.6.
  EXPECT_EQ(grid.ToString(),
            "---- X:00 ----\nZ:   |000|001|002|\n     -------------\nY:01| 0.0,0.0,0.0,\nY:00| 1.0,0.2,0.6,\n\n");
}

TEST(SurfaceDataVoxelGrid, FindsTheCellOfTheNearestSurface) {
  // A ramp cell under air, and a column with a gap in it.
  const DebugVoxelGrid grid = GridOf({2, 5, 1}, {{.Min = {0, 2, 0}, .Size = {1, 1, 1}, .Slope = 1},
                                                 {.Min = {1, 0, 0}, .Size = {1, 2, 1}},
                                                 {.Min = {1, 3, 0}, .Size = {1, 2, 1}}});
  // A search down from air ends in the filled cell itself, {1, 2, 0} gives {1, 1, 0}. A search up
  // ends in the cell above the ground, {1, 0, 0} gives {1, 2, 0}. With true as last argument, a
  // start outside is first moved to the nearest cell inside: {7, -3, 0} counts as {1, 0, 0}.
  const struct {
    Coordinates Start, Found;
  } cases[] = {
      {{0, 4, 0}, {0, 2, 0}}, {{0, 2, 0}, {0, 2, 0}}, {{0, 0, 0}, {0, 3, 0}},  {{1, 0, 0}, {1, 2, 0}},
      {{1, 2, 0}, {1, 1, 0}}, {{1, 9, 0}, {1, 4, 0}}, {{7, -3, 0}, {1, 2, 0}},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(VoxelGridHelper::SearchForNearestSurface(grid, c.Start, true), c.Found) << c.Start.ToString();
  }
  EXPECT_FALSE(VoxelGridHelper::SearchForNearestSurface(grid, {7, 0, 0}, false));
  EXPECT_FALSE(VoxelGridHelper::SearchForNearestSurface(GridOf({1, 5, 1}, {}), {0, 4, 0}, true));
}

TEST(SurfaceDataVoxelGrid, FollowsTheRunnerOverTheGroundThatPhysicsHas) {
  PhysicsScene scene;
  scene.Box({0, -1, 0}, {9, 2, 40});
  SceneObject& ramp = scene.game.Create("Ramp");
  ramp.SetPosition({0, 0, 22});
  ramp.Add<MeshCollider>([](MeshCollider& mesh) { mesh.SetMesh(assets->Find<CollisionMesh>("track/parts/incline")); });
  ColliderShapeDrivenSurfaceVoxelGrid grid;
  const auto heightAt = [&](Vec3 place) {
    // The same grid is used for each place, so it has to be updated before the search. The -1000
    // stands for no surface found.
    grid.Update(place, Forward, Zero, DefaultLayers);
    const auto surface = grid.TryFindSurfaceFirstBelowThenAbove(place);
    return surface ? surface->Height : -1000;
  };
  EXPECT_FLOAT_EQ(heightAt({0, 0.5f, 0}), 0);
  EXPECT_FLOAT_EQ(heightAt({3, 1.5f, 6}), 0);
  EXPECT_FLOAT_EQ(heightAt({0, 1.9f, 26}), 1);
  EXPECT_FLOAT_EQ(heightAt({0, 0.5f, 60}), -1000);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
