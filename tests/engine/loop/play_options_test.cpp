/*
 * Checks that reading the command line takes the engine's own options, passes over arguments meant
 * for the game and rejects a misspelt option with two dashes.
 */
#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "engine/loop/play.h"

namespace engine {
namespace {

TEST(PlayOptions, LeaveTheGamesOwnOptionsToTheGame) {
  const char* arguments[] = {"-SessionThemeOverride", "Mossvale", "--size", "720x1280", "DebugCommand;help"};
  PlayOptions options;
  options.Read({const_cast<char**>(arguments), 5});
  EXPECT_EQ(options.Height, 1280);
  const char* wrong[] = {"--sise", "720x1280"};
  EXPECT_THROW(options.Read({const_cast<char**>(wrong), 2}), InvalidArgument);
}

}  // namespace
}  // namespace engine
