/*
 * Checks the editing of a region's cells, walls and landmarks, and the writing of the result back
 * into its JSON text. The tests change a copy of the loaded region, so the shared asset stays as
 * it is, and compare it with the file or with its own former state.
 */
#include "tools/map/region_edit.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace Vantor::ExplorationScoutMode::Regions {
namespace {

struct RegionEdit : testing::Test {
  TestGame game;
  const std::string file = ReadFile(AssetsFolder() / "map/regions/mossvale.json").value();
  Owned<GameBoardConfiguration> region = Copy(*assets->Find<GameBoardConfiguration>("map/regions/mossvale"));
};

TEST_F(RegionEdit, WhatIsUnchangedIsWrittenAsItWasRead) {
  EXPECT_EQ(WriteInto(file, *region), file);
  EXPECT_EQ(TextOf(*region->Landmarks.front().LandmarkObjectives),
            ReadFile(AssetsFolder() / "map/landmarks/mill_in_the_mist.json"));
}

TEST_F(RegionEdit, ANewLandmarkHasObjectivesOfItsOwn) {
  const int before = region->Landmarks.back().PointsRequired();
  ASSERT_TRUE(SetType(*region, {2, 1}, CellType::Landmark));
  region->Landmarks.back().SetPointsRequired(before + 100);
  // The new landmark is last, so the former last is now second from the end. Shared objectives
  // would have raised its points by 100 too.
  EXPECT_EQ(region->Landmarks.end()[-2].PointsRequired(), before);
}

TEST_F(RegionEdit, EachCellHasOneTypeAndWaysFollow) {
  const BoardPlace chest{2, 0}, hole{4, 0};
  ASSERT_EQ(TypeOf(*region, chest), CellType::TreasureChest);
  ASSERT_EQ(TypeOf(*region, hole), CellType::Unexplorable);
  // Both cells end as treasure chests, the last type of the list, and each setting must replace
  // the one before.
  for (const BoardPlace cell : {chest, hole})
    for (const CellType type : {CellType::Starting, CellType::Landmark, CellType::Default, CellType::TreasureChest}) {
      EXPECT_TRUE(SetType(*region, cell, type));
      EXPECT_EQ(TypeOf(*region, cell), type);
    }
  EXPECT_TRUE(SetType(*region, chest, CellType::Unexplorable));
  EXPECT_EQ(TypeOf(*region, chest), CellType::Unexplorable);
  ToggleWall(*region, hole, CellWalls::East);
  ToggleWall(*region, hole, CellWalls::West);
  // The second toggle takes the east wall away again, which leaves the west one.
  ToggleWall(*region, hole, CellWalls::East);

  assets->AddText("changed", WriteInto(file, *region));
  // The written text has to load and pass the asset checks; complaints about other assets are not
  // counted here.
  for (const std::string& complaint : assets->Check()) EXPECT_FALSE(complaint.starts_with("changed")) << complaint;
  const auto& changed = *assets->Find<GameBoardConfiguration>("changed");
  EXPECT_EQ(TypeOf(changed, hole), CellType::TreasureChest);
  EXPECT_EQ(changed.CellWalls.back().CellWalls, CellWalls::West);
  EXPECT_EQ(changed.PointsForEachCell, region->PointsForEachCell);
}

TEST_F(RegionEdit, ACellTakenAwayCutsItsWaysUntilItComesBack) {
  constexpr BoardPlace Shared{1, 1}, Start{0, 1};
  const auto ways = region->Lanes;
  ASSERT_TRUE(SetType(*region, Shared, CellType::Unexplorable));
  // The lane is cut before the hole, so the cells beyond it go too. They return with the cell,
  // which makes the lanes equal to the copy taken above.
  EXPECT_EQ(region->Lanes.front(), std::vector{Start}) << "nothing behind the hole opens";
  ASSERT_TRUE(SetType(*region, Shared, CellType::Default));
  EXPECT_EQ(region->Lanes, ways);
  EXPECT_FALSE(SetType(*region, Start, CellType::Unexplorable)) << "no run could begin";
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode::Regions
