#pragma once
#include <cstdint>
#include <optional>

#include "engine/text/date_time.h"
#include "game/names.h"

namespace Vantor::Progression {

// The backend's idea of the time, also between its answers. A device clock that is turned changes nothing, and it never
// goes back.
class ServerClock {
 public:
  static std::int64_t CurrentTime();  // whole Unix seconds
  static DateTime CurrentDateTime();  // UTC
  static std::int64_t ServerTimeOffset();
  static void SetServerTimeOffset(std::int64_t seconds);  // server minus device
  static void HearServerTime(DateTime now);

 private:
  std::optional<TimeSpan> offset_;  // none: nobody has answered yet
};
inline constinit ServerClock* serverClock = nullptr;

}  // namespace Vantor::Progression
