/*
 * Checks how a login changes the stored streak, and that the server clock withstands a single
 * wrong answer. CheckLogin compares the record's last day with the clock's current one, updates
 * the record in place and tells the change by an event, which the test receives after EndFrame.
 */
#include "game/account/records/daily_login_streak.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/game_events.h"
#include "game/server_clock.h"

namespace Vantor::Progression {
namespace {

TEST(DailyLoginStreak, CountsDaysInARow) {
  TestGame game;
  auto& records = game.Add<CustomMetaData::CustomMetaDataSystem>();
  auto& record = records.DailyLoginStreak();
  ServerClock::SetServerTimeOffset(20 * 86400);  // the device's clock is behind
  // Division into whole days drops the time of day, so two logins are compared by date and not by
  // hours passed.
  const std::int64_t day = 86400, today = ServerClock::CurrentTime() / day;
  float told = 0;
  GameEventSystem::ListenFor(MetaGameEvents::DailyLoginStreak, [&](const IGameEventData* data) {
    told = dynamic_cast<const IGameEventData::IValueProvider&>(*data).ValueChange();
  });
  // The streak grows only after exactly one day. RecentDays moves up one bit per day passed and
  // sets the lowest for today: after two days, 0b1 becomes 0b101. The same-day case must stay
  // first, since told is not set back between cases.
  const struct {
    std::int64_t LastDay;  // days ago; negative: in the future, from a wrong clock
    int Before, After;
    unsigned RecentDays;
  } cases[] = {{0, 3, 3, 0b1}, {1, 3, 4, 0b11}, {2, 3, 1, 0b101}, {-1, 3, 1, 0b1}};
  EXPECT_TRUE(DailyLoginStreak::IsFirstDay());
  DailyLoginStreak::CheckLogin();
  EXPECT_EQ(DailyLoginStreak::CurrentStreak(), 1);
  EXPECT_TRUE(DailyLoginStreak::IsFirstDay());
  for (const auto& c : cases) {
    SCOPED_TRACE(c.LastDay);
    // The second time, nine days ago, is why IsFirstDay is false below even when the streak starts
    // over at 1.
    record = {(today - c.LastDay) * day, (today - 9) * day, c.Before, 1};
    DailyLoginStreak::CheckLogin();
    GameEventSystem::Inst().EndFrame();
    EXPECT_EQ(record.CurrentStreak, c.After);
    EXPECT_EQ(record.RecentDays, c.RecentDays);
    EXPECT_EQ(record.LastLoginTimestamp, today * day);
    EXPECT_EQ(told, c.LastDay == 0 ? 0 : 1);
    EXPECT_FALSE(DailyLoginStreak::IsFirstDay());
  }
}

// A proxy or a faulty clock may tell another time once. It must not cost a login streak.
TEST(ServerClock, IgnoresATimeThatOnlyOneAnswerTells) {
  TestGame game;
  const DateTime now = DateTime::SteadyUtcNow();
  // The middle answer is three days ahead and stands alone, so the clock must stay within a minute
  // of now throughout.
  for (const double days : {0, 3, 0}) {
    ServerClock::SetServerTime(now + TimeSpan::FromDays(days));
    EXPECT_NEAR(ServerClock::CurrentDateTime().UnixSeconds(), now.UnixSeconds(), 60);
  }
}

}  // namespace
}  // namespace Vantor::Progression
