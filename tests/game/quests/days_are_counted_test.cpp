/*
 * Leaves a game open while the days pass, and checks that a season's login quest holds only the
 * days of that season.
 */
#include "game/account/records/custom_meta_data_system.h"
#include "game/server_clock.h"
#include "run/flow/whole_run.h"
#include "services/backend/achievements_system.h"
#include "services/local/local_service.h"

namespace Vantor::Quests {
namespace {

struct GameLeftOpen : WholeRun {
  void ComesBackAfter(int days) {
    const std::int64_t seconds = days * 86'400LL;
    // The backend's clock and the game's offset move by the same seconds, or the two would
    // disagree about the day.
    LocalService::Running()->ClockAhead += seconds;
    Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + seconds);
    for (const bool looks : {false, true}) world->RaiseFocus(looks);
    Game.Run(8);  // quests check every 5 s for a new day
  }
};

TEST_F(GameLeftOpen, CountsTheFirstDayOfASeason) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 400}}));  // opens the season
  CustomMetaData::CustomMetaDataSystem::Instance()->DailyQuests().HasCompletedFtue = true;
  Game.Run(8);
  ComesBackAfter(55);
  // 56 days have now passed since the start, yet the quest may hold just one.
  ComesBackAfter(1);
  const auto& all = Service<AchievementsSystem>().All();
  const auto quest = std::ranges::find(all, "bells_0_DailyLoginStreak", &services::Achievement::Id);
  ASSERT_NE(quest, all.end());
  EXPECT_EQ(quest->Count, 1);
}

}  // namespace
}  // namespace Vantor::Quests
