#include "game/run/flow/place_for_result.h"

#include <gtest/gtest.h>

#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/track_segment.h"
#include "track/building/built_road.h"

namespace Vantor {

static bool HasGround(Vec3 place) {
  return RayCast(place + Up, -Up, 3, LayerMasks::Ground, Triggers::Ignore).Collider != nullptr;
}

TEST(PlaceForResult, HasNoHoleSignOrPostOfTheRoadBetweenRunnerAndCamera) {
  constexpr float behind = 5.2f, above = 1.5f;  // metres
  BuiltRoad road(2);
  road.World.runner().Owner().SetActive(false);
  int hidden = 0, holes = 0;  // places at which the runner was hidden, or stood behind a hole
  for (int step = 0; step < 2600; ++step) {  // far enough for three forks
    road.Road->Update();
    road.World.Frames(1);
    const Vec3 middle = road.Follower().TravelRoundCorners(0.5f);
    road.World.runner().Owner().SetPosition(middle);
    if (step % 4) continue;
    const Vec3 way = road.Follower().Tangent(), ahead = Normalized(Vec3(way.x, 0, way.z));
    const TrackSegment& stretch = *road.Follower().CurrentTrackSegment();
    const auto isHidden = [&](Vec3 feet) { return IsHiddenByRoad(stretch, feet, feet - ahead * behind + Up * above); };
    for (const float lane : {-3.f, 0.f, 3.f}) {
      const Vec3 feet = middle + Cross(Up, ahead) * lane;
      const auto hasHole = [&](Vec3 place) { return !HasGround(place - ahead * (behind / 2)); };
      if (!HasGround(feet) || !(isHidden(feet) || hasHole(feet))) continue;
      (isHidden(feet) ? hidden : holes) += 1;
      const Vec3 place = PlaceForResult(&stretch, feet, ahead, behind, above);
      EXPECT_FALSE(isHidden(place) || hasHole(place)) << stretch.Name() << ", " << step;
    }
  }
  EXPECT_GT(hidden, 0);
  EXPECT_GT(holes, 0);
}

}  // namespace Vantor
