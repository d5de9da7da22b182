/*
 * Builds a tree of two tiers with one talent each and checks that the second tier's title, talent
 * id and price follow from its place.
 */
#include <gtest/gtest.h>

#include "game/talents/talent_tree_table.h"

namespace Vantor::TalentUpgrades {

TEST(TalentTree, GrowsByTiersAndTalentsWithNumbersOfTheirOwn) {
  const auto tree = MakeOwned<TalentTreeTable>();
  tree->CreateNewTier();
  tree->CreateNewTier();
  for (auto& tier : tree->TalentTierList()) tier.CreateNewObject(*tree);
  const auto& second = tree->TalentTierList()[1];
  EXPECT_EQ(second.GetDisplayName(), "Level: 2   :   Locked");
  // Ids aren't counted per tier: this is its tier's first talent.
  EXPECT_EQ(second.TalentUpgradesList[0].Id, 2);
  EXPECT_EQ(second.TalentUpgradesList[0].CoinCost, 250);
}

}  // namespace Vantor::TalentUpgrades
