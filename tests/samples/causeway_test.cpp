/*
 * Starts the causeway scene, waits for a run to begin and lets a RoadPlayer play it for 400 m. A
 * turn of the loop thinks, plays one frame and then accepts a perk if one is on offer.
 */
#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/ui/button.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

// Time stands still until a perk is chosen.
void TakeAnyPerk() {
  if (const auto* card = scenes->FindAny<PerkChoice::PerkOptionWidget>()) {
    card->Owner().FindInChildren<Button>()->Click();
  }
}

TEST(Causeway, BeginsARunAtOnceAndIsPlayedByTouches) {
  TestGame game({.FirstScene = "samples/causeway"});
  input->SetScreen({540, 960}, 160);
  const auto run = [] { return RunnerGameLifetime::Active(); };
  // The limit of 600 frames makes a run that does not begin fail the check below instead of
  // hanging the test.
  for (int frame = 0; frame < 600 && !(run() && run()->IsRunning()); ++frame) game.Frames(1);
  ASSERT_TRUE(run() && run()->IsRunning());
  run()->ActivePawn()->PawnHealth().AddMaxHealth(2);
  // Comes after the raised maximum, so that the added hearts are filled as well.
  run()->ActivePawn()->PawnHealth().FullHeal();
  RoadPlayer player(*run()->ActivePawn());
  for (int frame = 0; frame < 6000 && run()->IsRunning() && run()->GetCurrentRunMeters() < 400; ++frame) {
    player.Think();
    game.Frames(1);
    TakeAnyPerk();
  }
  EXPECT_GE(run()->GetCurrentRunMeters(), 400);
}

}  // namespace
}  // namespace Vantor
