/*
 * Asks two animator tables for their states while the log is watched: the first must have exactly
 * five more than the second, and nothing may be logged meanwhile.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "said.h"
#include "samples/older/runner/animator_tables.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(OlderAnimatorTables, NameStatesThatTheControllersHave) {
  const TestGame game;
  const auto log = LogWatch::Start();
  EXPECT_EQ(CHAR_RunnerPawn::States().AllStates().size(), CHAR_CustomRunnerPawn::States().AllStates().size() + 5);
  SetLogHandler(nullptr);
  EXPECT_EQ(log->Lines, std::vector<std::string>());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
