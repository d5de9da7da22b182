/*
 * Tests how the road is built as a whole: that it repeats for equal seeds, spreads its work over
 * frames, finishes ahead of the runner, cleans up after itself and still begins when its data has
 * faults. Tests with a runner use BuiltRoad, mostly with a RoadPlayer steering, while those with
 * altered data make an EndlessRoad directly and need no runner. The last two cover the cell log
 * and the links between hand-made surfaces.
 */
#include <gmock/gmock.h>

#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/track/building/debug_runnable_surface.h"
#include "game/track/building/voxel_grid_log.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(RoadBuilding, EqualSeedsGiveEqualRoadsDownToTheLastStone) {
  // Runs 500 metres on a fresh road and writes down the name and place of each look. Stretches
  // that were finished before the handler was added, during construction, are not in the text.
  const auto looks = [](int seed) {
    BuiltRoad road(seed);
    std::string text;
    road.Road->Objects().SegmentIsBuilt.Add([&](TrackSegment& segment) {
      for (const Ref<SceneObject>& look : segment.GetLookGameObjects()) {
        const Vec3 at = look->Position();
        // Some names end with the id of the object.
        const std::string kind = look->Name().substr(0, look->Name().find(" - "));
        text += Format("{0} {1} {2} {3}\n", kind, at.x, at.y, at.z);
      }
    });
    RoadPlayer player(road.World.runner());
    for (; road.World.runner().TotalDistanceRan() < 500; road.Frame()) player.Think();
    return text;
  };
  const std::string road = looks(7);
  // Two empty texts would be equal too, so the run must first have written something substantial.
  EXPECT_GT(road.size(), 10'000u);
  EXPECT_TRUE(road == looks(7));  // not EXPECT_EQ, which would print both texts
  EXPECT_FALSE(road == looks(8));
}

TEST(RoadBuilding, NoFrameMakesAllLooksOfAStretch) {
  BuiltRoad road;
  int looks = 0, most = 0;
  // Set after construction, so what is made while the road begins does not count towards the
  // limit.
  road.Road->Objects().ObjectCreatedDelegateHack = [&](SceneObject&) { ++looks; };
  RoadPlayer player(road.World.runner());
  for (; road.World.runner().TotalDistanceRan() < 400; road.Frame()) {
    // Takes the count of the frame before and resets it to zero in one go. With 12, 30 and 7
    // objects in three frames, most ends at 30.
    most = std::max(most, std::exchange(looks, 0));
    player.Think();
  }
  EXPECT_LT(most, 50);
}

TEST(RoadBuilding, FinishesTheRoadAheadOfARunnerWhoStandsStill) {
  BuiltRoad road;
  road.World.runner().Owner().SetActive(false);
  // Updates road and game by hand, 60 steps of 0.1, with the runner switched off so that it makes
  // no progress.
  for (int frame = 0; frame < 60; ++frame) {
    road.Road->Update();
    road.World.game.Step(0.1);
  }
  EXPECT_TRUE(road.Road->Objects().UpdateRunning(false));
}

TEST(RoadBuilding, NothingStaysOfARoad) {
  BuiltRoad road;
  RoadPlayer player(road.World.runner());
  for (; road.World.runner().TotalDistanceRan() < 420; road.Frame()) player.Think();
  road.World.runner().Owner().SetActive(false);
  // Shows that there were stretches to remove, or the checks after the reset would prove nothing.
  EXPECT_FALSE(scenes->FindAll<TrackSegment>().empty());
  road.Road = nullptr;
  EXPECT_TRUE(scenes->FindAll<TrackSegment>().empty());
  EXPECT_TRUE(scenes->FindAll<MeshRenderer>().empty());
}

// Answers the road's two sets of questions as if no one were running: no stretch and no elapsed
// time.
struct Nobody : ITrackSystemGameStateProvider, IRunStatsProvider {
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
};

TEST(RoadBuilding, ALandThatCannotBeReadLeavesNoHole) {
  TestGame game;
  ServiceLocator::Initialize();
  Services().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
  // Replaces the experience's text before the road is made, so that its theme points to the
  // unreadable land.
  assets->AddText("track/experiences/moss_walk", R"({"type": "ContractExperience",
      "Settings": {"SegmentThemeAddressable": "track/themes/atlantis"},
      "Contracts": [{"Contracts": [{"Contract": "track/contracts/run_any", "Weight": 1}]}]})");
  Nobody nobody;
  EndlessRoad road(assets->Find<TrackSystemConfiguration>("track/roads/system"), 7, nobody, nobody);
  while (!road.Begin()) game.Frames(1);
  int stretches = 0;
  road.Layout().TraverseBreadthFirst([&](const TrackLayoutNode& node) {
    EXPECT_TRUE(node.Segment) << node.Id;
    // The walk goes on while this returns true. The fifth stretch returns false, so a count of 5
    // shows both that five exist and that the walk ended there.
    return ++stretches < 5;
  });
  EXPECT_EQ(stretches, 5);
}

TEST(RoadBuilding, OneWrongFieldKeepsNoRunFromBeginning) {
  // Each row swaps one piece of a real asset's text. The two ID rows put 99 in front of the digits
  // already there, so an ID of 4 becomes 994.
  constexpr struct {
    const char *File, *Right, *Wrong;
  } faults[] = {
      {"track/contracts/run_any", "\"ShapeBlueprintContractCriteria\"", "\"Nonsense\""},
      {"track/roads/default", "track/themes/mossvale", "track/themes/nowhere"},
      {"track/roads/difficulty", "\"Entries\"", "\"Nothing\""},
      {"track/parts/hurdle", "\"CollisionDamageHandle\": {\"ID\": ", "\"CollisionDamageHandle\": {\"ID\": 99"},
      {"track/parts/hole", "\"CollisionDamageHandle\": {\"ID\": ", "\"CollisionDamageHandle\": {\"ID\": 99"},
      {"track/stretches/fork_t", "[-3, 0, 13.5]}]", "[-3, 0, \"\"]}]"}};
  for (const auto& [file, right, wrong] : faults) {
    SCOPED_TRACE(file);
    TestGame game;
    ServiceLocator::Initialize();
    Services().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
    Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    std::string text = ReadFile(AssetsFolder() / (std::string(file) + ".json")).value();
    const std::size_t at = text.find(right);
    // If an asset no longer contains the text to be swapped, the test stops here, as there would
    // be no fault to try out.
    ASSERT_NE(at, std::string::npos);
    assets->AddText(file, text.replace(at, std::string_view(right).size(), wrong));
    Nobody nobody;
    EndlessRoad road(assets->Find<TrackSystemConfiguration>("track/roads/system"), 7, nobody, nobody);
    // Counts the waiting, so a road that never begins ends as a failed check after 1000 tries and
    // not as an endless loop.
    int frames = 0;
    while (!road.Begin() && ++frames < 1000) game.Frames(1);
    EXPECT_LT(frames, 1000);
    EXPECT_TRUE(road.Layout().Root()->Segment);
  }
}

TEST(RoadBuilding, DevelopersSeeWhichPieceFillsEachCell) {
  BuiltRoad road;
  const TrackSegment& segment = *road.Follower().CurrentTrackSegment();
  DebugLogBlueprintInstanceGridToFileHelper log;
  const std::filesystem::path folder = road.World.game.DataFolder() / "cells";
  log.ChangeLogsDirectory(folder);
  // A flush with nothing logged must not even create the folder.
  log.FlushToFile();
  EXPECT_FALSE(std::filesystem::exists(folder));
  log.LogToFile(segment.Blueprint, DebugReportAllCells(segment));
  log.FlushToFile();
  const std::string text = ReadFile(folder / "SBLUEPRINT_start_gate.txt").value();
  EXPECT_THAT(text, testing::StartsWith("SBLUEPRINT_start_gate.txt---- X:00 ----\nZ:   |000|001|"));
  // Layers are written from the top down: the upper one is empty in all eight rows, and the lower
  // one starts with a piece.
  EXPECT_THAT(text, testing::HasSubstr(
                        "|\n     ---------------------------------\nY:01| ___,___,___,___,___,___,___,___,\nY:00| 0"));
}

TEST(RoadBuilding, SurfacesMadeByHandKnowTheirNeighbours) {
  TestGame game;
  auto &first = game.Add<DebugRunnableSurface>(), &second = game.Add<DebugRunnableSurface>();
  second.AttachTo(first);
  second.AttachTo(first);
  // One link on each side makes 2. Attaching a second time must not add to it, which would give 4.
  EXPECT_EQ(first.Next.size() + second.Previous.size(), 2u);
  first.CleanUp();
  EXPECT_TRUE(second.Previous.empty());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
