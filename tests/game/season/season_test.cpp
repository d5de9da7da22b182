/*
 * Plays the progress of seasons against a local service: light is given as the currency bxp, and
 * the battle pass service turns it into progress, at 120 for a level. The tests of Season drive
 * that service directly and mostly compare its state as one string, while those of SeasonScreen go
 * through the hub and the views of a whole run. Helpers run the game for a while after a gift or a
 * change of the clock, so that the service can take notice before its state is read.
 */
#include <gtest/gtest.h>

#include <set>

#include "account/player_world.h"
#include "ads/test_videos.h"
#include "engine/data/assets.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/rewards/shown_rewards.h"
#include "game/season/backend_battle_pass_service.h"
#include "game/season/screens/battle_pass_hub_view.h"
#include "game/server_clock.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"
#include "said.h"
#include "services/backend/answers.h"
#include "services/backend/store_system.h"
#include "services/local/database.h"

namespace Vantor::BattlePass {

struct Season : PlayerWorld {
  Season() { Open(); }
  void Open() {
    Seasons = MakeOwned<BackendBattlePassService>();
    Seasons->FollowTheSeasons();
    Game.Run(1);
  }
  // The service goes before the world under it is restarted, and a fresh one must then find its
  // state again from what was kept.
  void Restart() {
    Seasons.reset();
    PlayerWorld::Restart();
    Open();
  }
  void GiveLight(std::int64_t amount) {
    Give({{"bxp", amount}});
    Game.Run(1);
  }
  // The service's clock and the game's are moved by the same days; with 0 days this only lets 12
  // seconds go by.
  void PassDays(int days) {
    Service().ClockAhead += days * services::Day;
    Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + days * services::Day);
    Game.Run(12);
  }
  const Pass& Now() const { return *Seasons->ActiveBattlePass(); }
  // Reads as season, level and light within the level, such as "BP_S01 2, 10" after 130.
  std::string State() const {
    return Now().Id + " " + std::to_string(Now().Level) + ", " + std::to_string(Now().ProgressToNextLevel().Has);
  }

  engine::Owned<BackendBattlePassService> Seasons;
};

TEST_F(Season, LightLiftsBothSidesAndIsNeverLost) {
  EXPECT_EQ(State(), "BP_S01 1, 0") << "the first level is everybody's";
  GiveLight(130);
  EXPECT_EQ(State(), "BP_S01 2, 10");
  // What is pending holds the level and bar from before the light, as the start for the animation;
  // FinishedLevelUpAnimation moves that start to the present.
  EXPECT_EQ(Seasons->PendingLevelUp()->Level, 1);
  Seasons->FinishedLevelUpAnimation();
  GiveLight(5);
  ASSERT_TRUE(Seasons->PendingLevelUp()) << "the bar fills without a new level, too";
  EXPECT_EQ(Seasons->PendingLevelUp()->Progress.Has, 10);
  EXPECT_EQ(Confirmed("bxp"), 0);
  const auto log = LogWatch::Start();
  // Without a service the next 10 stay in the purse. The refused requests leave them there, and
  // the gift after that must bring in both: 15 and 20 make 35.
  Seasons.reset();
  GiveLight(10);
  Service().RefuseRequests = 2;  // fails the request of live operations and that for the light
  Open();
  EXPECT_EQ(Confirmed("bxp"), 10);
  GiveLight(10);
  EXPECT_EQ(State(), "BP_S01 2, 35");
  Restart();
  EXPECT_EQ(State(), "BP_S01 2, 35");
}

TEST_F(Season, TakesOverTheProgressOfAnotherDevice) {
  Seasons.reset();
  GiveLight(130);
  // The other device has spent the same 130, 120 on the second step and 10 on the third. The
  // request goes to the service directly, so this device still counts the 130 until it opens, and
  // must not spend them again.
  services::Json change = ToJson(services::Change{.Currencies = {{"bxp", -130}}});
  change.update({{"request", "of the other"}, {"progress", {{"BP_S01_02", 120}, {"BP_S01_03", 10}}}});
  const auto& server = Services().Resolve<NakamaSystem>();
  Await(Service().Ask("updateAchievements", change, server.Session()->AuthToken));
  EXPECT_EQ(Confirmed("bxp"), 130) << "nobody has told this one";
  Open();
  EXPECT_EQ(Confirmed("bxp"), 0);
  EXPECT_EQ(State(), "BP_S01 2, 10");
}

TEST_F(Season, ForcedByADeveloperLastsUntilTheCalendarIsReadAgain) {
  Seasons->DebugForceBattlePassLiveEvent({"Battle_Pass", "BP_S03"});
  EXPECT_EQ(Now().Id, "BP_S03");
  Await(Seasons->SyncBattlePassService());
  EXPECT_EQ(Now().Id, "BP_S01");
}

TEST_F(Season, IsProlongedWhileItLasts) {
  const std::int64_t left = Seasons->SecondsLeft();
  // Shortens only the season as the game holds it; opening again must bring back the true end,
  // with a day of margin for the time gone by.
  CustomMetaData::CustomMetaDataSystem::Instance()->BattlePass().CurrentLiveEvent->EndTime -= 5 * services::Day;
  EXPECT_LT(Seasons->SecondsLeft(), left - 4 * services::Day);
  Open();
  EXPECT_GT(Seasons->SecondsLeft(), left - services::Day);
}

TEST_F(Season, OpensTheOtherSideAlsoWhereOneHasBeen) {
  EXPECT_FALSE(Now().HasClaims()) << "the first gifts raise no mark before there is any light";
  GiveLight(120);
  EXPECT_TRUE(Now().HasClaims());
  EXPECT_EQ(Now().ClaimableRewards(), (std::vector<std::string>{"BP_S01_01", "BP_S01_02"}));
  const std::int64_t coins = Confirmed("coins");
  Await(Seasons->Claim(Now().ClaimableRewards()));
  EXPECT_EQ(Confirmed("coins"), coins + 100);
  EXPECT_FALSE(Now().HasClaims());
  EXPECT_TRUE(IsRefused(Seasons->Claim({"BP_S01_01"})));
  EXPECT_TRUE(IsRefused(Seasons->Claim({"BP_S01_02_Premium"}))) << "that side is closed";
  Give({}, {{"bp_s01_premium", 1}});
  Await(Seasons->Claim({"BP_S01_02_Premium"}));
  EXPECT_TRUE(Seasons->HasPremiumBattlePass());
  EXPECT_EQ(Now().ClaimableRewards(), (std::vector<std::string>{"BP_S01_01_Premium"}));
}

TEST_F(Season, AsksForNoVideoWhereThePlayerGetsNone) {
  GiveLight(12 * 120);
  // 12 * 120 light reaches level 13. Its gift is claimable for the player of 12, who gets no
  // videos, but not for the one of 30.
  for (const auto& [age, isFree] : {std::pair(30, 0), {12, 1}}) {
    TestVideos::Provide(Game, {}, age);
    EXPECT_EQ(std::ranges::count(Now().ClaimableRewards(), "BP_S01_13"), isFree) << age;
  }
}

TEST_F(Season, AnEndedOneCanBeFinishedLater) {
  GiveLight(130);
  EXPECT_GT(Seasons->SecondsLeft(), 27 * services::Day);
  Seasons->SetIntroPopupShown();
  PassDays(28);
  EXPECT_EQ(State(), "BP_S02 1, 0");
  EXPECT_FALSE(Seasons->IsIntroPopupShown());
  EXPECT_TRUE(Seasons->AreTherePastSeasons());
  // Light goes to the chosen season though it has ended: 10 and 20 make 30. The choice must
  // outlast a restart.
  Seasons->SetActiveBattlePass("BP_S01");
  GiveLight(20);
  EXPECT_EQ(State(), "BP_S01 2, 30");
  Game.Run(1);
  Restart();
  EXPECT_EQ(State(), "BP_S01 2, 30");
  Seasons->SetActiveBattlePass("BP_S02");
  EXPECT_EQ(State(), "BP_S02 1, 0");
  // Eleven steps of 28 days lead from the second season to the thirteenth, which stays active
  // after its end and still takes light.
  for (int season = 3; season <= 13; ++season) PassDays(28);
  EXPECT_GT(Seasons->SecondsLeft(), 0);
  PassDays(29);  // there is no fourteenth day's content yet
  EXPECT_EQ(Seasons->SecondsLeft(), 0);
  GiveLight(10);
  EXPECT_EQ(State(), "BP_S13 1, 10");
}

TEST_F(Season, ANewOneRisesFromItsOwnFirstLevel) {
  GiveLight(7 * 120);
  Seasons->FinishedLevelUpAnimation();
  // The animation would now start from level 8 of the first season; were that carried over, the
  // rise in the second would begin at 8 instead of 1.
  GiveLight(30);  // not looked at before the season ends
  PassDays(28);
  GiveLight(9 * 120);
  EXPECT_EQ(State(), "BP_S02 10, 0");
  EXPECT_EQ(Seasons->PendingLevelUp()->Level, 1);
}

TEST_F(Season, WhoWasAwayForAYearFindsAllOfThem) {
  // 60 days are two seasons of 28 and 4 days more. The 380 days in all lie beyond 13 * 28 = 364,
  // so the last season stays.
  PassDays(60);
  EXPECT_EQ(State(), "BP_S03 1, 0");
  PassDays(320);
  EXPECT_EQ(State(), "BP_S13 1, 0");
  Seasons->SetActiveBattlePass("BP_S07");
  GiveLight(130);
  EXPECT_EQ(State(), "BP_S07 2, 10");
}

TEST_F(Season, LightBeyondTheLastStepIsLost) {
  // Leaves the first season 10 short of its last level, 20. Of the 30 given later 10 fit and 20
  // are lost; they must neither stay in the purse nor go over to the second season.
  GiveLight(19 * 120 - 10);
  PassDays(28);
  EXPECT_TRUE(Seasons->DoOthersHaveClaims());
  Seasons->SetActiveBattlePass("BP_S01");
  EXPECT_TRUE(Seasons->TakesLight(10));
  EXPECT_FALSE(Seasons->TakesLight(11));
  GiveLight(30);
  GiveLight(5);
  EXPECT_EQ(State(), "BP_S01 20, 0");
  EXPECT_EQ(Confirmed("bxp"), 0);
  Seasons->SetActiveBattlePass("BP_S02");
  EXPECT_EQ(State(), "BP_S02 1, 0");
}

TEST_F(Season, EndsWhileItsScreenIsOpenAndItsGiftsComeOnce) {
  GiveLight(120);
  Services().Register(Seasons.get());
  const auto rewards = MakeOwned<Rewards::ShownRewards>();
  Services().Register<Rewards::RewardsProcessor>(rewards.get());
  SceneObject& canvas = Game.Create("Canvas");
  canvas.Add<engine::Canvas>();
  player->ExposeGlobal();
  const SceneObject& screen = Instantiate(*assets->Find<SceneObject>("ui/views/battle_pass"), &canvas);
  Seasons->OnUpdated();  // fills the page
  Game.Run(3);
  const std::int64_t coins = Confirmed("coins");
  const SceneObject& all = *screen.Child("Foot/Row/ClaimAllButton");
  ASSERT_TRUE(all.ActiveInScene());
  Service().ClockAhead += 28 * services::Day;  // the season is over, but the game has not checked yet
  all.Find<engine::Button>()->Click();
  // A second click right after the first must not bring the 100 coins twice, although the claim
  // meets a season that has just ended.
  all.Find<engine::Button>()->Click();
  PassDays(0);
  Progression::ServerClock::SetServerTimeOffset(Service().ClockAhead);
  PassDays(0);
  EXPECT_EQ(Confirmed("coins"), coins + 100);
  EXPECT_EQ(Now().Id, "BP_S02");
  EXPECT_FALSE(Seasons->AllBattlePasses()[0].HasClaims());
}

struct SeasonScreen : WholeRun {
  // The order matters: the xp opens the season, and the rise must be pending before the view is
  // loaded, or the screen would have none to show.
  void OpenWithLight(std::int64_t amount) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(GrowsBy({{"xp", 330}})) << "its level opens the season";
    ASSERT_TRUE(Get({{"bxp", amount}}));
    ASSERT_TRUE(Comes([] { return Service<BackendBattlePassService>().PendingLevelUp().has_value(); }));
    Service<UI::UIManager>().LoadView(UI::ViewId::BattlePass);
    ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePass; }));
  }
};

TEST_F(SeasonScreen, BearsTouchesWhileNoSeasonIsThere) {
  ASSERT_TRUE(HubComes());
  Service<UI::UIManager>().LoadView(UI::ViewId::BattlePass);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePass; }));
  ASSERT_EQ(Service<BackendBattlePassService>().ActiveBattlePass(), nullptr);
  // No xp was given here, so there is no active season, and the press must leave the view where it
  // is.
  Press(*Service<UI::UIManager>().GetView(Top()), "Foot/Row/PremiumButton");
  EXPECT_EQ(Top(), UI::ViewId::BattlePass);
}

TEST_F(SeasonScreen, BeginsWithTheTrueLevelOnTheFirstVisit) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 330}})) << "its level opens the season";
  ASSERT_TRUE(Get({{"bxp", 5 * 120 + 7}}));
  ASSERT_TRUE(Comes([] { return Service<BackendBattlePassService>().PendingLevelUp().has_value(); }));
  Game.Run(0.5);
  scenes->FindByName("Season")->Child("Button")->Find<engine::Button>()->Click();
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePassIntroPopup; }));
  Press(*Service<UI::UIManager>().GetView(Top()), "Popup/ContinueButton");
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePass; }));
  std::set<std::string> said;
  for (const auto* const label : Screen().FindAllInChildren<engine::Label>()) said.insert(label->Text());
  EXPECT_TRUE(said.contains("7/120"));
}

TEST_F(SeasonScreen, FillsTheBarFromWhereThePlayerSawItLast) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 330}}));
  const auto grows = [] { return Service<BackendBattlePassService>().PendingLevelUp().has_value(); };
  // 150 are level 2 with 30 of 120, marked as seen. The next 60 make 90 of 120, so the bar goes
  // from 0.25 to 0.75.
  ASSERT_TRUE(Get({{"bxp", 120 + 30}}));
  ASSERT_TRUE(Comes(grows));
  Service<BackendBattlePassService>().FinishedLevelUpAnimation();
  ASSERT_TRUE(Get({{"bxp", 60}}));
  ASSERT_TRUE(Comes(grows));
  Service<UI::UIManager>().LoadView(UI::ViewId::BattlePass);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePass; }));
  const auto& bar = *Screen().Child("Page/Sheet/Banner/Progress/Fill")->Find<engine::Image>();
  EXPECT_LT(bar.FillAmount(), 0.5f);
  Game.Run(1);
  EXPECT_FLOAT_EQ(bar.FillAmount(), 0.75f);
}

TEST_F(SeasonScreen, ShowsTheFormerLevelBeforeTheNewOne) {
  OpenWithLight(2 * 120 + 10);
  const SceneObject& banner = *Screen().Child("Page/Sheet/Banner");
  const auto& level = *banner.Child("LevelText/Text")->Find<engine::Label>();
  EXPECT_EQ(level.Text(), "1");
  Game.Run(7);
  EXPECT_EQ(level.Text(), "3");
  EXPECT_EQ(banner.Child("ProgressText")->Find<engine::Label>()->Text(), "10/120");
}

TEST_F(SeasonScreen, GivesSeveralGiftsSideBySideAndShowsARefusedOneAgain) {
  OpenWithLight(2 * 120);
  Game.Run(7);
  // Clicks the gift and hands it back, so that its state can be read at once, before the game runs
  // on; an id that is not on the screen throws.
  const auto take = [](std::string_view id) -> Rewards::RewardsProgressBarElement& {
    for (auto* const gift : Screen().FindAllInChildren<Rewards::RewardsProgressBarElement>()) {
      if (gift->Id() != id) continue;
      gift->Owner().Child("ClaimButton")->Find<engine::Button>()->Click();
      return *gift;
    }
    throw NotFound(std::string(id));
  };
  using enum Rewards::RewardsProgressBarElementState;
  EXPECT_EQ(take("BP_S01_01").State(), Claimed);
  EXPECT_EQ(take("BP_S01_02").State(), Claimed);
  const auto gifts = [] { return Service<BackendBattlePassService>().ActiveBattlePass()->ClaimableRewards(); };
  ASSERT_TRUE(Comes([&] { return gifts() == std::vector<std::string>{"BP_S01_03"}; }));
  Game.Run(5);  // both have flown to their purses
  // The gift shows as claimed right after the click, and the refusal must take it back to
  // Unlocked.
  services::LocalService::Running()->RefuseRequests = 1;
  const auto& refused = take("BP_S01_03");
  EXPECT_EQ(refused.State(), Claimed);
  EXPECT_TRUE(Comes([&] { return refused.State() == Unlocked; }));
}

}  // namespace Vantor::BattlePass
