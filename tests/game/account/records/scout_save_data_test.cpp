/*
 * Writes scout save data to JSON, reads it back and compares what was merged. Two further cases
 * read a bare progress group from literal JSON and complete a region in memory.
 */
#include "game/account/records/scout_save_data.h"

#include <gtest/gtest.h>

#include "engine/data/json_text.h"

namespace Vantor::ExplorationScoutMode {
namespace {

GameBoardSelection At(int x, int z) { return {.Coordinates = Coordinates{x, 0, z}}; }

TEST(ScoutSaveData, ComesBackFromItsFile) {
  ExplorationScoutSaveData saved;
  saved.Selection = At(1, 2);
  saved.Progress.CombineCellProgress(At(1, 2), {5, 20});
  // The two fields merge differently: the first adds up, 5 + 10 = 15, while the second keeps the
  // larger, max(20, 10) = 20.
  saved.Progress.CombineCellProgress(At(1, 2), {10, 10});
  saved.Progress.CombineCellProgress({.IsGrandVorhold = true}, {7, 7});
  saved.Progress.AddScoutedCell(At(0, 3));
  saved.Progress.AddScoutedCell(At(0, 3));
  saved.CurrentRegionDimensions = {3, 8};
  const std::string text = ToJson(saved);
  EXPECT_NE(text.find(R"("_Coordinates":{"X":1,"Y":0,"Z":2,"_HashCode":157611})"), std::string::npos) << text;

  const auto back = FromJson<ExplorationScoutSaveData>(text);
  EXPECT_EQ(back.Progress.GetProgressAtCoordinates({1, 0, 2}), (CellProgress{15, 20}));
  EXPECT_EQ(back.Progress.GetProgressAtCoordinates({9, 0, 9}), CellProgress());
  EXPECT_EQ(back.Progress.GrandVorholdProgress(), (CellProgress{7, 7}));
  EXPECT_EQ(back.Progress.ScoutedCells().size(), 1u);
  EXPECT_EQ(back.CurrentRegionDimensions, (RegionDimensions{3, 8}));
}

TEST(ScoutSaveData, ReadsTheNamesOfAnEarlierVersionAndOnlyWholePairs) {
  const auto progress = FromJson<CellProgressGroup>(R"({"_Keys": [{"X": 1}, {"X": 2}, {"X": 3}],
      "_Values": [{"TotalMetersRan": 4}, {"_TotalPointsAccrued": 5}]})");
  // Three keys meet two values, so the third key is dropped. The first value arrives in
  // `TotalPointsAccrued` although it is stored as `TotalMetersRan`.
  EXPECT_EQ(progress.Count(), 2);
  EXPECT_EQ(progress[Coordinates(1, 0, 0)].TotalPointsAccrued, 4);
}

TEST(ScoutSaveData, BeginsTheNextRegionAnewButKnowsTheLastOne) {
  ExplorationScoutSaveData saved{.Selection = At(1, 2), .CurrentRegionIndex = 4, .CurrentRegionSelected = true};
  saved.Progress.CombineCellProgress(At(1, 2), {5, 20});
  // Completing empties the progress and clears the selected flag, but the index stays at 4, so the
  // last region is still known.
  saved.CompleteRegion();
  EXPECT_EQ(saved.NumRegionsCompleted, 1);
  EXPECT_EQ(saved.CurrentRegionIndex, 4);
  EXPECT_FALSE(saved.CurrentRegionSelected);
  EXPECT_EQ(saved.Progress.GetProgressAtCoordinates({1, 0, 2}), CellProgress());
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode
