/*
 * Moves the clock under a running game and checks which wares the shop shows, hides and sells as
 * time goes by: chests that take turns, passes that run out, weekend wares, gifts that return.
 * Pass shifts the time; after a long jump the tests usually let the service answer something small
 * and then give the game some seconds to react. What is on sale is read from the cards on the
 * screen, through On, IsGone and Item. Fixtures that need other live data replace the asset before
 * they call the base SetUp, since the game reads it there.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/text.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/run/flow/revive_offer.h"
#include "game/season/battle_pass_service.h"
#include "game/server_clock.h"
#include "game/shop/chests_module_ui.h"
#include "game/shop/shop_modules_manager.h"
#include "game/shop/shop_service.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/shop/store_items.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/things_to_press.h"
#include "services/backend/stats_system.h"
#include "services/local/local_service.h"
#include "shop/at_the_shop.h"

namespace Vantor {
namespace {

struct ShelvesInTime : AtTheShop {
  // Collects the ids of the cards below the object that carries T, in the order in which they are
  // found. The tests rely on that order, for instance when they expect the fixed chest at index 3.
  template <class T>
  static std::vector<std::string> On() {
    std::vector<std::string> wares;
    for (const Shop::ShopItemUI* item :
         Screen().FindInChildren<T>()->Owner().template FindAllInChildren<Shop::ShopItemUI>())
      wares.push_back(item->WareId());
    return wares;
  }
  static bool IsGone(std::string_view ware) {
    const auto shown = On<Shop::ShopModulesManager>();
    return std::ranges::count(shown, ware) == 0;
  }
  // Both clocks move by the same amount, the service's and the offset by which the client reckons
  // the service's time. Moving one alone would make the two disagree about what is on sale.
  static void Pass(std::int64_t seconds) {
    LocalService::Running()->ClockAhead += seconds;
    Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + seconds);
  }
  // Leaves for the hub and opens the shop anew, so the shelves are built from the present time and
  // store. Needs the shop to be on top, as the first step is the back key.
  void ComeAgain() {
    PressKey(Key::Escape);
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::MainHub); }, 30));
    Game.Run(0.5);
    Tap(*Screen().Child("Tabs/Tabs/Shop"));
    ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::ShopPopup; }));
    Game.Run(0.5);
  }
};

TEST_F(ShelvesInTime, ThreeChestsChangeEveryFourHoursAndEachComesBack) {
  std::set<std::string> changing;
  for (const Ware& ware : Service<StoreSystem>().Wares()) {
    const int kind = Shop::PriorityOf(ware);
    // The chests that take turns are those with a priority below 5 other than 1; the loop below
    // must come across exactly these.
    if (ware.Category == "Chests" && kind != 1 && kind < 5) changing.insert(ware.Id);
  }
  auto& shelf = *Screen().FindInChildren<Shop::ChestsModuleUI>();
  const std::int64_t sinceFirst = Progression::ServerClock::CurrentTime() - 1577836800;  // since 1 January 2020
  // Lands 5 seconds after a change. With 4000 seconds gone in the current period the jump is 14400
  // - 4000 + 5 = 10405. Then 14300 more stay inside the period (14305), and another 100 reach 5
  // seconds into the next.
  Pass(14400 - sinceFirst % 14400 + 5);
  std::set<std::string> seen, last;
  int changes = 0;
  for (int cycle = 0; cycle < 30; ++cycle) {
    shelf.Refresh();
    Game.Frames(2);
    const auto now = On<Shop::ChestsModuleUI>();
    ASSERT_GE(now.size(), 4u);
    EXPECT_EQ(now[3], "keystone_chest") << "which always stands there";
    Pass(14300);
    shelf.Refresh();
    Game.Frames(2);
    EXPECT_EQ(On<Shop::ChestsModuleUI>(), now) << "within the four hours";
    Pass(100);
    // Compared as a set, so the same three chests in another order are no change. The first round
    // does count as one, since last is still empty.
    const std::set<std::string> three(now.begin(), now.begin() + 3);
    changes += three != last;
    last = three;
    seen.insert(three.begin(), three.end());
  }
  // Thirty periods are five days; within them each of the changing chests has to appear, and
  // nothing else.
  EXPECT_EQ(seen, changing);
  EXPECT_GT(changes, 15);
}

// Each chest can be bought once.
struct ChestsSoldOnce : ShelvesInTime {
  void SetUp() override {
    // Done before the base SetUp, so that the game starts with the altered store.
    ReplaceAsset("services/store.json", Replace(ReadAsset("services/store.json").value(), R"("cooldown_sec": "7200")",
                                                R"("max_purchases": "1")"));
    ShelvesInTime::SetUp();
  }
};
TEST_F(ChestsSoldOnce, TheOtherTwoStayWhenOneIsBought) {
  auto& shelf = *Screen().FindInChildren<Shop::ChestsModuleUI>();
  const auto shown = [&] {
    shelf.Refresh();
    Game.Frames(2);
    return On<Shop::ChestsModuleUI>();
  };
  for (int cycle = 0; cycle < 10; ++cycle) {
    const auto chests = shown();
    ASSERT_EQ(chests.size(), 4u);
    // Counts a purchase without making one, which is enough to take the chest off the shelf. The
    // others must stay in their order with no newcomer in the gap. The reset then brings it back,
    // so the next round finds four again.
    Shop::ShopUserDataManager::IncreasePurchaseCount(chests.front());
    EXPECT_EQ(shown(), std::vector(chests.begin() + 1, chests.end()));
    Shop::ShopUserDataManager::ResetMaxPurchases();
    Pass(14400);
  }
}

TEST_F(ShelvesInTime, AWareThatCanBeBoughtOnceGoesWithItsPurchase) {
  ASSERT_TRUE(Get({{"coins", 4000}}));
  Game.Run(1);
  Item("character_dunric").OnClick(Item("character_dunric"));
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; }));
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  EXPECT_TRUE(IsGone("character_dunric"));
  EXPECT_FALSE(IsGone("character_ilvessa"));
}

// The gem pass ends while the game runs.
struct AfterGemPass : ShelvesInTime {
  void SetUp() override {
    ShelvesInTime::SetUp();
    ASSERT_TRUE(Get({{"coins", 10000}}));
    Game.Run(1);
    Item("gem_pass").OnClick(Item("gem_pass"));
    ASSERT_TRUE(Comes([] { return HasPass(); }));
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
    // Thirty days and a minute, just past the end of the pass. The 10000 coins given above cover
    // two passes at 4200 each.
    Pass(30 * 86400 + 60);
    ASSERT_TRUE(Get({{"coins", 1}}));  // any answer brings the service's time
    Game.Run(12);
    ASSERT_FALSE(HasPass());
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  }
  // Expects the shop to be open and no pass to be active. The price has to be visible first; then
  // the purchase must both grant the pass and take 4200 coins.
  void BuyAnother() {
    ASSERT_TRUE(Item("gem_pass").Owner().Child("Ware/Price")->ActiveInScene()) << "it has a price";
    const int coins = Coins();
    Game.Run(1);
    Item("gem_pass").OnClick(Item("gem_pass"));
    EXPECT_TRUE(Comes([] { return HasPass(); })) << "paid: " << coins - Coins();
    EXPECT_EQ(Coins(), coins - 4200);
  }
  static bool HasPass() { return Service<Shop::ShopService>().HasGemPass(); }
};

TEST_F(AfterGemPass, AnotherCanBeBoughtAtOnce) {
  ComeAgain();
  BuyAnother();
}
// Here something else is bought before the shop is opened anew, so the shelves live through a
// purchase after the pass has ended.
TEST_F(AfterGemPass, AnotherCanBeBoughtAfterSomethingElse) {
  Game.Run(1);
  Item("gold_bag").OnClick(Item("gold_bag"));
  Game.Run(5);
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  ComeAgain();
  BuyAnother();
}

TEST_F(ShelvesInTime, TheWeekendComesAlsoWhileTheGameGoesOn) {
  // Day 0 of Unix time was a Thursday, hence the 4. For 1 January 2020 the day is 18262, and
  // (18262 + 4) % 7 = 3, a Wednesday.
  const auto day = [] { return (Progression::ServerClock::CurrentTime() / 86400 + 4) % 7; };  // 0 is Sunday
  while (day() != 6) Pass(86400);
  // The clock has jumped up to six days, so the store is fetched again before its dates are
  // judged. After the next jump no such call is made: the game has to come to the new dates by
  // itself.
  const auto fresh = Service<StoreSystem>().Refresh();
  ASSERT_TRUE(Comes([&] { return fresh.Done(); }));
  EXPECT_TRUE(Shop::ValidateSchedule(*Service<StoreSystem>().Find("weekend_lantern")));
  Pass(7 * 86400);
  ASSERT_TRUE(Get({{"coins", 1}}));
  Game.Run(12);
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  ComeAgain();
  EXPECT_TRUE(Shop::ValidateSchedule(*Service<StoreSystem>().Find("weekend_lantern"))) << "next Saturday";
}

TEST_F(ShelvesInTime, AWareGoesWhenItsTimeIsOverWhileThePlayerLooks) {
  // Jumps between 6 and 12 days. On a Wednesday, day 3, it is 9 days, and (3 + 9) % 7 = 5.
  Pass((12 - (Progression::ServerClock::CurrentTime() / 86400 + 4) % 7) * 86400);  // a Friday
  ASSERT_TRUE(Get({{"coins", 1}}));
  Game.Run(12);
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  ComeAgain();
  ASSERT_TRUE(Item("weekend_lantern").Owner().ActiveInScene());
  Pass(Service<StoreSystem>().Find("weekend_lantern")->Ends - Progression::ServerClock::CurrentTime() + 5);
  // The shop stays open and nobody presses anything, so the shelf itself must notice within this
  // minute that the ware has ended.
  Game.Run(61);
  EXPECT_TRUE(IsGone("weekend_lantern"));
}

TEST_F(ShelvesInTime, NoLightIsSoldThatTheSeasonCannotTake) {
  Pass((12 - (Progression::ServerClock::CurrentTime() / 86400 + 4) % 7) * 86400);  // a Friday
  const auto progress = [] { return Service<BattlePass::BattlePassService>().ActiveBattlePass()->TotalProgress(); };
  const std::int64_t all = progress().Needs;
  // With 79 missing, a lantern of 40 still fits. After one, 39 are missing, less than the next
  // would bring, and the ware has to disappear.
  ASSERT_TRUE(Get({{"bxp", all - 79}, {"coins", 600}}));  // a lantern brings 40
  Game.Run(12);
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  ComeAgain();
  ASSERT_EQ(progress().Has, all - 79);
  // Asks about a copy without a price, because the store's own ware must stay as it is. A gift
  // that the season can no longer take must not draw the player to the shop.
  const auto wouldCallIfFree = [] {
    Ware gift = *Service<StoreSystem>().Find("weekend_lantern");
    gift.Cost.clear();
    return Service<Shop::ShopService>().IsWaiting(gift);
  };
  EXPECT_TRUE(wouldCallIfFree());
  Item("weekend_lantern").OnClick(Item("weekend_lantern"));
  ASSERT_TRUE(Comes([&] { return progress().Has == all - 39; }));
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
  EXPECT_TRUE(IsGone("weekend_lantern"));
  EXPECT_FALSE(wouldCallIfFree());
}

TEST_F(ShelvesInTime, EachFreeGiftIsCounted) {
  const auto counted = [] {
    // The statistic does not exist before the first gift, so a null result counts as 0.
    const std::int64_t* const gifts = Lookup(Service<StatsSystem>().PublicStats(), "CollectedFreeBundle");
    return gifts ? *gifts : 0;
  };
  for (const int gifts : {1, 2}) {
    const int coins = Coins();
    Item("Gold_Free").OnClick(Item("Gold_Free"));
    Game.Run(8);
    ASSERT_EQ(Coins(), coins + 50);
    EXPECT_EQ(counted(), gifts);
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30));
    // Eight hours and a minute, after which the gift can be taken again. The coin that follows
    // doesn't disturb the sums, as coins are read anew in each round.
    Pass(28800 + 60);
    ASSERT_TRUE(Get({{"coins", 1}}));
    Game.Run(2);
  }
}

// Live data can let owners of the season pass get up once for free.
struct RevivesForThePass : AtTheShop {
  void SetUp() override {
    std::string flags = engine::ReadAsset("services/flags.json").value();
    const std::string none = "\"FreeRevivesCriteria\": []";
    // If the text were not found, replace would throw std::out_of_range at npos, so a changed
    // flags file fails here and not in a later check.
    flags.replace(flags.find(none), none.size(),
                  R"("FreeRevivesCriteria": [{"criteria": "BattlePassActive", "enabled": true}])");
    engine::ReplaceAsset("services/flags.json", flags);
    AtTheShop::SetUp();
  }
};

TEST_F(RevivesForThePass, AreFreeForItsOwner) {
  // The offer is made anew for each question, so it can't keep an answer from before the pass.
  EXPECT_EQ(ReviveOffer().ReviveFreeAmount(), 0);
  ASSERT_TRUE(Get({}, {{"bp_s01_premium", 1}}));
  ASSERT_TRUE(Comes([] { return Service<BattlePass::BattlePassService>().HasPremiumBattlePass(); }));
  EXPECT_EQ(ReviveOffer().ReviveFreeAmount(), 1);
}

struct OffersOfWhichTheFirstIsOver : AtTheShop {
  void SetUp() override {
    std::string store = ReadAsset("services/store.json").value();
    const std::string first = R"("text": {"priority": "0"}, "reward": {"Gear_SpringBoots_Common": 3})";
    ASSERT_NE(store.find(first), store.npos);
    // The 9 characters replaced are the opening "text": {, so the priority behind them stays. The
    // end time lies in the past, which leaves this offer over from the start.
    store.replace(store.find(first), 9, R"("text": {"end_time": "1600000000", )");
    ReplaceAsset("services/store.json", store);
    AtTheShop::SetUp();
  }
};
TEST_F(OffersOfWhichTheFirstIsOver, BeginWithTheSecond) {
  EXPECT_NO_THROW(Item("offer_egg"));
  EXPECT_THROW(Item("offer_boots"), NotFound);
}

}  // namespace
}  // namespace Vantor
