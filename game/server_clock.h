#pragma once
#include <cstdint>
#include <optional>

#include "engine/text/date_time.h"
#include "game/names.h"

namespace Vantor::Progression {

inline constexpr std::int64_t SecondsPerDay = 86400;

// The backend's time, estimated between its answers by a steady clock: changes of the device's clock have no effect,
// and the time never runs backwards.
class ServerClock {
 public:
  static std::int64_t CurrentTime();  // whole Unix seconds
  static DateTime CurrentDateTime();  // UTC
  static std::int64_t ServerTimeOffset();
  static void SetServerTimeOffset(std::int64_t seconds);  // backend's time minus the device's
  static void SetServerTime(DateTime now);

 private:
  std::optional<TimeSpan> offset_;  // nothing until the first answer of the backend
  std::optional<TimeSpan> latest_;  // the offset by the latest answer alone
};
inline constinit ServerClock* serverClock = nullptr;

}  // namespace Vantor::Progression
