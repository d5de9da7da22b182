/*
 * Compares the authored tables of currencies, wares, chests, items and achievements with what the
 * rewards catalogue can show. The tests walk through the tables and ask the catalogue for each id
 * they find, so new entries are covered without a change here. Further tests look for the shelves
 * of the shop, for a few well-defined rewards and for a catalogue from which one table was
 * removed.
 */
#include "game/rewards/rewards_catalog.h"

#include <gmock/gmock.h>

#include <set>

#include "account/player_world.h"
#include "engine/data/assets.h"
#include "engine/storage/files.h"
#include "engine/text/text.h"
#include "said.h"
#include "services/local/catalogue.h"

namespace Vantor::Rewards {

// Fails on an empty table, because a loop over nothing would pass without having checked a single
// entry.
static Json Authored(const std::string& name, Json kind = Json::array()) {
  Json all = services::ReadAuthored(name, std::move(kind));
  EXPECT_FALSE(all.empty()) << name;
  return all;
}

struct CatalogueOfGifts : PlayerWorld {
  // An id counts as known if its name differs from the names that two made-up ids receive. A brace
  // left in the description would be a placeholder that nobody filled in. With isExplained false,
  // only the check for an empty description is skipped.
  void ExpectShown(const std::string& id, bool isExplained = true) const {
    const RewardDisplayData shown = RewardsCatalog::Instance().Get(id);
    EXPECT_TRUE(shown.Picture) << id;
    EXPECT_TRUE(!isExplained || !shown.Description.empty()) << id;
    EXPECT_FALSE(Contains(shown.Description, "{")) << shown.Description;
    for (const char* unknown : {"what nobody knows", "unknown_chest"})
      EXPECT_NE(shown.Name, RewardsCatalog::Instance().Get(unknown).Name) << id;
  }
};

TEST_F(CatalogueOfGifts, KnowsAllThatAPlayerCanGet) {
  std::set<std::string> currencies;
  for (const auto& currency : Authored("currencies")) currencies.insert(currency["id"]);
  for (const std::string& currency : currencies) ExpectShown(currency);
  for (const auto& ware : Authored("store")) {
    const Json& reward = ware["reward"];  // one of a single currency is explained as that currency
    ExpectShown(ware["id"], reward.size() > 1 || !currencies.contains(reward.begin().key()));
  }
  const Json chests = Authored("rewards", Json::object()), items = Authored("items", Json::object());
  for (const auto& [id, chest] : chests.items()) ExpectShown(id);
  for (const auto& [category, all] : items.items()) {
    if (category == "record" || category == "equipment") continue;  // the game's own records are never shown
    for (const auto& item : all["items"]) ExpectShown(item["id"]);
  }
}

// The backend leaves out what it does not know, but still takes the price.
TEST_F(CatalogueOfGifts, KnowsAllThatWaresQuestsAndChestsHold) {
  const Json chests = Authored("rewards", Json::object());
  // An id may be a chest, a currency or an item; one match is enough. The amounts themselves are
  // not looked at.
  const auto expectKnown = [&](const std::string& giver, const Json& amounts) {
    for (const auto& [id, amount] : amounts.items())
      EXPECT_TRUE(chests.contains(id) || RewardsCatalog::Instance().IsCurrency(id) || Inventory().FindDefinition(id))
          << giver << " holds " << id;
  };
  const auto expectAllKnown = [&](const std::string& giver, const Json& gift) {
    // A gift is written in one of two forms. {"coins": 5} is itself the list of amounts, while a
    // gift with always, sets or one_of keeps its amounts one level deeper. Without the
    // distinction, "always" would be looked up as an id. Sets name no single ids here and are
    // passed over.
    const bool isWrittenOut = gift.contains("always") || gift.contains("sets") || gift.contains("one_of");
    expectKnown(giver, isWrittenOut ? gift.value("always", Json::object()) : gift);
    for (const auto& part : gift.value("one_of", Json::array()))
      expectKnown(giver, part.value("gives", Json::object()));
  };
  for (const auto& [id, chest] : chests.items()) expectAllKnown(id, chest);
  for (const char* const file : {"store", "achievements"}) {
    for (const auto& giver : Authored(file)) {
      // A giver without a reward or without steps yields an empty value and passes.
      expectAllKnown(giver["id"], giver.value("reward", Json::object()));
      for (const auto& step : giver.value("steps", Json::array())) expectAllKnown(step["id"], step["reward"]);
    }
  }
}

// A shelf shows the wares of its category, and a ware without a shelf is never seen.
TEST_F(CatalogueOfGifts, EachWareLiesOnAShelfOrIsGivenElsewhere) {
  // The view is searched as plain text, so its file has to spell the pair exactly like "Category":
  // "Gear", with one space after the colon.
  const std::string shop = ReadAsset("ui/views/shop.json").value();
  for (const auto& ware : Authored("store")) {
    const std::string category = ware["category"];
    const bool isSoldElsewhere = category == "Pass" || category == "Map";
    EXPECT_TRUE(isSoldElsewhere || Contains(shop, R"("Category": ")" + category + "\"")) << ware["id"];
  }
}

TEST_F(CatalogueOfGifts, RunnersAndPetsStandThereThemselves) {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  EXPECT_TRUE(catalog.Get("character_hadra").Body);
  EXPECT_TRUE(catalog.Get("pet_mossmoth").Body);
  EXPECT_EQ(catalog.Get("Gear_SnackPack_Mythical").Rarity, GearSystem::GearRarities::Mythical);
}

TEST_F(CatalogueOfGifts, WithoutOneOfItsTablesKnowsAllThatTheOthersDo) {
  // The watch has to start before Find, as the message about the missing table is expected from
  // loading the catalogue.
  const auto log = LogWatch::Start();
  for (const char* table : {"PetsSystemSettings", "CharactersAssets", "Wallet", "GearSettings"}) {
    Json file = Json::parse(ReadAsset("rewards/catalogue.json").value());
    file.erase(table);
    file.erase("guid");
    // Each variant has its own address, such as without/Wallet, so that Find does not mix it up
    // with another.
    const std::string address = std::string("without/") + table;
    assets->AddText(address, file.dump());
    const auto& catalog = *assets->Find<RewardsCatalog>(address);
    EXPECT_THAT(log->Last(), testing::HasSubstr(table));
    for (const char* id : {"coins", "valley_chest", "character_hadra", "pet_mossmoth", "Gear_SnackPack_Mythical"}) {
      const RewardDisplayData shown = catalog.Get(id);
      EXPECT_TRUE(shown.Picture) << id << " without " << table;
      // The colour is not compared with anything; the call only has to get through without the
      // table.
      catalog.ColourOf(shown);
    }
  }
}

}  // namespace Vantor::Rewards
