#include "game/server_clock.h"

#include "engine/text/numbers.h"

namespace Vantor::Progression {

std::int64_t ServerClock::ServerTimeOffset() { return serverClock->offset_; }
void ServerClock::SetServerTimeOffset(std::int64_t seconds) { serverClock->offset_ = seconds; }
std::int64_t ServerClock::CurrentTime() { return ToInt64(DateTime::UtcNow().UnixSeconds()) + serverClock->offset_; }
DateTime ServerClock::CurrentDateTime() {
  return DateTime::UtcNow() + TimeSpan(serverClock->offset_ * TimeSpan::TicksPerSecond);
}

}  // namespace Vantor::Progression
