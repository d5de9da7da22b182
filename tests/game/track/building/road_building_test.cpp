#include <gtest/gtest.h>

#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(RoadBuilding, EqualSeedsGiveEqualRoadsDownToTheLastStone) {
  const auto looks = [](int seed) {
    BuiltRoad road(seed);
    std::string text;
    road.Road->Objects().SegmentIsBuilt.Add([&](TrackSegment& segment) {
      for (const Ref<SceneObject>& look : segment.GetLookGameObjects()) {
        const Vec3 at = look->Position();
        text += Format("{0} {1} {2} {3}\n", look->Name(), at.x, at.y, at.z);
      }
    });
    RoadPlayer player(road.World.runner());
    for (; road.World.runner().TotalDistanceRan() < 500; road.Frame()) player.Think();
    return text;
  };
  const std::string road = looks(7);
  EXPECT_GT(road.size(), 10'000u);
  EXPECT_TRUE(road == looks(7));  // neither is to be read
  EXPECT_FALSE(road == looks(8));
}

TEST(RoadBuilding, WhoeverStandsStillHasAWholeRoadAhead) {
  BuiltRoad road;
  for (int frame = 0; frame < 60; ++frame) {
    road.Road->Update();
    road.World.game.Step(0.1);
  }
  EXPECT_TRUE(road.Road->Objects().UpdateRunning(false));
}

struct Nobody : ITrackSystemGameStateProvider, IRunStatsProvider {
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
};

TEST(RoadBuilding, ALandThatCannotBeReadLeavesNoHole) {
  TestGame game;
  ServiceLocator::Initialize();
  ServiceLocator::Current().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  ServiceLocator::Current().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
  assets->AddText("track/experiences/moss_walk", R"({"type": "ContractExperience",
      "Settings": {"SegmentThemeAddressable": "track/themes/atlantis"},
      "Contracts": [{"Contracts": [{"Contract": "track/contracts/run_any", "Weight": 1}]}]})");
  Nobody nobody;
  EndlessRoad road(assets->Find<TrackSystemConfiguration>("track/roads/system"), 7, nobody, nobody);
  while (!road.Begin()) game.Frames(1);
  int stretches = 0;
  road.Layout().TraverseBreadthFirst([&](const TrackLayoutNode& node) {
    EXPECT_TRUE(node.Segment) << node.Id;
    return ++stretches < 5;
  });
  EXPECT_EQ(stretches, 5);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
