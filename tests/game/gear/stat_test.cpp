/*
 * Checks how a Stat keeps its value for each level when its highest level changes.
 */
#include "game/gear/stat.h"

#include <gtest/gtest.h>

#include "said.h"

namespace Vantor::GearSystem {
namespace {

TEST(Stat, KnowsTheLevelsThatItWasGiven) {
  Stat damage{.Id = "Damage", .IsUpgradeable = true};
  damage.AdjustMaxLevel(3);
  damage.SetValue(2, 1.5f);
  // Lowering the limit takes level 3 away, so asking for it gives -1 and a log entry.
  damage.AdjustMaxLevel(2);
  EXPECT_EQ(damage.GetValue(1), 1);
  EXPECT_EQ(damage.GetValue(2), 1.5f);
  const auto log = LogWatch::Start();
  EXPECT_EQ(damage.GetValue(3), -1);
  EXPECT_NE(log->Last(), "");
  SetLogHandler(nullptr);
}

TEST(Stat, OfAHigherRarityBeginsWithTheLevelsOfTheLowerOne) {
  Stat damage{.IsUpgradeable = true, .LevelValues = {{1, 5}}};
  // The second call must change nothing. The lower rarity fills levels 1 and 2, the stat's own 5
  // moves to level 3, and level 4 is filled with 0.
  for (int i = 0; i < 2; ++i) damage.AdjustMaxLevel({{1, 2}, {2, 3}}, 4);
  ASSERT_EQ(damage.LevelValues.size(), 4u);
  for (const auto& [level, value] : {StatLevel{1, 2}, {2, 3}, {3, 5}, {4, 0}}) EXPECT_EQ(damage.GetValue(level), value);
}

}  // namespace
}  // namespace Vantor::GearSystem
