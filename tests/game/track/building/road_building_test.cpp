#include <gtest/gtest.h>

#include "steady_runner.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(RoadBuilding, ARunnerRunsThreeKilometres) {
  BuiltRoad road;
  SteadyRunner runner(road);
  const RunnerMotor& motor = road.World.motor();
  while (motor.TotalXZDistanceMoved() < 3000) {
    const float before = motor.TotalXZDistanceMoved();
    runner.Frame();
    const Ref<TrackSegment> here = road.Follower().CurrentTrackSegment();
    const Vec3 feet = here->Owner().LocalPoint(road.World.runner().Position());
    const std::string where = Format("{0} after {1} m, at ({2} {3} {4})", here->Blueprint->Template->Name(),
                                     motor.TotalXZDistanceMoved(), feet.x, feet.y, feet.z);
    ASSERT_GT(feet.y, -0.2f) << where;
    ASSERT_GT(motor.TotalXZDistanceMoved(), before) << where;
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
