#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "game/names.h"

namespace Vantor::Notifications {

// When something is worth a notification: seconds from now, the nearest first.
struct TimeProvider {
  const char* NotificationId;  // as live data names it
  std::vector<std::int64_t> (*Times)();
};
std::span<const TimeProvider> AllTimeProviders();

}  // namespace Vantor::Notifications
