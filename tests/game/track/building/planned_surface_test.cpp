/*
 * Checks the planned surface of the road in two ways: against the colliders that really stand
 * under a runner on a long run, and against fill values known in advance for a small staircase put
 * together by hand.
 */
#include <gtest/gtest.h>

#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "game/track/building/surface_voxel_grids.h"
#include "track/building/built_road.h"
#include "track/parts/built_stretch.h"
#include "track/player/road_player.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Compares the planned height with the floor below the middle of each cell. Returns the number of cells with floor.
int Compare(const ISurfaceDataVoxelGrid& planned, const std::string& stretch) {
  int floors = 0;
  for (int x = 0; x < planned.Size().Width; ++x) {
    for (int z = 0; z < planned.Size().Depth; ++z) {
      // Height is one past the topmost layer, so both the search and the ray start above the
      // cells.
      const Vec3 above = planned.GetPositionOf({x, planned.Size().Height, z});
      const auto surface = planned.TryFindSurfaceFirstBelowThenAbove(above);
      if (!surface) continue;
      const Hit hit = RayCast(above, -Up, 40, Vantor::LayerMasks::Ground, Triggers::Ignore);
      // A ray that hits nothing counts as height -1000, so a planned floor without a collider
      // fails instead of being passed over.
      EXPECT_NEAR(hit.Collider ? hit.Point.y : -1000, surface->Height, 0.05f)
          << stretch << ", lane " << x << ", row " << z;
      ++floors;
    }
  }
  return floors;
}

TEST(PlannedSurface, IsTheOneThatStands) {
  BuiltRoad road;
  const TrackSegment* last = nullptr;
  int floors = 0;
  RoadPlayer player(road.World.runner());
  // The frame advances in the loop header, so the continue below still moves the runner on. Each
  // newly entered stretch is compared once.
  for (; road.World.runner().TotalDistanceRan() < 1000; road.Frame()) {
    player.Think();
    const Ref<TrackSegment> stretch = road.GetCurrentTrackSegment();
    if (stretch.Get() == last) continue;
    last = stretch.Get();
    floors += Compare(TrackSegmentVoxelGridWrapper(stretch.Get()), stretch->Blueprint->Template->Name());
  }
  // Without this, a plan that knows no floor at all would pass, since Compare skips cells without
  // a surface.
  EXPECT_GT(floors, 500);
}

TEST(PlannedSurface, RisesAndFallsWithStairs) {
  BuiltStretch stretch;
  stretch.Put("surface_1", {0, 0, 0});
  stretch.Put("slope_up_2", {0, 0, 4});
  stretch.Put("surface_1", {0, 2, 12});
  stretch.Put("slope_down_2", {0, 2, 16});
  stretch.Put("surface_1", {0, 0, 24});
  stretch.Build();
  const PlannedSurface planned(stretch.Parts);
  EXPECT_EQ(planned.VoxelGridOriginOffset(), Coordinates::Zero);
  std::string way;  // start and end of the highest cell of each row
  // Rows are 4 long here: the slope up from 4 to 12 fills rows 1 and 2, half a cell in each, and
  // the one from 16 to 24 takes rows 4 and 5 down again.
  for (int z = 0; z < 7; ++z) {
    const CellSurfaceData cell = planned.VoxelGrid()[{0, 1, z}];
    way += Format("{0}-{1} ", cell.CellStartFill, cell.CellEndFill());
  }
  EXPECT_EQ(way, "0-0 0-0.5 0.5-1 1-1 1-0.5 0.5-0 0-0 ");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
