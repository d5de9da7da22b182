/*
 * Tests how a run moves over a board of cells, and how progress is stored. The fixture builds a
 * small board; the tests add metres from earlier runs, make an explorer on it and feed it the
 * growing distance of the current run. The distance given to MoveOrEndRun is the total since the
 * run began, not the part since the last call.
 */
#include "samples/older/map/older_explorer.h"

#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"

namespace Vantor::ExplorationMode {
namespace {

// Two rows of three open cells of 100 m each, and a goal that asks for 200 m in one run.
struct OlderMapRun : testing::Test {
  OlderMapRun() {
    region->Dimensions = {3, 2};
    region->PointsForEachCell = 100;
    region->PointsForGrandVorhold = 200;
    board = std::make_shared<GameBoard>(*region);
    for (auto [place, cell] : board->Grid) cell.CellState = ExplorationScoutMode::CellState::Scouted;
  }
  // Used before the explorer is made, so these metres count as run earlier.
  void Ran(int x, int z, float metres) {
    board->AddProgress({.Coordinates = Coordinates{x, 0, z}}, OnBoard({metres, metres}));
  }

  TestGame game;
  Owned<GameBoardConfiguration> region = Make<GameBoardConfiguration>();
  std::shared_ptr<GameBoard> board;
};

TEST_F(OlderMapRun, FinishesBegunCellsThenNeighboursAndNoneTwice) {
  Ran(2, 0, 30);
  Ran(2, 1, 50);
  GameBoardExplorer run(board);
  EXPECT_FALSE(run.MoveOrEndRun(99).ShouldEndRun);
  EXPECT_EQ(run.CurrentSelection(), GameBoardSelection());
  // The first cell is finished at 100 m. Cell (2, 1) already has 50 m and needs 50 more, so it
  // ends at 150; cell (2, 0) has 30 and needs 70, so it ends at 220. The fuller cell comes first.
  for (const auto& [metres, x, z] : {std::tuple{100.f, 2, 1}, {150.f, 2, 0}}) {
    run.MoveOrEndRun(metres);
    EXPECT_EQ(run.CurrentSelection(), (GameBoardSelection{.Coordinates = Coordinates{x, 0, z}}));
  }
  run.MoveOrEndRun(220);
  EXPECT_EQ(run.CurrentSelection().Coordinates.X, 1) << "beside it";
  // Six calls, from 320 to 820 m, are more than the remaining cells need. The run must then stay
  // where it is instead of choosing a finished cell again.
  for (float metres = 320; metres < 900; metres += 100) run.MoveOrEndRun(metres);
  const auto cells = run.GetAllCellProgress();
  ASSERT_EQ(cells.size(), 7u) << "each once, and where it stayed";
  EXPECT_EQ(cells[1].Progress.TotalMetersRan, 50);
}

TEST_F(OlderMapRun, EndsAtTheGoalAfterEnoughMetresInOneRun) {
  board->Selection = {.IsGrandVorhold = true};
  // These 150 m must not shorten the way: at 199 m the goal is still open, although both together
  // exceed 200.
  board->AddProgress(board->Selection, OnBoard({150, 150}));
  GameBoardExplorer run(board);
  EXPECT_FALSE(run.MoveOrEndRun(199).ShouldEndRun);
  EXPECT_FALSE(run.GrandVorholdCompleted());
  EXPECT_TRUE(run.MoveOrEndRun(200).ShouldEndRun);
  EXPECT_TRUE(run.GrandVorholdCompleted());
}

TEST(OlderBoardProgress, ComesBackFromItsFile) {
  GameBoardProgress progress;
  const GameBoardSelection cell{.Coordinates = Coordinates{1, 0, 2}};
  // Of two results for a cell the first number is added up, 5 + 10 = 15, while the second keeps
  // the larger, 20. The goal has a record of its own.
  progress.CombineCellProgress(cell, {5, 20});
  progress.CombineCellProgress(cell, {10, 10});
  progress.CombineCellProgress({.IsGrandVorhold = true}, {7, 7});
  const auto back = FromJson<GameBoardProgress>(ToJson(progress));
  EXPECT_EQ(back.GetProgressAtCoordinates({1, 0, 2}), (CellProgress{15, 20}));
  EXPECT_EQ(back.GrandVorholdProgress(), (CellProgress{7, 7}));
}

}  // namespace
}  // namespace Vantor::ExplorationMode
