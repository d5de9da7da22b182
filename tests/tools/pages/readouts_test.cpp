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

TEST(RunnerInputVisualOverlay, ShowsTheLastWishesOnce) {
  using enum StandardRunnerAction;
  RunnerInputVisualOverlay overlay(3);
  overlay.AddNewInputRecord(Jump, 10);
  overlay.AddNewInputRecord(Jump, 11);  // the same request in the next frame
  overlay.AddNewInputRecord(Tap, 20);
  overlay.AddNewInputRecord(ChangeLaneLeft, 30);
  const std::string up = R"(<sprite="icons/arrow_up"> Jump)", left = R"(<sprite="icons/arrow_left"> ChangeLaneLeft)";
  EXPECT_EQ(overlay.Text(), up + "\n Tap\n" + left + "\n");
  overlay.AddNewInputRecord(Jump, 40);
  EXPECT_EQ(overlay.Text(), " Tap\n" + left + "\n" + up + "\n");
}

}  // namespace Vantor::Tools
