#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "game/names.h"

namespace Vantor::Notifications {

// The times at which one kind of notification is due, in seconds from now, in rising order.
struct TimeProvider {
  const char* NotificationId;  // id of the kind in live data
  std::vector<std::int64_t> (*Times)();
};
std::span<const TimeProvider> AllTimeProviders();

}  // namespace Vantor::Notifications
