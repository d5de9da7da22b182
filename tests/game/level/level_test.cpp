/*
 * The tests drive the account level service against a local backend, with a signed-in player but
 * without pages. Experience first raises a forecast; the level itself follows when the gifts of
 * each step are claimed, one step after the other. Several tests slow the backend down, let it
 * refuse or speak to it directly, to show that experience and gifts count once even when another
 * device takes part. A last test checks the animated bar that shows such a rise.
 */
#include <gtest/gtest.h>

#include "account/signed_in_player.h"
#include "framework/objects/part_of.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/progress_events.h"
#include "game/level/backend_account_level_service.h"
#include "game/level/level_progression_animation.h"
#include "game/season/battle_pass_service.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace Vantor::AccountLevel {

struct Level : testing::Test {
  // Puts the claimed level, the level that the experience allows and the total experience into one
  // text, such as "1/3, 135 xp".
  std::string State() const {
    return std::to_string(Service->PlayerLevel()) + "/" + std::to_string(Service->ForecastedPlayerLevel()) + ", " +
           std::to_string(Service->PlayerAccumulatedExperience()) + " xp";
  }
  TestGame Game;
  SignedInPlayer Player{Game};
  // Members are built in this order and destroyed in reverse, so the service finds a signed-in
  // player and goes before him.
  Owned<BackendAccountLevelService> Service = MakeOwned<BackendAccountLevelService>();
};

TEST_F(Level, RisesWithExperienceAndOpensFeaturesOnceItsGiftsAreClaimed) {
  EXPECT_EQ(State(), "1/1, 0 xp");
  // Ten units of distance give one point, rounded down: 345 gives 34. For 9000 it would be 900,
  // but 500 is the limit.
  EXPECT_EQ(Service->GetRunTotalExperienceFromDistance(345), 34);
  EXPECT_EQ(Service->GetRunTotalExperienceFromDistance(9000), 500);
  EXPECT_EQ(Service->GetUnlockLevel(FeatureUnlockKey::Unlocks_Shop), 4);
  EXPECT_TRUE(Service->IsFeatureUnlocked(FeatureUnlockKey::None));

  Player.Await(Service->IncreaseXp(135));  // two levels, of 60 and 70
  // 60 and 70 make 130, so 135 reaches level 3 with 5 left over. The level stays at 1 until the
  // gifts are claimed, and features stay closed with it.
  EXPECT_EQ(State(), "1/3, 135 xp");
  EXPECT_TRUE(Service->CanLevelUp());
  EXPECT_FALSE(Service->IsFeatureUnlocked(FeatureUnlockKey::Unlocks_Quests));

  std::vector<FeatureUnlockKey> opened;
  Service->OnFeatureUnlocked.Add([&](FeatureUnlockKey key) { opened.push_back(key); });
  const std::int64_t coins = Player.Economy().Balance("coins");
  Player.Await(Service->ClaimLevelReward("level_02"));
  EXPECT_EQ(State(), "2/3, 135 xp");
  EXPECT_EQ(opened, (std::vector{FeatureUnlockKey::Unlocks_Quests}));
  EXPECT_TRUE(Service->IsFeatureUnlocked(FeatureUnlockKey::Unlocks_Quests));
  EXPECT_EQ(Player.Economy().Balance("coins"), coins + 140);
}

TEST_F(Level, TellsHowFarTheNextOneIs) {
  Player.Await(Service->IncreaseXp(135));
  const auto [has, needs, level] = Service->ProgressToNextLevel();
  // Of the 135 points 130 are used up by two levels, which leaves 5 of the 90 for the next. The
  // count starts from the forecast, not from the claimed level.
  EXPECT_EQ((std::vector{level, has, needs}), (std::vector{3, 5, 90}));
  EXPECT_EQ(Service->GetTotalXpNeededForLevel(3), 130);
}

TEST_F(Level, OpensOneFeatureAfterTheOther) {
  using enum FeatureUnlockKey;
  int level = 2;
  // The keys must stand in the order of their levels, because the expected level goes up by one
  // with each: 2, 3, 4 and 5.
  for (const auto key : {Unlocks_Quests, Unlocks_Pets, Unlocks_Shop, Unlocks_BattlePass})
    EXPECT_EQ(Service->GetUnlockLevel(key), level++);
}

TEST_F(Level, RunsBringMoreWithBothSidesOfTheSeason) {
  struct BothSides final : BattlePass::BattlePassService {
    BattlePass::Pass Season{.Name = "Season", .PremiumPurchased = true};
    const std::string& Name() const override { return Season.Name; }
    const BattlePass::Pass* ActiveBattlePass() const override { return &Season; }
    // Throwing makes the test fail should the service ask for the list of passes, which this
    // calculation does not need.
    const std::vector<BattlePass::Pass>& AllBattlePasses() const override { throw NotImplemented("None is asked for"); }
    std::int64_t SecondsLeft() const override { return 0; }
    void SetActiveBattlePass(std::string) override {}
    Task<services::GrantedReward> Claim(std::vector<std::string>, std::string) override { co_return {}; }
  };
  Services().Register<BattlePass::BattlePassService>(MakeOwned<BothSides>());
  // 3456 gives 345, and half as much again makes 517.5, rounded down. The result may exceed the
  // 500 that limits plain distance.
  EXPECT_EQ(Service->GetRunTotalExperienceFromDistance(3456), 517) << "345 and a half more";
  // The override replaces the whole calculation, the season's bonus included: 60 stays 60.
  Service->RunExperienceOverride = 60;
  EXPECT_EQ(Service->GetRunTotalExperienceFromDistance(3456), 60) << "a lesson's run";
}

TEST_F(Level, TakesExperienceOutOfThePurseOnce) {
  int told = 0;
  Service->OnXpUpdated.Add([&](int amount) { told += amount; });
  // The delay keeps the first transfer out of the purse under way when the coins change it again.
  // A service that started a second transfer then would count 40 instead of 20.
  LocalService::Running()->Delay = 0.1;
  Player.Await(Player.Economy().Grant({{"xp", 20}}));
  Player.Await(Player.Economy().Grant({{"coins", 1}}));  // another change while the first is under way
  Game.Run(1);
  EXPECT_EQ(State(), "1/1, 20 xp");
  EXPECT_EQ(told, 20);
  EXPECT_EQ(Player.Economy().Balance("xp"), 0);
}

TEST_F(Level, TakesOverTheProgressOfAnotherDevice) {
  // Without a service on this device nobody here takes the 20 points out of the purse, so the
  // other device can do it first.
  Service = nullptr;
  Player.Await(Player.Economy().Grant({{"xp", 20}}));
  services::Json change = ToJson(services::Change{.Currencies = {{"xp", -20}}});
  change.update({{"request", "of the other"}, {"progress", {{"level_02", 20}}}});
  const auto& server = Player.Coordinator->NakamaSystem();
  Player.Await(LocalService::Running()->Ask("updateAchievements", change, server.Session()->AuthToken));
  // The local purse has not heard of the other's change and still shows 20. The new service must
  // not add these to the 20 already counted by the backend.
  EXPECT_EQ(Player.Economy().Balance("xp"), 20);
  Service = MakeOwned<BackendAccountLevelService>();
  Game.Run(1);
  EXPECT_EQ(State(), "1/1, 20 xp");
  EXPECT_EQ(Player.Economy().Balance("xp"), 0);
}

TEST_F(Level, CountsExperienceThatComesWhileOtherIsOnItsWay) {
  LocalService::Running()->Delay = 0.1;
  auto& server = Services().Resolve<NakamaSystem>();
  // Neither request is awaited, so the second amount can arrive while the first is being taken
  // over. Together they must give 50.
  const auto first = server.Apply({.Currencies = {{"xp", 20}}}), second = server.Apply({.Currencies = {{"xp", 30}}});
  Game.Run(3);
  EXPECT_EQ(State(), "1/1, 50 xp");
  EXPECT_EQ(Player.Economy().Balance("xp"), 0);
}

TEST_F(Level, TellsExperienceAndGiftsToTheStatistics) {
  // Keeps the events of progression as short texts and ignores others. The level-ups are written
  // into the same list, which makes their order comparable.
  struct Heard final : Analytics::IAnalyticsService {
    std::vector<std::string> Steps;
    void SetUserProperty(std::string_view, std::string_view) override {}
    void LogEvent(const Analytics::AnalyticsEvent& event) override {
      const auto* const step = dynamic_cast<const Analytics::MetaPlayerProgressionEvent*>(&event);
      if (step) Steps.push_back(Format("{0} {1} {2}", step->Action, step->NewValue, step->AchievementId));
    }
  };
  const auto heard = std::make_shared<Heard>();
  Analytics::AnalyticsServiceManager::RegisterService(heard);
  Service->OnLevelUp.Add([&heard](int level) { heard->Steps.push_back(Format("level {0}", level)); });
  Player.Await(Service->IncreaseXp(70));
  Player.Await(Service->ClaimLevelReward("level_02"));
  // Of 70 points 60 belong to level 2, so the event carries the 10 that count towards the next.
  // The claim is told before the level-up.
  EXPECT_EQ(heard->Steps,
            (std::vector<std::string>{"XpEarned 10 account_level", "RewardClaimed 0 level_02", "level 2"}));
}

TEST_F(Level, LetsThePlayerRunWhenItsGiftsAreRefusedForGood) {
  Player.Await(Service->IncreaseXp(60));
  // One request is refused as if the backend were in trouble. The claim fails, but the level can
  // still be had, so it may be tried again.
  LocalService::Running()->RefuseRequests = 1;
  EXPECT_THROW(Player.Await(Service->ClaimLevelReward("level_02")), services::BackendError);
  EXPECT_TRUE(Service->CanLevelUp()) << "a backend in trouble may do it later";
  EXPECT_THROW(Player.Await(Service->ClaimLevelReward("no_such_level")), services::BackendError);
  // An unknown level is refused for good. From then on the service no longer offers a level-up,
  // although the gifts of level 2 are unclaimed, and so does not hold the player up.
  EXPECT_FALSE(Service->CanLevelUp());
}

TEST_F(Level, GivesTheRestOfTheGiftsWhenAnotherDeviceHasTakenSome) {
  Player.Await(Service->IncreaseXp(135));
  // Claims at the backend directly with the player's token, so the service under test does not
  // learn of it until its own claim fails.
  const auto takeElsewhere = [&](const char* level) {
    const services::Json claim = {{"request", level}, {"ids", {level}}, {"progress", services::Json::object()}};
    const std::string token = Player.Coordinator->NakamaSystem().Session()->AuthToken;
    Player.Await(LocalService::Running()->Ask("claimAchievements", claim, token));
  };
  takeElsewhere("level_02");
  // The claim throws, yet the level moves on to 2, because the gifts are the player's already.
  // Level 3 can then be claimed as usual.
  EXPECT_THROW(Player.Await(Service->ClaimLevelReward("level_02")), services::TakenAlready);
  EXPECT_EQ(State(), "2/3, 135 xp") << "seen at once";
  EXPECT_TRUE(Service->CanLevelUp()) << "the next one is still to be had";
  Player.Await(Service->ClaimLevelReward("level_03"));
  EXPECT_EQ(State(), "3/3, 135 xp");
}

TEST_F(Level, NothingCountsBeyondTheLast) {
  Player.Await(Service->IncreaseXp(1'000'000'000));
  const int last = static_cast<int>(Service->Levels().size());
  EXPECT_EQ(Service->ForecastedPlayerLevel(), last);
  const std::string state = State();
  // At the last level more experience changes neither the level nor the total, as the whole text
  // is compared.
  Player.Await(Service->IncreaseXp(10));
  EXPECT_EQ(State(), state);
  EXPECT_GT(Service->LevelBasedScoreMultiplier(), 3);
}

TEST(LevelProgression, GoesOnInTheNextLevel) {
  TestGame game;
  SceneObject& shown = Instantiate(*assets->Find<SceneObject>("ui/widgets/level_progression"));
  auto& bar = PartOf<UI_LevelProgression_Animation>(shown);
  const auto text = [&shown](std::string_view path) { return PartOf<Label>(*shown.Child(path)).Text(); };
  bar.CurrentXP = 100, bar.EarnedXP = 90;
  bar.PreviousLevelXPNeeded = 60, bar.CurrentLevelXPNeeded = 140, bar.NextLevelXPNeeded = 240;
  bar.StartAnimation();
  // The three labels are read as one text: "Lvl 2", "50%" and "+90XP". The bar starts at (100 -
  // 60) / (140 - 60), which is half.
  EXPECT_EQ(text("Level") + text("Bar/Percentage") + text("XP"), "Lvl 250%+90XP");
  game.Run(4.5);
  // 100 and 90 make 190, which passes the 140 of this level. In the next one that is (190 - 140) /
  // (240 - 140), again half, so the level's number shows that the bar has gone on.
  EXPECT_EQ(text("Level") + text("Bar/Percentage"), "Lvl 350%");
}

}  // namespace Vantor::AccountLevel
