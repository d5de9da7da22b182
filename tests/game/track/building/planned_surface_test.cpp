#include "game/track/building/planned_surface.h"

#include <gtest/gtest.h>

#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "track/building/built_road.h"
#include "track/parts/built_stretch.h"
#include "track/player/road_player.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Compares the planned height with the floor below the middle of each cell. Returns the number of cells with floor.
int Compare(const SurfaceDataVoxelGrid& planned, const std::string& stretch) {
  int floors = 0;
  for (int x = 0; x < planned.Size().Width; ++x) {
    for (int z = 0; z < planned.Size().Depth; ++z) {
      const Vec3 above = planned.Place.GetPosition({x, planned.Size().Height, z});
      const auto height = planned.TryFindSurfaceFirstBelowThenAbove(above);
      if (!height) continue;
      const Hit hit = RayCast(above, -Up, 40, Vantor::LayerMasks::Ground, Triggers::Ignore);
      EXPECT_NEAR(hit.Collider ? hit.Point.y : -1000, *height, 0.05f) << stretch << ", lane " << x << ", row " << z;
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
  for (; road.World.runner().TotalDistanceRan() < 1000; road.Frame()) {
    player.Think();
    const Ref<TrackSegment> stretch = road.GetCurrentTrackSegment();
    if (stretch.Get() == last) continue;
    last = stretch.Get();
    floors += Compare(PlannedSurface(stretch->Blueprint->PartInstances(), stretch->Owner()),
                      stretch->Blueprint->Template->Name());
  }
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
  const SurfaceDataVoxelGrid planned = PlannedSurface(stretch.Parts, stretch.Node->Segment->Owner());
  EXPECT_EQ(Compare(planned, "stairs"), 7);
  EXPECT_EQ(planned.TryFindSurfaceFirstBelowThenAbove({0, 5, 6}), 0.5f);
  EXPECT_EQ(planned.TryFindSurfaceFirstBelowThenAbove({0, 5, 14}), 2);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
