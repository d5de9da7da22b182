/*
 * Counts at most one login per day of the server's clock and keeps the streak in the login record.
 * CheckLogin compares the last counted day with today, updates the record, marks it for saving and
 * reports the streak as a game event. It needs the CustomMetaDataSystem instance, and the record
 * is empty until that is synced.
 */
#include "game/account/records/daily_login_streak.h"

#include "engine/log/log.h"
#include "framework/events/game_event_system.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/game_events.h"
#include "game/server_clock.h"

namespace Vantor::Progression {

using CustomMetaData::CustomMetaDataSystem;

static std::int64_t Today() { return ServerClock::CurrentTime() / SecondsPerDay; }
static CustomMetaData::DailyLoginStreakPersistentData& Record() {
  return CustomMetaDataSystem::Instance()->DailyLoginStreak();
}

bool DailyLoginStreak::HasCountedToday() { return Record().LastLoginTimestamp / SecondsPerDay == Today(); }

static void ReportStreak(float change) {
  GameEventSystem::Report(MetaGameEvents::DailyLoginStreak, change, static_cast<float>(Record().CurrentStreak));
}

void DailyLoginStreak::CheckLogin() {
  // A repeated check still reports the streak, with a change of 0.
  if (HasCountedToday()) return ReportStreak(0);
  auto& record = Record();
  const std::int64_t today = Today(), last = record.LastLoginTimestamp / SecondsPerDay;
  // With day 100 counted last and a streak of 4, day 101 gives 5 and day 103 gives 1.
  record.CurrentStreak = last == today - 1 ? record.CurrentStreak + 1 : 1;
  // Bit 0 stands for today.
  record.RecentDays = record.RecentDaysAt(today - last) | 1;
  // Tests the old timestamp, so it must run before today's is stored below.
  if (record.LastLoginTimestamp < 1) {
    record.FirstLoginTimestamp = today * SecondsPerDay;
  } else {
    const TimeSpan installed = ServerClock::CurrentDateTime().ToLocal().Date() -
                               DateTime::FromUnixSeconds(static_cast<double>(record.FirstLoginTimestamp));
    Analytics::AnalyticsServiceManager::SetUserProperty("days_since_install", std::to_string(installed.Days()));
  }
  record.LastLoginTimestamp = today * SecondsPerDay;
  CustomMetaDataSystem::Instance()->SaveDailyLoginStreak();
  ReportStreak(1);
  // Before the record is saved, so that the quests can store it in one step with what the login brings them.
  GameEventSystem::Inst().EndFrame();
}

int DailyLoginStreak::CurrentStreak() { return Record().CurrentStreak; }
bool DailyLoginStreak::IsFirstDay() {
  if (!CustomMetaDataSystem::Instance()) return false;
  // Also true before the first login is counted, so the answer does not depend on whether
  // CheckLogin has run.
  return Record().LastLoginTimestamp < 1 || Record().FirstLoginTimestamp / SecondsPerDay == Today();
}

}  // namespace Vantor::Progression
