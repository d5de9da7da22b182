/*
 * Tries the shop on a signed-in test phone, and the contents of chests against the catalogue. The
 * shop tests earn currency, buy, and compare the returned status with purse, inventory and
 * counters; 0 is a sale, and another number tells the kind of refusal. Pauses and deadlines are
 * reached by moving the service's clock. The last two tests do without a phone and draw from
 * Rewards with fixed seeds.
 */
#include <map>

#include "engine/storage/replaced_assets.h"
#include "services/backend/answers.h"
#include "services/local/rewards.h"
#include "signed_in.h"

namespace services {

struct Wares : SignedIn {
  void Earn(Amounts currencies) { Await(Phone->Economy->Grant(std::move(currencies))); }
  std::int64_t Buy(const std::string& ware) { return StatusOf(Phone->Shop->Buy(ware)); }
  // Moves the service's clock alone, and adds up over several calls. A negative number sets it
  // back, as one test needs.
  void Wait(std::int64_t seconds) { Phone->Service->ClockAhead += seconds; }
};

TEST_F(Wares, TakeTheirPriceGiveWhatTheyHoldAndCarryTheGamesOwnRecord) {
  Earn({{"coins", 200}});
  const ItemPtr record = Phone->Inventory->Items().front();
  // With two answers lost, the purchase must still count once: the counter below ends at 1, and 50
  // of the 200 coins are left.
  Phone->Service->LoseAnswers = 2;
  const GrantedReward reward = Await(Phone->Shop->Buy(
      "valley_chest", {.Updates = {{record->InstanceId(), {.Strings = {{"serialized", "bought one"}}}}}}));
  EXPECT_EQ(Coins(), 50);
  EXPECT_EQ(Gems(), 21);
  EXPECT_EQ(*Lookup(reward.Currencies, "csVeyla"), 3);
  EXPECT_EQ(reward.Instances.size(), 2u);
  for (const auto& [id, count] : reward.Items) EXPECT_GE(Owned(id), count) << id;
  EXPECT_EQ(Phone->Inventory->FindItem(record->InstanceId())->StringProperty("serialized"), "bought one");
  EXPECT_EQ(Phone->Shop->CounterOf("CumulativeChest").Count, 1);
}

TEST_F(Wares, AreRefusedWithAReasonAndCostNothingThen) {
  EXPECT_EQ(Buy("valley_chest"), 402);
  EXPECT_EQ(Buy("tenth_chest"), 425);
  EXPECT_EQ(Buy("philosophers_stone"), 404);
  Earn({{"coins", 2000}});
  EXPECT_EQ(Buy("gems_once"), 0);
  EXPECT_TRUE(Phone->Shop->Find("gems_once")->SoldOut);
  EXPECT_EQ(Buy("gems_once"), 410);
  EXPECT_EQ(StatusOf(Phone->Shop->Buy("valley_chest", {.ConsumeItems = {{"egg_topaz", 1}}})), 409);
  // The 2000 earned coins shrink by the one sale of gems_once, so the refusals took nothing.
  EXPECT_EQ(Coins(), 1400);
  EXPECT_EQ(Phone->Shop->Find("valley_chest")->Ready, 0);
  EXPECT_EQ(Phone->Shop->CounterOf("CumulativeChest").Count, 0);
}

TEST_F(Wares, ComeBackWhenTheirTimeIsOver) {
  EXPECT_EQ(Buy("Gold_Free"), 0);
  EXPECT_EQ(Buy("Gold_Free"), 425);
  // 28,700 seconds are too few and 28,900 are enough, which puts the end of the pause around eight
  // hours (28,800).
  Wait(28'700);
  EXPECT_EQ(Buy("Gold_Free"), 425);
  Wait(200);
  EXPECT_EQ(Buy("Gold_Free"), 0);
  Earn({{"coins", 5000}});
  EXPECT_EQ(Buy("offer_boots"), 0);
  EXPECT_GT(Phone->Shop->Find("offer_egg")->Ready, 0);  // the next offer comes a day later
  EXPECT_EQ(Buy("offer_egg"), 425);
  Wait(86'400);
  EXPECT_EQ(Buy("offer_egg"), 0);
}

TEST_F(Wares, OfAWeekendAreSoldFromFridayToSunday) {
  Earn({{"coins", 5000}});
  const std::int64_t day = 86'400, now = static_cast<std::int64_t>(engine::DateTime::UtcNow().UnixSeconds());
  // Day 0 of Unix time was a Thursday, so (day + 3) % 7 is 0 on a Monday. This gives the next
  // Monday at midnight UTC, one to seven days ahead: day 0 leads to 0 + 7 - 3 = 4.
  const std::int64_t monday = (now / day + 7 - (now / day + 3) % 7) * day;
  Wait(monday - now + 60);
  for (int weekday = 0; weekday < 7; ++weekday) {
    // Weekday 4 is Friday. The weekend days still refuse, because Friday's purchase has used up
    // the week.
    EXPECT_EQ(Buy("weekend_lantern"), weekday == 4 ? 0 : 425) << weekday;  // one a week
    Await(Phone->Shop->Refresh());
    EXPECT_EQ(Phone->Shop->Find("weekend_lantern")->Begins, monday + 4 * day);
    EXPECT_EQ(Phone->Shop->Find("weekend_lantern")->Ends, monday + 7 * day);
    Wait(day);
  }
}

TEST_F(Wares, WithAMistakeInTheirRowCloseOnlyTheirOwnShelf) {
  Json wares = ReadAuthored("store", Json::array());
  // Each of these is merged into an otherwise sound ware without a price, so a refusal comes from
  // that one mistake. The wrong names lack a letter.
  for (const Json& mistake : {Json{{"text", Json::array()}}, Json{{"weekly", Json::array({"Friday"})}},
                              Json{{"weekly", Json::array({"Frday", "Monday"})}}, Json{{"pause", "a day"}},
                              Json{{"not_beside", 3}}, Json{{"takes", "CumlativeChest"}},
                              Json{{"adds", {{"CumlativeChest", 1}}}}, Json{{"reward", {{"vally_chest", 1}}}}}) {
    wares.push_back({{"id", "odd" + std::to_string(wares.size())},
                     {"category", "Chests"},
                     {"cost", Json::object()},
                     {"reward", {{"coins", 1}}}});
    wares.back().update(mistake);
  }
  engine::ReplaceAsset("services/store.json", wares.dump());
  Phone->Service->ReloadCatalogue();
  Earn({{"coins", 1000}});
  EXPECT_EQ(Buy("valley_chest"), 0);
  EXPECT_EQ(Buy("ember_chest"), 0);
  for (const Json& ware : wares)
    if (const std::string id = ware["id"]; id.starts_with("odd"))
      EXPECT_EQ(Buy(id), ware.contains("text") ? 0 : 404) << ware;  // without `text` it has no properties, and is sold
}

// Two devices buy at once, and the request that began first comes second.
TEST_F(Wares, WithoutAPauseAreSoldAlsoAMomentBeforeTheirLastSale) {
  Earn({{"gems", 20}});
  Wait(60);
  EXPECT_EQ(Buy("gold_bag"), 0);
  // Now the first sale lies a minute in the future. A ware without a pause must not take that
  // negative interval for a wait.
  Wait(-60);
  EXPECT_EQ(Buy("gold_bag"), 0);
}

TEST_F(Wares, TheTenthChestIsFree) {
  Earn({{"gems", 1000}});
  // Eleven chests at 60 gems cost 660 of the 1000. They fill the counter, the free chest sets it
  // back to 0, and so a second free one is refused.
  for (int chests = 0; chests < 11; ++chests) ASSERT_EQ(Buy("keystone_chest"), 0);
  EXPECT_TRUE(Phone->Shop->CounterOf("CumulativeChest").IsFull());
  EXPECT_EQ(Buy("tenth_chest"), 0);
  EXPECT_EQ(Phone->Shop->CounterOf("CumulativeChest").Count, 0);
  EXPECT_EQ(Buy("tenth_chest"), 425);
}

TEST_F(Wares, ChestsBringEachPerkOnceAndThenGems) {
  Earn({{"gems", 10'000}});
  const auto perks = std::ranges::count_if(Phone->Inventory->Catalog(), [](const ItemPtr& item) {
    return item->Category() == "perk" && std::ranges::count(item->ItemSets(), "Rare") > 0;
  });
  ASSERT_GT(perks, 4);
  for (int chests = 0; chests < perks; ++chests) ASSERT_EQ(Buy("keystone_chest"), 0);
  std::int64_t owned = 0;
  for (const ItemPtr& item : Phone->Inventory->Items()) {
    if (item->Category() != "perk") continue;
    EXPECT_EQ(item->Count(), 1) << item->Id();
    ++owned;
  }
  EXPECT_EQ(owned, perks);
  const std::int64_t gems = Gems();
  ASSERT_EQ(Buy("keystone_chest"), 0);
  // With all these perks owned, the next chest still costs 60 gems and pays 10 in a perk's place.
  EXPECT_EQ(Gems(), gems - 60 + 10);
}

TEST_F(Wares, AGemPassLastsThirtyDaysAndIsNotSoldBesideAnother) {
  Earn({{"coins", 9000}});
  EXPECT_EQ(Buy("gem_pass"), 0);
  EXPECT_EQ(Buy("gem_pass"), 410);
  // One minute short of thirty days; the next step ends one minute past them. The inventory is
  // refreshed after both before it is read.
  Wait(30 * 86'400 - 60);
  Await(Phone->Inventory->Refresh());
  EXPECT_EQ(Owned("GemPass_30Days"), 1);
  Wait(120);
  Await(Phone->Inventory->Refresh());
  EXPECT_EQ(Owned("GemPass_30Days"), 0);
  EXPECT_EQ(Buy("gem_pass"), 0);
  EXPECT_EQ(Owned("GemPass_30Days"), 1);
}

// Compares the odds shown on the screen with the drawn contents.
TEST(Odds, AreThoseThatAreShown) {
  const Catalogue catalogue;
  Rewards rewards(catalogue, 7);
  const auto kindOf = [&](const std::string& id) {
    const Json& card = catalogue.Find(id)->Card;
    return card["category"].get<std::string>() + " " + card["sets"][0].get<std::string>();
  };
  for (const char* chest : {"valley_chest", "road_chest", "keystone_chest"}) {
    AvailableRewards shown = RewardsFrom(ToJson(rewards.Open({{chest, 1}})));
    std::map<std::string, double> promised, came;
    double all = 0;
    for (const AvailableRewards::Part& part : shown.OneOf) all += part.Weight;
    // Parts of the same kind add up, in percent: weights 3 and 1 make 75 and 25.
    for (const AvailableRewards::Part& part : shown.OneOf)
      promised[(part.Sets[0].Category == "Perk" ? "perk " : "gear ") + part.Sets[0].Sets[0]] += 100 * part.Weight / all;
    // Leaves a single roll from the weighted parts, so that a draw grants exactly one item to be
    // counted.
    shown.Always.clear();
    shown.Sets.clear();
    shown.Rolls = 1;
    constexpr int Rolls = 10'000;
    for (int roll = 0; roll < Rolls; ++roll) {
      const Json drawn = rewards.Draw(Json::array({ToJson(shown)}), [](const std::string&) { return false; });
      ASSERT_EQ(drawn["grant"].size(), 1u);
      came[kindOf(drawn["grant"].begin().key())] += 100.0 / Rolls;
    }
    // Over 10,000 rolls a share of 50 percent scatters by about half a point, so a tolerance of 2
    // is wide. Looking up came[kind] also inserts promised kinds that were not drawn; the sizes
    // below then differ only if something unpromised came.
    for (const auto& [kind, share] : promised) EXPECT_NEAR(came[kind], share, 2) << chest << ": " << kind;
    EXPECT_EQ(came.size(), promised.size());
  }
}

// Every player begins with three Lucky Purses, beside which he can wear no other.
TEST(FirstChest, HoldsGearToWearBesideThePurse) {
  const Catalogue catalogue;
  const Json levels = ReadAuthored("achievements", Json::array())[0]["steps"];
  const auto level = std::ranges::find_if(
      levels, [](const Json& step) { return step["reward"].dump().find("_chest") != std::string::npos; });
  for (int seed = 0; seed < 20; ++seed) {
    Rewards rewards(catalogue, seed);
    const Json gift = Json::array({ToJson(rewards.Open((*level)["reward"]))});
    const Json drawn = rewards.Draw(gift, [](const std::string&) { return false; });
    EXPECT_TRUE(std::ranges::any_of(drawn["grant"].items(), [](const auto& item) {
      return item.key().starts_with("Gear_") && !item.key().starts_with("Gear_CoinBooster_");
    })) << drawn;
  }
}

}  // namespace services
