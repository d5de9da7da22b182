#include "engine/objects/world.h"
#include "game/analytics/analytics_event.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

struct ReportsOfARun : WholeRun {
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
    Analytics::AnalyticsServiceManager::Instance().RegisterService(Told);
  }
  const std::shared_ptr<Journal> Told = std::make_shared<Journal>();
};

TEST_F(ReportsOfARun, TellThatThePlayerHasClosedTheGame) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  Told->Lines.clear();
  world->TellQuit();
  std::erase_if(Told->Lines, [](const std::string& line) { return !line.starts_with("end_run"); });
  EXPECT_THAT(Told->Lines, testing::ElementsAre("end_run_death_summary: Closed Game", "end_run: Closed Game"));
}

TEST_F(ReportsOfARun, TellOfTheThirdRunOnAPlayersFirstDayOnce) {
  for (int run = 1; run <= 4; ++run) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(RunComes());
    EXPECT_EQ(std::ranges::count(Told->Lines, "mkt_d0_run_3_times"), run >= 3 ? 1 : 0) << "run " << run;
    RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(1);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
}

}  // namespace
}  // namespace Vantor
