/*
 * Checks that the purse answers at once while the backend books later, and that both end at the
 * same balance. The tests start from 100 coins, change them through Purse(), let frames pass and
 * compare Purse() with Confirmed(). In some of them the service goes offline, loses answers or
 * refuses a change in between.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "player_world.h"
#include "said.h"

namespace Vantor {
namespace {

using PurseTest = PlayerWorld;

TEST_F(PurseTest, BalancesChangeAtOnceAndStayAfterARestart) {
  std::vector<int> seen;
  Purse().OnCoinsChange.Add([&](int balance) { seen.push_back(balance); });
  // 100 + 50 = 150, then 150 - 30 = 120. Taking 999 is more than there is, so the 120 stay, and an
  // unknown currency gives -1.
  EXPECT_EQ(Purse().AddCoins(50), 150);
  EXPECT_EQ(Purse().ReduceCurrency("coins", 30), 120);
  EXPECT_EQ(Purse().ReduceCurrency("coins", 999), 120);
  EXPECT_EQ(Purse().AddCurrency("doubloons", 1), -1);
  EXPECT_EQ(Confirmed("coins"), 100);  // the backend's balance
  Game.Frames(10);
  EXPECT_EQ(Confirmed("coins"), 120);
  EXPECT_EQ(seen, (std::vector{150, 120, 120, 120}));  // never returns to an older balance
  Restart();
  EXPECT_EQ(Purse().Coins(), 120);
}

TEST_F(PurseTest, CoinsOfARunSurviveAKillWithoutAConnection) {
  Service().SetOnline(false);
  Purse().AddCoins(40);
  Game.Frames(10);
  Restart();
  // Right after the start the purse has to show 100 + 40, whether or not the backend has booked
  // the 40 yet.
  EXPECT_EQ(Purse().Coins(), 140);
  Game.Frames(20);
  EXPECT_EQ(Confirmed("coins"), 140);
  Restart();
  Game.Frames(20);
  EXPECT_EQ(Confirmed("coins"), 140);  // booked once, although it was sent twice
}

TEST_F(PurseTest, ALostAnswerPaysOnce) {
  // The change is booked but its answer gets lost; if the repeated request counted again, there
  // would be 180.
  Service().LoseAnswers = 1;
  Purse().AddCoins(40);
  Game.Run(5);
  EXPECT_EQ(Confirmed("coins"), 140);
  EXPECT_EQ(Purse().Coins(), 140);
}

TEST_F(PurseTest, NeverShowsCoinsTwiceWhenTheirAnswerIsLost) {
  std::vector<int> seen;
  Purse().OnCoinsChange.Add([&](int balance) { seen.push_back(balance); });
  Service().LoseAnswers = 6;  // of all tries before the purse is read again
  Purse().AddCoins(40);
  Game.Run(10);
  EXPECT_EQ(Confirmed("coins"), 140);
  // A 180 would mean that the waiting 40 were added to a balance that already held them.
  EXPECT_THAT(seen, testing::Each(140));
}

TEST_F(PurseTest, ARefusedChangeLeavesTheBackendsBalance) {
  const auto log = LogWatch::Start();
  // Goes past the purse, which still counts from 100 and shows 60 below, while the backend has 10
  // left and refuses to take 40.
  signedIn->Economy().Grant({{"coins", -90}});  // spent on another device
  Purse().ReduceCurrency("coins", 40);
  EXPECT_EQ(Purse().Coins(), 60);
  Game.Frames(10);
  EXPECT_EQ(Purse().Coins(), 10);
  EXPECT_EQ(log->Lines.size(), 1u);
  SetLogHandler(nullptr);
}

TEST_F(PurseTest, SaysWhyNothingWasBought) {
  const auto dear = Await(Purse().Pay({.Currencies = {{"coins", -101}}}));
  EXPECT_EQ(dear.Answer, Payment::Answer::TooLittle);
  EXPECT_EQ(Purse().MissingFor({{"coins", 101}, {"gems", 0}}), (Amounts{{"coins", 1}}));
  // Both are started before either is awaited, so the second meets the first still under way and
  // takes nothing: 100 - 10 = 90.
  const auto first = Purse().Pay({.Currencies = {{"coins", -10}}}),
             second = Purse().Pay({.Currencies = {{"coins", -10}}});
  EXPECT_EQ(Await(second).Answer, Payment::Answer::Busy);
  EXPECT_TRUE(Await(first));
  EXPECT_EQ(Purse().Coins(), 90);
}

TEST_F(PurseTest, AddsToAFamilyOnlyWhatBelongsToIt) {
  EXPECT_EQ(Purse().AddCharacterShards("csVeyla", 5), 5);
  EXPECT_EQ(Purse().AddCharacterShards("csVeyla", -2), 3);
  EXPECT_EQ(Purse().AddGearFragmentByGearType(GearSystem::GearTypes::Totem, 4), 4);
  EXPECT_EQ(Purse().AddGearFragmentByGearType(static_cast<GearSystem::GearTypes>(6), 4), VNTWallet::kErrorValue);
  // A real currency but no gacha key; the 100 coins at the end show that nothing was booked.
  EXPECT_EQ(Purse().AddGachaKeys("coins", 5), VNTWallet::kErrorValue);
  EXPECT_EQ(Purse().AddVorholdKeys("vorholdKeyOfAnotherGame", 5), VNTWallet::kErrorValue);
  Game.Frames(10);
  EXPECT_EQ(Confirmed("csVeyla"), 3);
  EXPECT_EQ(Confirmed("gfTotem"), 4);
  EXPECT_EQ(Confirmed("coins"), 100);
}

TEST_F(PurseTest, KnowsFamiliesAndHowCurrenciesLook) {
  EXPECT_EQ(Purse().CharacterShards().size(), 7u);
  EXPECT_EQ(Purse().GearFragments().size(), 6u);
  EXPECT_EQ(Purse().GachaKeys().size(), 2u);
  EXPECT_EQ(Purse().VorholdKeys().size(), 1u);
  for (const auto& [code, balance] : signedIn->Economy().Wallet()) {
    const CurrencySO* const currency = Purse().FindCurrencyData(code);
    ASSERT_TRUE(currency) << code;
    EXPECT_TRUE(currency->BundleIcon()) << code;
  }
}

TEST_F(PurseTest, TakesAuthoredAmountsIfItsDataSaySo) {
  assets->AddText("trial/coins", R"({"type": "CurrencySO", "id": "coins", "amount": "777"})");
  const struct {
    std::string Procedure;
    int Coins, Gems;
  } cases[] = {{"OnlyLocal", 777, 0}, {"LocalAndServer", 777, 20}, {"OnlyServer", 100, 20}};
  // With OnlyLocal the authored 777 coins count and the gems stay 0, LocalAndServer adds the
  // backend's 20 gems but keeps the 777, and OnlyServer ignores the authored amount.
  for (const auto& [procedure, coins, gems] : cases) {
    assets->AddText("trial/" + procedure, R"({"type": "VNTWallet", "prewantedCurrencies": ["trial/coins"],
        "currencyProcedureToDo": ")" + procedure +
                                              "\"}");
    auto& purse = *assets->Find<VNTWallet>("trial/" + procedure);
    Await(purse.InitializeData());
    EXPECT_EQ(purse.Coins(), coins) << procedure;
    EXPECT_EQ(purse.Gems(), gems) << procedure;
  }
}

}  // namespace
}  // namespace Vantor
