/*
 * Checks the text and the grid data that the runner's debug board hands out. Code under way logs
 * through static calls, which land in the board that exists at the time, and the board's owner
 * then collects them. Collecting also empties: a second round of the same calls must give the same
 * text.
 */
#include "game/runner/motion/runner_debug_blackboard.h"

#include <gtest/gtest.h>

namespace Ostrel::Nembra::RunnerMode {

TEST(RunnerDebugBlackboard, TellsHowEachStepChangedTheWay) {
  using Board = RunnerDebugBlackboard;
  // Logged before there is a board, so it must not turn up in the first flush.
  Board::LogLogicResult("nobody reads this");
  Board board;
  for (int frame = 0; frame < 2; ++frame) {
    board.AddPositionHistoryEntry({1, 2, 3});
    board.AddPositionHistoryEntry({1, 2.5f, 2});
    Board::LogLogicResult("jump");
    Board::LogLogicResult("blocked");
    Board::LogPositionDeltaChange({0.25f, 0, 1}, "the lane leads there");
    // Each change is shown against the delta logged before it: x is still 0.25 and stays blank, y
    // gains 2, z drops from 1 to 0.5.
    Board::LogPositionDeltaChange({0.25f, 2, 0.5f}, "the runner jumps");
    Board::AddToTickLog("ouch");
    EXPECT_EQ(board.FlushLogs(),
              "RESULTS: \nX: 1 (∆0)\nY: 2.5 (∆+0.5)\nZ: 2 (∆-1)\njump | blocked\n"
              "(+0.250000,         ,+1.000000) because the lane leads there\n"
              "(         ,+2.000000,-0.500000) because the runner jumps\n"
              "ouch\n");
  }
}

TEST(RunnerDebugBlackboard, GivesTheGroundAsAFlatArray) {
  Grid3D<CellSurfaceData> ground({2, 3, 4});
  ground.Set({1, 2, 3}, {.CellStartFill = 1});
  RunnerDebugBlackboard board;
  board.SaveGridHistory(DebugVoxelGrid(ground, Vec3(0), Forward));
  RunnerDebugBlackboard::AddRelevantCoordinates({1, 2, 3});
  const auto grid = board.GetGridDataDebugValues();
  EXPECT_EQ(grid.RelevantCoordinates.size(), 1u);
  // Reading the grid data has already taken the coordinates.
  EXPECT_TRUE(board.ConsumeRelevantCoordinates().empty());
  const auto cells = RunnerPawnDebugReportsHelper::Flatten(grid.Cells);
  ASSERT_EQ(cells.size(), 24u);
  EXPECT_TRUE(cells[23].IsCompletelyFilled());
  EXPECT_TRUE(cells[22].IsEmpty());
  const auto again = RunnerPawnDebugReportsHelper::Create3D(cells, {2, 3, 4});
  EXPECT_TRUE(again[Coordinates(1, 2, 3)].IsCompletelyFilled());
  // Lane 1 gives a row for each y, the highest first, with two numbers for each of the four cells
  // along z.
  EXPECT_EQ(board.GetGridDataDebugStringGroupedByLane(1), "0,0,0,0,0,0,1,1,\n0,0,0,0,0,0,0,0,\n0,0,0,0,0,0,0,0,\n\n");
}

}  // namespace Ostrel::Nembra::RunnerMode
