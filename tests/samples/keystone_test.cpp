/*
 * Plays the causeway until the runner holds a perk, and checks that it came from a single choice,
 * exists in the powers table and leaves the runner unpaused. The loop also ends after 3000 m,
 * after 20000 frames or when the run is over, and the check after it then fails.
 */
#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/ui/button.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/powers/powers_table.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

TEST(Keystone, ComesAndBringsAPerkWithinThreeKilometres) {
  TestGame game({.FirstScene = "samples/causeway"});
  input->SetScreen({540, 960}, 160);
  const auto run = [] { return RunnerGameLifetime::Active(); };
  for (int frame = 0; frame < 600 && !(run() && run()->IsRunning()); ++frame) game.Frames(1);
  ASSERT_TRUE(run() && run()->IsRunning());
  RunnerPawnExtension& runner = *run()->ActivePawn();
  // A hundred more hearts, filled by the next line, keep collisions from ending the run before a
  // perk comes.
  runner.PawnHealth().AddMaxHealth(100);
  runner.PawnHealth().FullHeal();
  RoadPlayer player(runner);
  for (int frame = 0; frame < 20000 && run()->IsRunning() && run()->GetCurrentRunMeters() < 3000; ++frame) {
    if (!runner.PerksIDChosenOnRun().empty()) break;
    // A card on the screen takes the place of a move in that frame.
    if (const auto* const card = scenes->FindAny<PerkChoice::PerkOptionWidget>()) {
      card->Owner().FindInChildren<Button>()->Click();
    } else {
      player.Think();
    }
    game.Frames(1);
  }
  // Must stop the test on failure, as the next line reads element 0.
  ASSERT_EQ(runner.PerksIDChosenOnRun().size(), 1) << run()->GetCurrentRunMeters() << " m";
  EXPECT_NE(PowersTable::Current()->GetEntryByID(runner.PerksIDChosenOnRun()[0]), nullptr);
  EXPECT_EQ(run()->PerkChoicesShown, 1);
  EXPECT_FALSE(runner.Paused());
}

}  // namespace
}  // namespace Vantor
