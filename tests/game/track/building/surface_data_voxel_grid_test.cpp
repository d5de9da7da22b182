#include "game/track/building/surface_data_voxel_grid.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/loop/test_game.h"
#include "engine/objects/world.h"
#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(SurfaceDataVoxelGrid, KnowsTheHeightOfRoadsAndRampsInEveryDirection) {
  for (const Vec3 forward : {Vec3(0, 0, 1), Vec3(1, 0, 0), Vec3(0, 0, -1), Vec3(-1, 0, 0)}) {
    // A flat row, a ramp that rises by two cells over four, and air behind it.
    SurfaceDataVoxelGrid grid({{100, 0, 50}, forward}, {1, 3, 6});
    grid.Fill({.Min = {0, 0, 0}, .Size = {1, 1, 1}});
    grid.Fill({.Min = {0, 0, 1}, .Size = {1, 2, 4}, .Slope = 0.5f});
    const auto heightAt = [&](float metres) {
      const Vec3 at = Vec3(100, 0, 50) + forward * (metres - 2);  // the first cell begins 2 m before its middle
      float highest = std::numeric_limits<float>::lowest();
      for (int y = 0; y < 3; ++y) {
        const Coordinates cell{0, y, grid.Place.GetCoordinates(at).Z};
        if (!grid.GetData(cell).IsEmpty()) highest = std::max(highest, grid.GetWorldHeightAt(at, cell));
      }
      return highest;
    };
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
  const VoxelCoordinateSystem east({10, 0, 10}, {1.01f, 0, 1});
  EXPECT_EQ(east.GetCoordinates({18, 2, 7}), (Coordinates{1, 1, 2}));  // south is to the right of east
  EXPECT_TRUE(Approximately(east.GetPosition({1, 1, 2}), Vec3(18, 2, 7)));
  EXPECT_EQ(VoxelCoordinateSystem({0, 0, 0}, Forward).GetCoordinates({0, 1, -4.4f}), (Coordinates{0, 0, -1}));
}

TEST(SurfaceDataVoxelGrid, AWayDownBeginsAtItsFullHeight) {
  const VoxelFittedShape down{.Min = {0, 0, 0}, .Size = {1, 2, 4}, .Slope = -0.5f};
  const CellSurfaceData top = down.GetHeightPercentilesForCell({0, 1, 0});
  EXPECT_FLOAT_EQ(top.CellStartFill, 1);
  EXPECT_FLOAT_EQ(top.CellEndFill(), 0.5f);
}

TEST(SurfaceDataVoxelGrid, ABoxCanBeReadAsARamp) {
  const Bounds box{{3, 0.5f, 10}, {1.5f, 0.5f, 2}};
  const struct { float Sign, Start, End; } cases[] = {{1, 0, 1}, {-1, 1, 0}, {0, 1, 1}};
  for (const auto& [sign, start, end] : cases) {
    Vec3 origin;
    float slope;
    VoxelGridHelper::BoundsAsRamp(box, sign, origin, slope);
    EXPECT_EQ(origin, Vec3(3, start, 8));
    EXPECT_FLOAT_EQ(VoxelGridHelper::GetHeightAlongSlope(origin.y, slope, 4), end);
  }
  EXPECT_EQ(VoxelGridHelper::GetSizeInGrid({3, 5, 12.1f}), (Coordinates{1, 2, 3}));
  EXPECT_EQ((CellSurfaceData{0.5f, 0.25f}.ToString({0, 1, 4})), "Cell@(0, 1, 4) {Height:0.50, Slope:0.25}");
}

TEST(SurfaceDataVoxelGrid, TellsHowTheRoadGoesOn) {
  SurfaceDataVoxelGrid grid({{0, 0, 0}, Forward}, {1, 4, 8});
  grid.Fill({.Min = {0, 0, 0}, .Size = {1, 1, 7}});
  grid.Fill({.Min = {0, 1, 1}, .Size = {1, 1, 2}, .Slope = 0.5f});
  grid.Fill({.Min = {0, 1, 3}, .Size = {1, 1, 1}});
  grid.Fill({.Min = {0, 1, 4}, .Size = {1, 1, 1}, .Slope = -1});
  grid.Fill({.Min = {0, 1, 6}, .Size = {1, 2, 1}});  // a wall before a hole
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
    const VoxelSurfaceWalkableStatus status = grid.GetWalkableStatus(c.Cell);
    EXPECT_EQ(status.NextCoordinates, c.Next) << c.Cell.Z;
    EXPECT_EQ(status.EndsInWall, c.Wall) << c.Cell.Z;
    EXPECT_EQ(status.EndsInLedge, c.Ledge) << c.Cell.Z;
  }
}

TEST(SurfaceDataVoxelGrid, ReadsLikeARoadSeenFromTheSide) {
  SurfaceDataVoxelGrid grid({{0, 0, 0}, Forward}, {1, 2, 3});
  grid.Fill({.Min = {0, 0, 0}, .Size = {1, 1, 1}});
  grid.Fill({.Min = {0, 0, 1}, .Size = {1, 1, 2}, .Slope = 0.4f});
  EXPECT_EQ(grid.ToString(),
            "---- X:00 ----\nZ:   |000|001|002|\n     -------------\nY:01| 0.0,0.0,0.0,\nY:00| 1.0,0.2,0.6,\n\n");
}

TEST(SurfaceDataVoxelGrid, FindsTheSurfaceBelowAPlaceOrElseAbove) {
  SurfaceDataVoxelGrid grid({{0, 0, 0}, Forward}, {1, 5, 1});
  grid.Fill({.Min = {0, 1, 0}, .Size = {1, 1, 1}});  // its surface lies at 3 m
  grid.Fill({.Min = {0, 3, 0}, .Size = {1, 1, 1}});  // its surface lies at 7 m
  const auto surfaceFrom = [&](float height) { return grid.TryFindSurfaceFirstBelowThenAbove({0, height, 0}); };
  EXPECT_EQ(surfaceFrom(4), 3);  // from between the two
  EXPECT_EQ(surfaceFrom(2), 3);  // from inside the lower one
  EXPECT_EQ(surfaceFrom(0), 3);  // from below both
  EXPECT_EQ(surfaceFrom(100), 7);
  EXPECT_EQ(SurfaceDataVoxelGrid({{0, 0, 0}, Forward}, {1, 5, 1}).TryFindSurfaceFirstBelowThenAbove({0, 4, 0}),
            std::nullopt);
}

TEST(SurfaceDataVoxelGrid, SeesTheGroundThatPhysicsHas) {
  TestGame game;
  SceneObject& ramp = world->Create("Ramp");
  ramp.SetPose({0, 0, 0}, Euler({-14.036f, 0, 0}));  // rises by one metre in four
  ramp.Add<BoxCollider>([](BoxCollider& box) {
    box.SetSize({3, 0.2f, 20});
    box.SetCentre({0, -0.1f, 0});
  });
  SurfaceDataVoxelGrid grid({{0, 0, 0}, Forward}, {1, 2, 1});
  grid.FillFromColliders(DefaultLayers);
  EXPECT_NEAR(grid.TryFindSurfaceFirstBelowThenAbove({0, 0.5f, 1}).value_or(-1), 0.25f, 0.02f);
  EXPECT_NEAR(grid.TryFindSurfaceFirstBelowThenAbove({0, 0.5f, -1}).value_or(-1), -0.25f, 0.02f);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
