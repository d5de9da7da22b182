#include "game/server_clock.h"

#include <algorithm>

#include "engine/text/numbers.h"

namespace Vantor::Progression {

std::int64_t ServerClock::ServerTimeOffset() {
  return serverClock->offset_.value_or(TimeSpan()).Ticks() / TimeSpan::TicksPerSecond;
}
void ServerClock::SetServerTimeOffset(std::int64_t seconds) {
  serverClock->offset_ = TimeSpan(seconds * TimeSpan::TicksPerSecond);
}

// Each answer arrives with a delay. The largest offset belongs to the shortest delay and is the most exact.
void ServerClock::SetServerTime(DateTime now) {
  const TimeSpan offset = now - DateTime::SteadyUtcNow();
  serverClock->offset_ = std::max(offset, serverClock->offset_.value_or(offset));
}

DateTime ServerClock::CurrentDateTime() { return DateTime::SteadyUtcNow() + serverClock->offset_.value_or(TimeSpan()); }
std::int64_t ServerClock::CurrentTime() { return ToInt64(CurrentDateTime().UnixSeconds()); }

}  // namespace Vantor::Progression
