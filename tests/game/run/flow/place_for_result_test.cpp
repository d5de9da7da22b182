/*
 * Checks that PlaceForResult finds a place where the road does not spoil the view from a camera
 * 5.2 m behind the runner and 1.5 m above him. One test follows a built road and asks wherever the
 * runner would be hidden; the others lay a hole or a step out of boxes and pass no track segment.
 */
#include "game/run/flow/place_for_result.h"

#include <gtest/gtest.h>

#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/track_segment.h"
#include "runner/runner_world.h"
#include "track/building/built_road.h"

namespace Vantor {

TEST(PlaceForResult, HasNoSignOrPostOfTheRoadBetweenRunnerAndCamera) {
  constexpr float behind = 5.2f, above = 1.5f;  // metres
  BuiltRoad road(3);
  road.World.runner().Owner().SetActive(false);
  int hidden = 0;  // frames in which the runner was hidden
  for (int step = 0; step < 2600; ++step) {  // far enough for three forks
    road.Road->Update();
    road.World.Frames(1);
    const Vec3 middle = road.Follower().TravelRoundCorners(0.5f);
    road.World.runner().Owner().SetPosition(middle);
    if (step % 4) continue;
    // Height is dropped, so that the camera's distance stays level on slopes.
    const Vec3 way = road.Follower().Tangent(), ahead = Normalized(Vec3(way.x, 0, way.z));
    const TrackSegment& stretch = *road.Follower().CurrentTrackSegment();
    const auto isHidden = [&](Vec3 feet) { return IsHiddenByRoad(stretch, feet, feet - ahead * behind + Up * above); };
    for (const float lane : {-3.f, 0.f, 3.f}) {
      const Vec3 feet = middle + Cross(Up, ahead) * lane;
      // The ray starts 1 m above the feet and is 3 m long, so a lane counts only with ground at
      // most 2 m below them.
      if (!RayCast(feet + Up, -Up, 3, LayerMasks::Ground, Triggers::Ignore).Collider || !isHidden(feet)) continue;
      ++hidden;
      EXPECT_FALSE(isHidden(PlaceForResult(&stretch, feet, ahead, behind, above))) << stretch.Name() << ", " << step;
    }
  }
  // Had no spot been hidden, the loop would have tested nothing.
  EXPECT_GT(hidden, 0);
}

TEST(PlaceForResult, HasNoHoleBetweenRunnerAndCamera) {
  constexpr float behind = 5.2f, above = 1.5f;  // metres
  RunnerWorld world({.Ground = false});
  constexpr float HoleBegins = -5, HoleEnds = -1, Far = 40;  // metres along the road; the runner stands at 0
  // Gives a box from -40 to -5 with its middle at -22.5, and one from -1 to 40 with its middle at
  // 19.5.
  for (const auto& [from, to] : {std::pair(-Far, HoleBegins), std::pair(HoleEnds, Far)})
    world.PutBox({0, -0.5f, (from + to) / 2}, {9, 1, to - from});
  world.Frames(1);
  const Vec3 place = PlaceForResult(nullptr, Zero, Forward, behind, above);
  // At 0 the camera would be at -5.2, across the hole. Either the runner stands beyond 4.2, with
  // the camera past the hole, or both are before it.
  EXPECT_TRUE(place.z - behind > HoleEnds || place.z < HoleBegins) << place.z;
}

TEST(PlaceForResult, HasNoStepsBetweenRunnerAndCamera) {
  constexpr float behind = 5.2f, above = 1.5f, Far = 40;  // metres
  for (const float height : {-1.f, 1.f}) {  // of the road behind the runner
    RunnerWorld world({.Ground = false});
    // Covers -3 to 37 with its top at 0; the next box covers -43 to -3 with its top at height. The
    // step is thus at -3, between a runner at 0 and his camera.
    world.PutBox({0, -0.5f, Far / 2 - 3}, {9, 1, Far});
    world.PutBox({0, height - 0.5f, -Far / 2 - 3}, {9, 1, Far});
    world.Frames(1);
    const Vec3 place = PlaceForResult(nullptr, Zero, Forward, behind, above);
    EXPECT_TRUE(place.z - behind > -3 || place.z < -3) << place.z;
  }
}

}  // namespace Vantor
