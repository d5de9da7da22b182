/*
 * Clicks through the older gear page as a player would: level up, fuse twice, take apart. After
 * each click the game runs for two seconds before labels and objects are read, and at the end the
 * log must be empty.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "said.h"
#include "samples/older/gear/legacy_gear_widget.h"

using namespace engine;

TEST(OlderGearPage, RaisesAPieceAndTakesItApartWithoutAWordOfComplaint) {
  const auto log = LogWatch::Start();
  TestGame game({.FirstScene = "samples/older_gear"});
  game.Run(0.5);
  const auto press = [&](const char* button) {
    scenes->FindByName(button)->Find<Button>()->Click();
    game.Run(2);
  };
  for (int i = 0; i < 3; ++i) press("LevelUp");
  EXPECT_EQ(scenes->FindByName("Now")->Child("Stat")->Find<Label>()->Text(), "Damage = 2") << "at the highest level";
  press("Fuse");
  // The reference is read again after the second fuse, so the place has to outlive the gear that
  // is attached to it.
  const auto& place = *scenes->FindByName("Place")->Find<Vantor::GearSystem::LegacyGearWidgetSetup>();
  EXPECT_EQ(place.GearData().Level, 5);
  press("Fuse");
  EXPECT_FALSE(place.AttachedGear());
  press("TakeApart");
  const SceneObject& coins = *scenes->FindByName("Rewards")->Child(0);
  EXPECT_EQ(coins.Child("Quantity/Text")->Find<Label>()->Text(), "x250");
  // The reward uses none of these marks, so they must be switched off on it.
  for (const char* tag : {"Price", "Worn", "Owned", "Locked", "Arrow"}) EXPECT_FALSE(coins.Child(tag)->ActiveItself());
  EXPECT_EQ(log->Last(), "");
  SetLogHandler(nullptr);
}
