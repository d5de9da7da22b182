#include "engine/text/date_time.h"

#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/text/format.h"
#include "engine/text/numbers.h"

namespace engine {

namespace {

constexpr std::int64_t PerSecond = TimeSpan::TicksPerSecond, PerDay = 86400 * PerSecond;
constexpr std::int64_t UnixStart = 719'162 * PerDay;  // 1970

std::chrono::year_month_day Calendar(DateTime time) {
  return std::chrono::sys_days(std::chrono::days((time.Ticks() - UnixStart - time.TimeOfDay().Ticks()) / PerDay));
}

// Ticks by which the device's local time is ahead of UTC at that moment.
std::int64_t LocalOffset(std::int64_t utcTicks) {
  const std::time_t seconds = (utcTicks - UnixStart) / PerSecond;
  std::tm local{};
  return localtime_r(&seconds, &local) ? local.tm_gmtoff / 60 * 60 * PerSecond : 0;
}

// Takes a run of digits off the text; nothing when there are fewer than `least` or more than `most`.
std::optional<int> TakeDigits(std::string_view& text, std::size_t least, std::size_t most) {
  const std::size_t count = std::min(text.find_first_not_of("0123456789"), text.size());
  if (count < least || count > most) return {};
  const auto value = ParseNumber<int>(text.substr(0, count));
  text.remove_prefix(count);
  return value;
}
bool Take(std::string_view& text, char wanted) {
  if (text.empty() || text[0] != wanted) return false;
  text.remove_prefix(1);
  return true;
}
// ".25" in ticks; 0 when there is no fraction.
std::optional<std::int64_t> TakeFraction(std::string_view& text) {
  if (!Take(text, '.')) return 0;
  const std::size_t before = text.size();
  const auto value = TakeDigits(text, 1, 7);
  if (!value) return {};
  std::int64_t ticks = *value;
  for (std::size_t digits = before - text.size(); digits < 7; ++digits) ticks *= 10;
  return ticks;
}

}  // namespace

// ---- TimeSpan ----

TimeSpan TimeSpan::FromSeconds(double seconds) { return TimeSpan(ToInt64(RoundHalfToEven(seconds * TicksPerSecond))); }

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
  const bool negative = Take(text, '-');
  std::int64_t parts[4] = {};  // days, hours, minutes, seconds
  int count = 0;
  bool days = false;
  do {
    const auto part = TakeDigits(text, 1, 8);
    if (!part || count == 4) return {};
    parts[count++] = *part;
    if (count == 1 && Take(text, '.')) {
      days = true;
      continue;
    }
    if (!Take(text, ':')) break;
  } while (true);
  const auto fraction = TakeFraction(text);
  if (!fraction || !text.empty()) return {};

  if (count == 1) {  // days alone
    days = true;
  } else if (!days && count < 4) {
    for (int i = 3; i > 0; --i) parts[i] = parts[i - 1];
    parts[0] = 0;
  }
  if (parts[1] > 23 || parts[2] > 59 || parts[3] > 59) return {};
  const std::int64_t ticks = parts[0] * PerDay + (parts[1] * 3600 + parts[2] * 60 + parts[3]) * PerSecond + *fraction;
  return TimeSpan(negative ? -ticks : ticks);
}

std::string TimeSpan::ToString(std::string_view pattern) const {
  const TimeSpan size(ticks_ < 0 ? -ticks_ : ticks_);
  const std::int64_t fraction = size.ticks_ % TicksPerSecond;
  const bool brief = pattern == "g";
  std::string text = ticks_ < 0 ? "-" : "";
  if (size.Days() > 0) text += Format(brief ? "{0}:" : "{0}.", size.Days());
  text += Format(brief ? "{0}:{1:00}:{2:00}" : "{0:00}:{1:00}:{2:00}", size.Hours(), size.Minutes(), size.Seconds());
  if (fraction > 0) {
    text += Format(".{0:0000000}", fraction);
    if (brief) text.erase(text.find_last_not_of('0') + 1);
  }
  return text;
}

// ---- DateTime ----

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateKind kind) : kind_(kind) {
  const std::chrono::sys_days date = std::chrono::year(year) / month / day;
  ticks_ = UnixStart + date.time_since_epoch().count() * PerDay + (hour * 3600 + minute * 60 + second) * PerSecond;
}

DateTime DateTime::UtcNow() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime(UnixStart + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100, DateKind::Utc);
}

// Time since boot also counts while the device sleeps, which no clock of the standard library does.
static TimeSpan SinceDeviceStarted() {
  timespec passed{};
  ::clock_gettime(CLOCK_BOOTTIME, &passed);
  return TimeSpan(passed.tv_sec * TimeSpan::TicksPerSecond + passed.tv_nsec / 100);
}
DateTime DateTime::SteadyUtcNow() {
  static const DateTime deviceStarted = UtcNow() - SinceDeviceStarted();
  return deviceStarted + SinceDeviceStarted();
}

DateTime DateTime::FromUnixSeconds(double seconds) {
  return DateTime(UnixStart, DateKind::Utc) + TimeSpan::FromSeconds(seconds);
}
double DateTime::UnixSeconds() const { return TimeSpan(ToUtc().ticks_ - UnixStart).TotalSeconds(); }

DateTime DateTime::ToUtc() const {
  if (kind_ == DateKind::Utc) return *this;
  return DateTime(ticks_ - LocalOffset(ticks_ - LocalOffset(ticks_)), DateKind::Utc);
}
DateTime DateTime::ToLocal() const {
  return kind_ == DateKind::Local ? *this : DateTime(ticks_ + LocalOffset(ticks_), DateKind::Local);
}

int DateTime::Year() const { return static_cast<int>(Calendar(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(*this).day())); }
int DateTime::DayOfWeek() const { return static_cast<int>((ticks_ / PerDay + 1) % 7); }

std::string DateTime::ToString(std::string_view pattern) const {
  if (pattern.empty()) {
    std::string text = ToString("yyyy-MM-ddTHH:mm:ss.fffffff");
    if (kind_ == DateKind::Utc) text += 'Z';
    if (kind_ == DateKind::Local) {
      const TimeSpan offset(ticks_ - ToUtc().Ticks());
      text += offset < TimeSpan() ? '-' : '+';
      text += Format("{0:00}:{1:00}", std::abs(offset.Hours()), std::abs(offset.Minutes()));
    }
    return text;
  }
  std::string text;
  while (!pattern.empty()) {
    const char letter = pattern[0];
    const std::size_t run = std::min(pattern.find_first_not_of(letter), pattern.size());
    const auto append = [&](std::int64_t value) { text += Format("{0:" + std::string(run, '0') + "}", value); };
    switch (letter) {
      case 'y': append(run == 2 ? Year() % 100 : Year()); break;
      case 'M': append(Month()); break;
      case 'd': append(Day()); break;
      case 'H': append(Hour()); break;
      case 'm': append(Minute()); break;
      case 's': append(Second()); break;
      case 'f': text += Format("{0:0000000}", ticks_ % TimeSpan::TicksPerSecond).substr(0, run); break;
      default: text += pattern.substr(0, run);
    }
    pattern.remove_prefix(run);
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  const auto year = TakeDigits(text, 4, 4);
  const auto month = year && Take(text, '-') ? TakeDigits(text, 2, 2) : std::nullopt;
  const auto day = month && Take(text, '-') ? TakeDigits(text, 2, 2) : std::nullopt;
  if (!day || !(std::chrono::year(*year) / *month / *day).ok() || *year == 0) return {};
  DateTime time(*year, *month, *day);
  if (text.empty()) return time;

  const auto hour = Take(text, 'T') || Take(text, ' ') ? TakeDigits(text, 2, 2) : std::nullopt;
  const auto minute = hour && Take(text, ':') ? TakeDigits(text, 2, 2) : std::nullopt;
  const auto second = minute && Take(text, ':') ? TakeDigits(text, 2, 2) : std::nullopt;
  const auto fraction = second ? TakeFraction(text) : std::nullopt;
  if (!fraction || *hour > 23 || *minute > 59 || *second > 59) return {};
  time.ticks_ += (*hour * 3600 + *minute * 60 + *second) * PerSecond + *fraction;
  if (text.empty()) return time;
  if (text == "Z") return DateTime(time.ticks_, DateKind::Utc);

  const int sign = Take(text, '+') ? 1 : Take(text, '-') ? -1 : 0;
  const auto hours = sign ? TakeDigits(text, 2, 2) : std::nullopt;
  const auto minutes = hours && Take(text, ':') ? TakeDigits(text, 2, 2) : std::nullopt;
  if (!minutes || !text.empty()) return {};
  return DateTime(time.ticks_ - sign * (*hours * 60 + *minutes) * 60 * PerSecond, DateKind::Utc).ToLocal();
}

}  // namespace engine
