/*
 * Checks that dates and time spans survive the way from text to value and back, and that malformed
 * or impossible ones are refused. Parse returns an empty result for those, so the tests check it
 * before using the value.
 */
#include "engine/text/date_time.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "engine/text/format.h"

using namespace engine;

TEST(DateTime, ReadsItsOwnTextInEveryKind) {
  ::setenv("TZ", "Europe/Paris", 1);
  ::tzset();
  // The ending decides the kind: Z is UTC, an offset is local time and no ending leaves it open.
  // +02:00 comes back unchanged because the time zone set above has summer time in July.
  for (const char* text : {"2026-12-18T07:30:45.1234567Z", "2026-07-18T07:30:45.0000000+02:00",
                           "0001-01-01T00:00:00.0000000", "2024-02-29T23:59:59.9999999"}) {
    const auto time = DateTime::Parse(text);
    ASSERT_TRUE(time) << text;
    EXPECT_EQ(time->ToString(), text);
  }
  EXPECT_EQ(DateTime::Parse("2026-12-18T08:30:45+01:00")->UnixSeconds(),
            DateTime::Parse("2026-12-18T07:30:45Z")->UnixSeconds());
  ::unsetenv("TZ");
  ::tzset();
  // 2026 is no leap year, so it has no 29 February; hours end at 23, seconds are required after a
  // time, and years begin at 1.
  for (const char* odd : {"", "2026-02-29", "2026-13-01", "2026-12-18T24:00:00", "2026-12-18T07:30",
                          "2026-12-18T07:30:45X", "0000-01-01"}) {
    EXPECT_FALSE(DateTime::Parse(odd)) << odd;
  }
}

TEST(DateTime, KnowsTheCalendar) {
  const DateTime time(2026, 12, 18, 7, 30, 45, DateKind::Utc);
  EXPECT_EQ(time.UnixSeconds(), 1797579045);
  EXPECT_EQ(DateTime::FromUnixSeconds(1797579045), time);
  // Days count from Sunday as 0, so 5 is a Friday.
  EXPECT_EQ(time.DayOfWeek(), 5);
  EXPECT_EQ(time.ToString("yyyyMMddTHHmmssZ"), "20261218T073045Z");
  EXPECT_EQ((time + TimeSpan::FromSeconds(0.25)).ToString("yyyy-MM-ddTHH:mm:ss.fffZ"), "2026-12-18T07:30:45.250Z");
  EXPECT_EQ((time + TimeSpan::FromDays(14)).Date(), DateTime(2027, 1, 1));
  EXPECT_EQ(DateTime().Year(), 1);
}

TEST(TimeSpan, ReadsAndWritesClockTexts) {
  // A lone number means days, so "7" is 7 * 86400 = 604800 seconds, and two parts are hours and
  // minutes, so "12:30" is 45000. The full form writes a fraction with seven digits, the brief one
  // drops its trailing zeros.
  const struct {
    const char* text;
    double seconds;
    const char *full, *brief;
  } cases[] = {
      {"12:30", 45000, "12:30:00", "12:30:00"},         {"1.02:03:04.5", 93784.5, "1.02:03:04.5000000", "1:2:03:04.5"},
      {"1:02:03:04", 93784, "1.02:03:04", "1:2:03:04"}, {"-00:00:01", -1, "-00:00:01", "-0:00:01"},
      {"7", 604800, "7.00:00:00", "7:0:00:00"},
  };
  for (const auto& c : cases) {
    const auto span = TimeSpan::Parse(c.text);
    ASSERT_TRUE(span) << c.text;
    EXPECT_EQ(span->TotalSeconds(), c.seconds) << c.text;
    EXPECT_EQ(Format("{0} {0:g}", *span), std::string(c.full) + " " + c.brief);
  }
  for (const char* odd : {"", "24:00:00", "1:60", "a", "1:2:3:4:5", "1.", "1:"})
    EXPECT_FALSE(TimeSpan::Parse(odd)) << odd;
}
