/*
 * Tests the board that collects a tick's log and prints it on flushing, with movements shown as
 * changes from the step before.
 */
#include "framework/debug/runner_debug_blackboard.h"

#include <gtest/gtest.h>

namespace Ostrel::Nembra::RunnerMode {

TEST(RunnerDebugBlackboard, TellsHowEachStepChangedTheWay) {
  using Board = RunnerDebugBlackboard;
  // Logged before a board exists, so it is dropped and must not appear below.
  Board::LogLogicResult("nobody reads this");
  Board board;
  // The second round expects the same text, so a flush must clear both the lines and the last
  // movement.
  for (int frame = 0; frame < 2; ++frame) {
    Board::LogLogicResult("jump");
    Board::LogLogicResult("blocked");
    Board::LogPositionDeltaChange({0.25f, 0, 1}, "the lane leads there");
    // Only differences are printed: x stays 0.25 and is left blank, y rises by 2, and z falls from
    // 1 to 0.5.
    Board::LogPositionDeltaChange({0.25f, 2, 0.5f}, "the runner jumps");
    Board::AddToTickLog("ouch");
    EXPECT_EQ(board.FlushLogs(),
              "RESULTS: \njump | blocked\n"
              "(+0.250000,         ,+1.000000) because the lane leads there\n"
              "(         ,+2.000000,-0.500000) because the runner jumps\n"
              "ouch\n");
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
