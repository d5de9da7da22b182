/*
 * Checks two small readouts without a running game. The first decides by words in a power's name
 * whether it belongs to a kind; the second turns the runner's actions into lines of text. In the
 * second test a listener takes the resolved actions and passes them by its event to the overlay,
 * together with a frame number that the test sets itself.
 */
#include <gtest/gtest.h>

#include "tools/pages/debug_activate_powers_menu_filters.h"
#include "tools/pages/runner_input_visual_overlay.h"

namespace Vantor::Tools {

TEST(PowerFilters, GoByWordsInTheNames) {
  const struct {
    const char *Kind, *Power;
    bool Allows;
  } cases[] = {
      {"combat", "Power_EnemySleep", true},
      {"Combat", "Perk_AttackUp", true},
      {"enemy", "Perk_AttackUp", false},
      {"coins", "Pickup_CoinMagnet", true},
      {"pickup", "Pickup_CoinMagnet", true},
      {"perks", "Pickup_CoinMagnet", false},
      {"perks", "PerkCoin", false},
      {"hidden", "SubPower_Star", true},
      {"coin", "Power_SpeedUp", false},
      {"pet", "Power_SpeedUp", false},
      {"character", "Power_SpeedUp", false},
      {"trait", "Power_SpeedUp", false},
      {"traits", "Power_Trait_Agility", true},
      {"perk", "Power_SpeedUp", false},
      {"all", "Whatever", true},
      {"no such kind", "Whatever", true},
  };
  for (const auto& [kind, power, allows] : cases) {
    EXPECT_EQ(DebugActivatePowersMenuFilters::FilterAllows(kind, power), allows) << kind << " " << power;
  }
}

TEST(RunnerInputVisualOverlay, ShowsTheLastActionsOnceWithTheirSwipes) {
  using enum StandardRunnerAction;
  DebugRunnerInputListener listener;
  RunnerInputVisualOverlay overlay(3);
  std::uint64_t frame = 0;
  listener.InputProcessed.Add([&](auto action, auto swipe) { overlay.AddNewInputRecord(action, swipe, frame); });
  const auto ask = [&](StandardRunnerAction action, Vec2 swipe, std::uint64_t now) {
    RunnerPawnActions actions;
    actions.Set(action);
    // Must be set before the call below, because the callback reads it by reference.
    frame = now;
    listener.ProcessInputResolved(actions, swipe);
  };
  ask(Jump, Vec2(0), 10);  // by a key
  // Frames 10 and 11 follow each other, so both count as one jump.
  ask(Jump, Vec2(0), 11);  // the same request in the next frame
  ask(Tap, Vec2(0), 20);
  ask(ForceChangeLaneLeft, Vec2(-1, 0), 30);
  const std::string up = R"(<sprite="icons/arrow_up"> Jump)",
                    left = R"(<sprite="icons/arrow_left"> ForceChangeLaneLeft)";
  EXPECT_EQ(overlay.Text(), up + "\n Tap\n" + left + "\n");
  // The overlay holds three records. This jump comes long after frame 11, so it is a new one and
  // pushes out the oldest.
  ask(Jump, Vec2(0, 1), 40);
  EXPECT_EQ(overlay.Text(), " Tap\n" + left + "\n" + up + "\n");
}

}  // namespace Vantor::Tools
