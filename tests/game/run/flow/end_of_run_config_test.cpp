/*
 * Checks which perk is given for a revival by video when the weights do not decide: none from an
 * empty list, else the first.
 */
#include "game/run/flow/end_of_run_config.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"

namespace Vantor {
namespace {

TEST(EndOfRunConfig, GivesTheFirstPerkIfNoneIsLikelierThanAnother) {
  const TestGame game;
  assets->AddText("none", R"({"type": "EndOfRunConfig"})");
  EXPECT_EQ(assets->Find<EndOfRunConfig>("none")->GetRandomAdRevivePerkReward(), "");
  // Both weights are 0, so neither perk has a share in the draw and the order of the list decides.
  assets->AddText("two", R"({"type": "EndOfRunConfig", "Defaults": {"AdRevivePerkRewards":
      [{"PerkID": "Magnet", "Weight": 0}, {"PerkID": "Shield", "Weight": 0}]}})");
  EXPECT_EQ(assets->Find<EndOfRunConfig>("two")->GetRandomAdRevivePerkReward(), "Magnet");
}

}  // namespace
}  // namespace Vantor
