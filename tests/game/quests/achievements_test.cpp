/*
 * Checks with plain numbers how an Achievement spreads an amount over its steps and when the quest
 * or a step can be claimed.
 */
#include "game/quests/achievements.h"

#include <gtest/gtest.h>

namespace Vantor::Quests {
namespace {

TEST(Achievements, ProgressFillsTheFirstUnfinishedStepsAndThenTheWhole) {
  // The open steps lack 2, 5 and 5. Of 20 they take 12, and the remaining 8 go to the quest; of 30
  // it takes only the 12 that it lacks.
  const Achievement quest{{"quest", 3, 15}, {{"a", 3, 5}, {"b", 0, 5}, {"done", 5, 5}, {"c", 0, 5}}};
  const struct {
    std::int64_t Amount;
    Amounts Updates;
  } cases[] = {{0, {}},
               {6, {{"a", 2}, {"b", 4}}},
               {20, {{"a", 2}, {"b", 5}, {"c", 5}, {"quest", 8}}},
               {30, {{"a", 2}, {"b", 5}, {"c", 5}, {"quest", 12}}},
               {20'000'000'001, {{"a", 2}, {"b", 5}, {"c", 5}, {"quest", 12}}}};
  for (const auto& c : cases) EXPECT_EQ(quest.CalculateSubAchievementUpdates(c.Amount), c.Updates) << c.Amount;
}

TEST(Achievements, AreClaimedOnce) {
  // The count of 7 exceeds the goal of 5, so progress is cut at 1.
  Achievement quest{{"quest", 7, 5}, {{"a", 5, 5, 1'766'000'000}, {"b", 4, 5}}};
  EXPECT_TRUE(quest.CanBeClaimed());
  EXPECT_FALSE(quest.HasClaimableSubAchievements());
  EXPECT_EQ(quest.GetNormalizedProgress(), 1);
  quest.SubAchievements[1].Count = 5;
  EXPECT_TRUE(quest.HasClaimableSubAchievements());
  quest.ClaimTime = 1'766'000'000;
  EXPECT_FALSE(quest.CanBeClaimed());
}

}  // namespace
}  // namespace Vantor::Quests
