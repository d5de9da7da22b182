/*
 * Checks that levels, talents, the chosen runner and saved records agree with the backend after
 * refusals, double requests, changes by another game and restarts. Most tests give the account
 * money, start a change, and compare the purse and the player with what should be left. Restart
 * shows what was really saved rather than only held in memory. A new account starts with 100
 * coins, which are part of the sums below.
 */
#include "game/account/player/player_data.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "game/account/player/chosen_runner.h"
#include "game/account/player/inventoriable.h"
#include "player_world.h"
#include "said.h"
#include "services/backend/answers.h"

namespace Vantor {
namespace {

using Characters::CharacterInstance;

class PlayerDataTest : public PlayerWorld {
 protected:
  int Level(const std::string& runner) { return Runners().OwnedRunners().At(runner).Level(); }
  // What another game on the same account does meanwhile. This one does not hear of it.
  void OtherGameSends(services::Change change) {
    // Goes straight to the backend with this session's token, past the game's own systems, so
    // purse and items here stay out of date. The counter gives each request an id of its own.
    change.RequestId = "of the other game " + std::to_string(++sent_);
    Await(Service().Ask("change", ToJson(change), Services().Resolve<NakamaSystem>().Session()->AuthToken));
  }

 private:
  int sent_ = 0;
};

TEST_F(PlayerDataTest, ANewPlayerHasTwoRunnersOfTheFirstLevel) {
  ASSERT_EQ(Runners().OwnedRunners().Count(), 2);
  EXPECT_EQ(Level("character_veyla"), 1);
  EXPECT_EQ(Level("character_veylaBlue"), 1);
  const std::size_t items = Inventory().Items().size();
  // Giving the starting runners a second time must add nothing.
  Await(Runners().GiveStartingCharacters());
  EXPECT_EQ(Inventory().Items().size(), items);

  const CharacterInstance veyla = *player->GetCurrentRunnerInfo();
  EXPECT_EQ(veyla.ID(), "character_veyla");
  EXPECT_EQ(veyla.GetCurrentLevelData()->GearSlots, 2);
  EXPECT_EQ(veyla.GetUpgradeCostCoins(), 150);
  EXPECT_EQ(veyla.GetUpgradeCostShards(), 4);
  ASSERT_FALSE(veyla.LevelsSoFar().front().Traits.empty());
  EXPECT_FALSE(veyla.LevelsSoFar().front().Traits.front().Disabled());
  // Levels is counted from 0, so this is the perk of level 2.
  EXPECT_EQ(veyla.Config().Levels[1].Perks.front().Value()->Id(), "Perk_TinWhistle");
}

TEST_F(PlayerDataTest, ARunnerThatNobodyHasCanBeLookedAt) {
  const auto log = LogWatch::Start();
  const auto hadra = Runners().TryGetCharacterInstance("character_hadra");
  ASSERT_TRUE(hadra);
  EXPECT_FALSE(hadra->IsUnlocked());
  EXPECT_EQ(hadra->Level(), 0);
  EXPECT_EQ(hadra->GetUpgradeCostCoins(), 0);
  EXPECT_EQ(Runners().TryGetCharacterInstance("character_nobody"), std::nullopt);

  std::vector<std::string> seen;
  player->OnRunnerIdChange.Add([&](const std::string& id) { seen.push_back(id); });
  player->SetPreviewedRunnerId("character_hadra");
  player->SetPreviewedRunnerId("");
  player->SetCurrentRunnerId("character_veyla");
  player->SetCurrentRunnerId("character_nobody");
  EXPECT_EQ(player->GetCurrentRunnerInfo()->ID(), "character_veyla");
  // Two calls lead back to veyla, but the change is told once. The unknown id is told, too, and
  // then replaced by veyla.
  EXPECT_EQ(seen,
            (std::vector<std::string>{"character_hadra", "character_veyla", "character_nobody", "character_veyla"}));
  SetLogHandler(nullptr);
}

TEST_F(PlayerDataTest, ALevelIsPaidOnceAndOnlyWhenItIsReached) {
  const std::string veyla = "character_veyla";
  EXPECT_FALSE(Await(player->LevelUpCharacter(veyla)));  // he cannot pay for it
  Give({{"coins", 400}, {"csVeyla", 10}});
  // Both are started before either is awaited, like a double tap. Only one may go through: 100 +
  // 400 - 150 leaves 350 coins, and 10 - 4 leaves 6 shards.
  Task<bool> first = player->LevelUpCharacter(veyla), second = player->LevelUpCharacter(veyla);
  EXPECT_EQ(Purse().Coins(), 350);  // paid at once
  EXPECT_TRUE(Await(first));
  EXPECT_FALSE(Await(second));
  EXPECT_EQ(Level(veyla), 2);
  EXPECT_EQ(Purse().Coins(), 350);
  EXPECT_EQ(Purse().GetCurrencyAmount("csVeyla"), 6);

  Give({{"coins", 50}, {"csVeyla", 2}});  // enough for the next level
  Service().RefuseRequests = 1;
  EXPECT_TRUE(IsRefused(player->LevelUpCharacter(veyla)));
  // The refused upgrade has given its price back: 350 + 50 = 400.
  EXPECT_EQ(Purse().Coins(), 400);
  // A runner who is not owned gives false rather than an error.
  EXPECT_FALSE(Await(player->LevelUpCharacter("character_hadra")));

  Restart();
  EXPECT_EQ(Level(veyla), 2);
  EXPECT_EQ(Purse().Coins(), 400);
}

TEST_F(PlayerDataTest, ATalentIsLearntAndPaidOrNeither) {
  EXPECT_FALSE(Await(player->LearnTalent(1)));  // he cannot pay for it
  Give({{"coins", 2000}});
  EXPECT_FALSE(Await(player->LearnTalent(3))) << "its tier is closed";
  // The account level opens the tier, but a talent of the tier below is still required. Both
  // conditions are tested apart.
  Services().Resolve<AccountLevel::AccountLevelService>().OnLevelUp(4);  // level 4, with its gifts taken
  EXPECT_FALSE(Await(player->LearnTalent(3))) << "nothing of the tier below is learnt";
  EXPECT_TRUE(player->CanLearnTalent());

  Service().RefuseRequests = 1;
  EXPECT_TRUE(IsRefused(player->LearnTalent(1)));
  EXPECT_EQ(Purse().Coins(), 2100);
  EXPECT_FALSE(player->HasTalent(1));

  Task<bool> first = player->LearnTalent(1), second = player->LearnTalent(1);
  EXPECT_TRUE(Await(first));
  EXPECT_FALSE(Await(second));
  // Talent 1 costs 250 once, although it was asked for twice. Talent 3 then takes 450 and leaves
  // 1400.
  EXPECT_EQ(Purse().Coins(), 1850);
  EXPECT_TRUE(Await(player->LearnTalent(3)));
  Restart();
  EXPECT_EQ(player->AcquiredTalentsIdsList(), (std::vector{1, 3}));
  EXPECT_EQ(Purse().Coins(), 1400);
}

TEST_F(PlayerDataTest, WhatAnotherGameHasBoughtIsNotPaidAgainAndNotLost) {
  const std::string veyla = "character_veyla";
  Give({{"coins", 2000}, {"csVeyla", 50}});
  OtherGameSends({.Currencies = {{"coins", -150}},
                  .Updates = {{Runners().OwnedRunners().At(veyla).Item()->InstanceId(), {.Numbers = {{"level", 2}}}}}});
  // The game still believes in level 1 and tries to pay for level 2. The backend refuses, and the
  // game then takes over its state: 2100 - 150 = 1950 coins, with all 50 shards kept.
  EXPECT_TRUE(IsRefused(player->LevelUpCharacter(veyla)));
  Game.Run(3);
  EXPECT_EQ(Level(veyla), 2);
  EXPECT_EQ(Purse().Coins(), 1950);
  EXPECT_EQ(Purse().GetCurrencyAmount("csVeyla"), 50);

  const auto& items = Inventory().Items();
  // The list of talents is a string in this item, so the other game's change has to name its
  // instance.
  const std::string values =
      (*std::ranges::find(items, "KeyValueSave", [](const ItemPtr& item) { return item->Id(); }))->InstanceId();
  OtherGameSends({.Currencies = {{"coins", -250}}, .Updates = {{values, {.Strings = {{"AcquiredTalents", "2"}}}}}});
  CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("rank", 1);  // saves no old list of talents beside it
  Game.Run(1);
  EXPECT_TRUE(player->HasTalent(2));
  OtherGameSends({.Currencies = {{"coins", -250}}, .Updates = {{values, {.Strings = {{"AcquiredTalents", "2,1"}}}}}});
  // Talent 1 is already in the other game's list. After the refusal its order is kept, and only
  // the other game's two payments are gone: 1950 - 250 - 250 = 1450.
  EXPECT_TRUE(IsRefused(player->LearnTalent(1)));
  Game.Run(3);
  EXPECT_EQ(player->AcquiredTalentsIdsList(), (std::vector{2, 1}));
  EXPECT_EQ(Purse().Coins(), 1450);
}

TEST_F(PlayerDataTest, ARefusedTalentCostsNoRecordThatWasSentWithIt) {
  // A function instead of a reference, so that the instance is looked up again after Restart.
  const auto records = [] { return CustomMetaData::CustomMetaDataSystem::Instance(); };
  Give({{"coins", 2000}});
  records()->Shop().PurchasesCount["egg"] = 2;
  // This record is still waiting when the talent is asked for, so both may travel in one request.
  // The refusal must undo the talent alone.
  records()->SaveShopData();
  Service().RefuseRequests = 1;
  EXPECT_TRUE(IsRefused(player->LearnTalent(1)));
  Game.Run(0.5);
  Restart();
  EXPECT_EQ(records()->Shop().PurchasesCount["egg"], 2);
}

TEST_F(PlayerDataTest, RecordsOutliveAGameThatEndsWithoutAConnection) {
  const auto records = [] { return CustomMetaData::CustomMetaDataSystem::Instance(); };
  Service().SetOnline(false);
  records()->SetInt("rank", 1);
  Game.Run(0.5);  // the request fails meanwhile
  // Set after the first request has failed, so the test covers a record that was already sent as
  // well as one that was not.
  records()->SetInt("lesson", 2);
  Game.Frames(1);
  Restart();
  EXPECT_EQ(records()->GetInt("rank"), 1);
  EXPECT_EQ(records()->GetInt("lesson"), 2);
}

TEST(Inventoriable, KeepsItsPlacesWhenTheyAreEmptied) {
  struct Pockets : PlayerDataNS::Inventoriable<int> {
    // Opens up the array for the test. Index 63 is the last of 64 places, and at() would throw if
    // there were fewer.
    std::vector<int>& Places() { return ArrayOfThings; }
  } pockets;
  pockets.InitializeData();
  pockets.Places().at(63) = 5;
  pockets.ClearData();
  EXPECT_EQ(pockets.Places(), std::vector<int>(64));
}

TEST_F(PlayerDataTest, RunnerAndTalentsStayChosenAfterARestart) {
  std::vector<int> all(10);
  std::iota(all.begin(), all.end(), 1);
  player->SetAcquiredTalentsIdsList(all);
  // An unknown id must neither fail nor change the bonuses of the ten known talents.
  player->AddTalent(99);  // a talent of a newer game
  const TalentBonuses& bonuses = player->Bonuses();
  EXPECT_EQ(bonuses.CoinsIncreasePercentage, 8);
  EXPECT_EQ(bonuses.TalentScoreMultiplier, 3);
  EXPECT_EQ(bonuses.MaxHeartsIncrease, 1);
  EXPECT_EQ(bonuses.PetAbilityIncreasePercentage, 20);

  // A preview is not a choice: after the restart the runner set below must be back, not this one.
  player->SetPreviewedRunnerId("character_hadra");
  player->SetCurrentRunnerId("character_veylaBlue");
  Game.Frames(10);
  Restart();
  EXPECT_EQ(player->CurrentRunnerId(), "character_veylaBlue");
  EXPECT_EQ(player->Bonuses().CoinsIncreasePercentage, 8);

  // Covers kinds of talent whose names differ from the bonus that they raise.
  TalentBonuses rare;
  rare.Add({.TalentType = TalentUpgrades::TalentUpdateType::Reward_ChestHunter, .Value = 5});
  rare.Add({.TalentType = TalentUpgrades::TalentUpdateType::Pets_SuperiorDanger, .Value = 7});
  EXPECT_EQ(rare.ChanceBetterRewards, 5);
  EXPECT_EQ(rare.PetDamageIncreasePercentage, 7);
}

}  // namespace
}  // namespace Vantor
