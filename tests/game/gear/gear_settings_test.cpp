/*
 * Checks how GearSettings steps from one rarity to the next, with all of them in use or only some,
 * and how InventoryUtils reads a rarity from the set names of an item.
 */
#include "game/gear/gear_settings.h"

#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "game/gear/inventory_utils.h"

namespace Vantor::GearSystem {
namespace {

using enum GearRarities;

TEST(GearSettings, ClimbThroughTheRaritiesInUse) {
  TestGame game;
  const auto all = Make<GearSettings>(), some = Make<GearSettings>();
  OverwriteFromJson(R"({"CustomGearRarities": ["Common", "Rare", "Epic"]})", *some);
  const struct {
    const GearSettings& Settings;
    GearRarities From, Next, Prev;
  } cases[] = {{*all, Common, Uncommon, Common},      {*all, Legendary, Mythical, Epic},
               {*all, Mythical, Mythical, Legendary}, {*some, Common, Rare, Common},
               {*some, Uncommon, Rare, Common},       {*some, Epic, Epic, Rare},
               {*some, Mythical, Mythical, Epic}};
  for (const auto& c : cases) {
    SCOPED_TRACE(NameOfEnum(c.From));
    EXPECT_EQ(c.Settings.GetNextRarity(c.From), c.Next);
    // At the end of the climb the next rarity is the same one, which is how the table marks it.
    EXPECT_EQ(c.Settings.HasNextRarity(c.From), c.Next != c.From);
    EXPECT_EQ(c.Settings.GetPrevRarity(c.From), c.Prev);
  }
}

TEST(InventoryUtils, TellTheRarityByTheSetsOfAnItem) {
  EXPECT_EQ(InventoryUtils::FindRarityFromItemSets({"Valley", "Uncommon"}), Uncommon);
  // Common wins although Rare stands first; names that are no rarity, such as Valley, are passed
  // over.
  EXPECT_EQ(InventoryUtils::FindRarityFromItemSets({"Rare", "Common"}), Common);
  EXPECT_EQ(InventoryUtils::FindRarityFromItemSets({"Mythical"}), Mythical);
  EXPECT_EQ(InventoryUtils::FindRarityFromItemSets({}), std::nullopt);
}

}  // namespace
}  // namespace Vantor::GearSystem
