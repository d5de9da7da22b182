#pragma once
#include <cstdint>

#include "engine/text/date_time.h"
#include "game/names.h"

namespace Vantor::Progression {

// The backend's idea of the time: the device's own clock and what that one is wrong by.
class ServerClock {
 public:
  static std::int64_t CurrentTime();  // whole Unix seconds
  static DateTime CurrentDateTime();  // UTC
  static std::int64_t ServerTimeOffset();
  static void SetServerTimeOffset(std::int64_t seconds);  // server minus device

 private:
  std::int64_t offset_ = 0;
};
inline constinit ServerClock* serverClock = nullptr;

}  // namespace Vantor::Progression
