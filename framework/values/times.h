/*
 * Converts dates to and from text and Unix seconds, and shortens time spans for display. Text that
 * is no date becomes the smallest date, which IsValid rejects because it accepts only dates after
 * the start of 1970.
 */
#pragma once
#include <string>

#include "engine/text/date_time.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct DateTimeHelper {
  static constexpr DateTime EpochDateTime{621'355'968'000'000'000, DateKind::Utc};  // the start of 1970
  static std::int64_t GetUnixTime() { return (DateTime::UtcNow() - EpochDateTime).Ticks() / TimeSpan::TicksPerSecond; }
  // The smallest date when the text is no date.
  static DateTime FromRoundTripString(std::string_view text) { return DateTime::Parse(text).value_or(DateTime()); }
};

struct DateTimeExtensions {
  static bool IsValid(DateTime date) { return date > DateTimeHelper::EpochDateTime; }
  static std::string ToRoundTripString(DateTime date) { return date.ToString(); }
};

struct TimeSpanExtensions {
  static std::string GetCountDownString(TimeSpan time) {  // "3 days", "47h 59m", "5m 30s", "59s"
    // The units are tested from the largest down and the first match wins. Days start at 2, so a
    // span of 1 day and 23 hours falls through to the next line and shows 24 + 23 = 47 hours.
    if (time.TotalDays() >= 2) return Format("{0:0} days", time.Days());
    if (time.TotalHours() >= 1) return Format("{0:0}h {1:0}m", time.Days() * 24 + time.Hours(), time.Minutes());
    if (time.TotalMinutes() >= 1) return Format("{0:0}m {1:0}s", time.Minutes(), time.Seconds());
    return Format("{0:0}s", time.Seconds());
  }
};

}  // namespace Ostrel::Nembra::Utilities
