#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A length of time in steps of 100 ns.
class TimeSpan {
 public:
  static constexpr std::int64_t TicksPerSecond = 10'000'000;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(std::int64_t ticks) : ticks_(ticks) {}
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
  // "12:30", "12:30:15", "1.12:30:15.5"; the days may also end with a colon.
  static std::optional<TimeSpan> Parse(std::string_view text);

  constexpr std::int64_t Ticks() const { return ticks_; }
  double TotalSeconds() const { return static_cast<double>(ticks_) / TicksPerSecond; }
  double TotalMinutes() const { return TotalSeconds() / 60; }
  double TotalHours() const { return TotalSeconds() / 3600; }
  double TotalDays() const { return TotalSeconds() / 86400; }
  // The parts that a clock shows, cut toward zero and negative with the span.
  constexpr int Days() const { return static_cast<int>(ticks_ / TicksPerSecond / 86400); }
  constexpr int Hours() const { return static_cast<int>(ticks_ / TicksPerSecond / 3600 % 24); }
  constexpr int Minutes() const { return static_cast<int>(ticks_ / TicksPerSecond / 60 % 60); }
  constexpr int Seconds() const { return static_cast<int>(ticks_ / TicksPerSecond % 60); }
  constexpr int Milliseconds() const { return static_cast<int>(ticks_ / 10'000 % 1000); }

  // "1.02:03:04.5000000"; with the pattern "g" the short form "1:2:03:04.5".
  std::string ToString(std::string_view pattern = {}) const;

  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks_ + b.ticks_); }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks_ - b.ticks_); }
  friend constexpr TimeSpan operator-(TimeSpan a) { return TimeSpan(-a.ticks_); }

 private:
  std::int64_t ticks_ = 0;
};

enum class DateKind { Unspecified, Utc, Local };

// A moment: steps of 100 ns since the start of year 1. DateTime() is the smallest and means "did not parse" in stored
// data.
class DateTime {
 public:
  constexpr DateTime() = default;
  constexpr explicit DateTime(std::int64_t ticks, DateKind kind = DateKind::Unspecified) : ticks_(ticks), kind_(kind) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateKind kind = DateKind::Unspecified);

  static DateTime UtcNow();
  // Like UtcNow, but unaffected when the device's clock is changed while the program runs.
  static DateTime SteadyUtcNow();
  static DateTime FromUnixSeconds(double seconds);  // a time in UTC
  // The round-trip form, with fewer decimals or none, or the date alone. Keeps the kind that the text states.
  static std::optional<DateTime> Parse(std::string_view text);

  constexpr std::int64_t Ticks() const { return ticks_; }
  constexpr DateKind Kind() const { return kind_; }
  double UnixSeconds() const;  // a local time is converted first
  DateTime ToUtc() const;  // an unspecified time is taken as local
  DateTime ToLocal() const;  // an unspecified time is taken as UTC

  int Year() const;
  int Month() const;  // 1 to 12
  int Day() const;  // 1 to 31
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  int DayOfWeek() const;  // 0 is Sunday
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(ticks_ % (86400 * TimeSpan::TicksPerSecond)); }
  constexpr DateTime Date() const { return DateTime(ticks_ - TimeOfDay().Ticks(), kind_); }

  // The round-trip text "2026-12-18T07:30:45.0000000Z": a local time ends with its offset, an unspecified one with
  // nothing. Patterns are made of yyyy, MM, dd, HH, mm, ss, f to fffffff; all else stands for itself.
  std::string ToString(std::string_view pattern = {}) const;

  // Compares the ticks alone. Times of two kinds must be converted first.
  friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ticks_ <=> b.ticks_; }
  friend constexpr bool operator==(DateTime a, DateTime b) { return a.ticks_ == b.ticks_; }
  friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return DateTime(a.ticks_ + b.Ticks(), a.kind_); }
  friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return DateTime(a.ticks_ - b.Ticks(), a.kind_); }
  friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.ticks_ - b.ticks_); }

 private:
  std::int64_t ticks_ = 0;
  DateKind kind_ = DateKind::Unspecified;
};

}  // namespace engine
