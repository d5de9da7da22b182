/*
 * Checks what whole runs report to analytics. Each test has a recording service registered, brings
 * a run or an earning about and compares what was recorded. The journal of ReportsOfARun keeps a
 * line for each event in order, which shows repeats, while RecordedAnalytics keeps the latest
 * parameters by event name, which shows the details.
 */
#include "engine/objects/world.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/will_earn_currency_data.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/track/runner/score_keeper.h"
#include "run/flow/recorded_analytics.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

struct ReportsOfARun : WholeRun {
  // Writes an event as its name, followed by its reason or cause of death if it has one, as in
  // "end_run: Closed Game".
  struct Journal final : Analytics::IAnalyticsService {
    void SetUserProperty(std::string_view, std::string_view) override {}
    void LogEvent(const Analytics::AnalyticsEvent& event) override {
      std::string line = event.EventName();
      for (const auto& [name, value] : event.GetEventParams())
        if (name == "reason" || name == "death_cause") line += ": " + value;
      Lines.push_back(line);
    }
    std::vector<std::string> Lines;
  };
  void SetUp() override {
    WholeRun::SetUp();
    Analytics::AnalyticsServiceManager::RegisterService(Told);
  }
  const std::shared_ptr<Journal> Told = std::make_shared<Journal>();
};

TEST_F(ReportsOfARun, TellThatThePlayerHasClosedTheGame) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  Told->Lines.clear();
  world->RaiseQuit();
  // Other events may come with the quit. The prefix keeps both the summary and end_run itself, and
  // their order is checked too.
  std::erase_if(Told->Lines, [](const std::string& line) { return !line.starts_with("end_run"); });
  EXPECT_THAT(Told->Lines, testing::ElementsAre("end_run_death_summary: Closed Game", "end_run: Closed Game"));
}

// The run has ended 0.1 s before the game is closed. Closing must neither report the end a second
// time nor turn its reason into "Closed Game".
TEST_F(ReportsOfARun, TellOnceOfARunThatIsClosedRightBeforeItsResult) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Told->Lines.clear();
  RunnerGameLifetime::Active()->EndGame();
  Game.Run(0.1);
  world->RaiseQuit();
  std::erase_if(Told->Lines, [](const std::string& line) { return !line.starts_with("end_run"); });
  EXPECT_THAT(Told->Lines, testing::ElementsAre("end_run_death_summary: exited run", "end_run: exited run"));
}

TEST_F(ReportsOfARun, TellThatAnUnknownGuardHasBeatenTheRunner) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // The tags tell of an enemy's blow, but "Test" names no guard, so the report has to fall back on
  // "Unknown Enemy".
  Runner().TakeDamage(Damage(1, {DamageTags::LethalTag, DamageTags::EnemyMeleeTag}, "Test"));
  EXPECT_TRUE(Comes([this] { return std::ranges::count(Told->Lines, "end_run: Unknown Enemy") == 1; }));
}

TEST_F(ReportsOfARun, TellOfTheThirdRunOnAPlayersFirstDayOnce) {
  for (int run = 1; run <= 4; ++run) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(RunComes());
    // The journal is not cleared between the runs, so this counts over all of them: 0, 0, 1, 1. A
    // second report in the fourth run would give 2.
    EXPECT_EQ(std::ranges::count(Told->Lines, "mkt_d0_run_3_times"), run >= 3 ? 1 : 0) << "run " << run;
    RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(1);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
}

TEST_F(WholeRun, ReportsHowTheRunnerGotUpAndTheLastScore) {
  const auto told = std::make_shared<RecordedAnalytics>();
  Analytics::AnalyticsServiceManager::RegisterService(told);
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  // If the event has not come, the brackets add an empty entry and the comparison fails with a
  // readable message.
  EXPECT_EQ(told->Events["save_me"]["revive_type"], "Free");
  EXPECT_EQ(told->Events["save_me"]["death_reason"], "Test");

  Service<ScoreKeeper>().UpdateScore(MetricType::Enemies, 150);  // at the moment when the pause begins
  // Read after the change and before the pause, with no frame between, so the report must hold the
  // very latest score.
  const int score = Service<ScoreKeeper>().CurrentScore;
  View<UI::RunnerPawnHUD>()->GamePaused();
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
  Press(*View<UI::PauseMenu>(), "PausePanel/Others/EndRunButton");
  Press(*View<UI::PauseMenu>(), "ComfirmExitPopup/Buttons/Confirm");
  ASSERT_TRUE(ResultComes());
  // The result may be on screen before the event is told, so it is awaited; looking it up at once
  // with brackets would create it.
  ASSERT_TRUE(Comes([&] { return told->Events.contains("end_run"); }));
  EXPECT_EQ(told->Events["end_run"]["score"], std::to_string(score));
  EXPECT_EQ(told->Events["end_run"]["reason"], "End Run Button");
}

TEST_F(WholeRun, ReportsItsExperienceThoughLevelsHaveTakenItFromThePurse) {
  const auto told = std::make_shared<RecordedAnalytics>();
  Analytics::AnalyticsServiceManager::RegisterService(told);
  ASSERT_TRUE(HubComes());
  LetEarningFly("xp", 7, Screen(), Analytics::EconomyTransactionSource::RunEnd);
  Game.Frames(2);
  // Seven is the amount earned. A balance read after a level had taken its share would be lower.
  EXPECT_EQ(told->Events["currency_earn"]["new_balance"], "7");
}

TEST_F(WholeRun, TellsHowFarANewPlayerComes) {
  const auto told = std::make_shared<RecordedAnalytics>();
  Analytics::AnalyticsServiceManager::RegisterService(told);
  const std::vector<std::string> expected[] = {
      {"end_of_run_screen", "die_in_first_run", "first_end_run_screen", "hit_continue_end_first_run"},
      {"start_second_run", "second_end_run_screen", "hit_continue_end_second_run"}};
  for (const auto& steps : expected) {
    ASSERT_TRUE(HubComes());
    // The address equals the start of the array in the first round only, so the value is 0 for the
    // first run and 1 for the second.
    CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("firstRunFTUE", &steps == expected ? 0 : 1);
    // Drops the steps told up to here, so that the list holds only those from the start of the run
    // to the way back from its result.
    told->Steps.clear();
    ASSERT_TRUE(RunComes());
    RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(1);
    Press(*View<UI::EndGameView>(), "MenuButton");
    ASSERT_TRUE(Comes([] { return !View<UI::EndGameView>(); }));
    EXPECT_EQ(told->Steps, steps);
  }
}

}  // namespace
}  // namespace Vantor
