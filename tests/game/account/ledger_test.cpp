/*
 * Adds up the amounts in the reports on earned and spent currencies and compares the sums with
 * what the wallet has gained since the test began. Ledger hears the events as a registered
 * analytics service, and Reports notes the opening wallet in Before. AddUp reads the wallet as it
 * is at that moment, so it has to come after the last answer is in.
 */
#include <map>

#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/economy_events.h"
#include "game/quests/screens/quest_widget.h"
#include "run/flow/whole_run.h"
#include "services/local/local_service.h"
#include "shop/at_the_shop.h"

namespace Vantor {
namespace {

// What the reports on currencies add up to.
struct Ledger final : Analytics::IAnalyticsService {
  std::map<std::string, std::int64_t> Sum;
  void SetUserProperty(std::string_view, std::string_view) override {}
  void LogEvent(const Analytics::AnalyticsEvent& event) override {
    // Spent amounts come in negated, so earning 50 and spending 20 leaves 30. The wallet must
    // already show the new balance when the event arrives.
    const auto book = [this](const std::string& currency, int amount, int balance) {
      Sum[currency] += amount;
      EXPECT_EQ(balance, VNTPlayerData::Instance()->Wallet().GetCurrencyAmount(currency)) << currency;
    };
    if (const auto* const earned = dynamic_cast<const Analytics::CurrencyEarnEvent*>(&event))
      book(earned->CurrencyType, earned->Amount, earned->NewBalance);
    if (const auto* const spent = dynamic_cast<const Analytics::CurrencySpendEvent*>(&event))
      book(spent->CurrencyType, -spent->Amount, spent->NewBalance);
  }
};

struct Reports : AtTheShop {
  void SetUp() override {
    AtTheShop::SetUp();
    Analytics::AnalyticsServiceManager::RegisterService(Book);
    // Read after the shop is set up, so what the account starts with does not count as gained.
    for (const auto& [code, amount] : Service<EconomySystem>().Wallet()) Before[code] = amount;
  }
  void AddUp() {
    // A currency that is new since SetUp has no entry in Before and counts from zero.
    for (const auto& [code, amount] : Service<EconomySystem>().Wallet())
      if (code != "xp" && code != "bxp")
        EXPECT_EQ(amount - Before[code], Book->Sum[code]) << code;  // levels take those
  }
  void TakeFirstQuest() {
    Service<UI::UIManager>().LoadView(UI::ViewId::DailyQuests);
    ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::DailyQuests; }));
    Game.Run(1);
    Tap(*Screen().FindInChildren<Quests::QuestWidget>()->Owner().Child("ClaimButton"));
  }

  std::shared_ptr<Ledger> Book = std::make_shared<Ledger>();
  std::map<std::string, std::int64_t> Before;
};

TEST_F(Reports, AddUpToWhatThePurseHasGained) {
  for (const char* const ware : {"offer_boots", "Gold_Free", "gold_bag"}) {
    Item(ware).OnClick(Item(ware));
    ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; })) << ware;
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::ShopPopup); }, 30)) << ware;
    Game.Run(2);
  }
  TakeFirstQuest();
  Game.Run(3);
  AddUp();
}

TEST_F(Reports, IncludeARewardWhosePageWasLeftBeforeTheAnswer) {
  // Holds the answer back so that Escape comes first; the reward must be reported all the same.
  LocalService::Running()->Delay = 1;
  TakeFirstQuest();
  PressKey(Key::Escape);
  Game.Run(5);
  AddUp();
}

}  // namespace
}  // namespace Vantor
