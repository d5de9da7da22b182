#include "game/server_clock.h"

#include <algorithm>
#include <utility>

#include "engine/text/numbers.h"

namespace Vantor::Progression {

std::int64_t ServerClock::ServerTimeOffset() {
  return serverClock->offset_.value_or(TimeSpan()).Ticks() / TimeSpan::TicksPerSecond;
}
void ServerClock::SetServerTimeOffset(std::int64_t seconds) {
  serverClock->offset_ = TimeSpan(seconds * TimeSpan::TicksPerSecond);
}

// Each answer arrives with a delay, so the largest offset is the most exact one. It counts once two answers in a row
// support it, because a single one may tell a wrong time.
void ServerClock::SetServerTime(DateTime now) {
  const TimeSpan offset = now - DateTime::SteadyUtcNow();
  const TimeSpan supported = std::min(offset, std::exchange(serverClock->latest_, offset).value_or(offset));
  serverClock->offset_ = std::max(supported, serverClock->offset_.value_or(supported));
}

DateTime ServerClock::CurrentDateTime() { return DateTime::SteadyUtcNow() + serverClock->offset_.value_or(TimeSpan()); }
std::int64_t ServerClock::CurrentTime() { return ToInt64(CurrentDateTime().UnixSeconds()); }

}  // namespace Vantor::Progression
