/*
 * Gives the server's time as the device's UTC time plus an offset in seconds, shared by all
 * callers.
 */
#include "game/progression/server_clock.h"

#include "engine/data/register.h"
#include "engine/text/numbers.h"

namespace Vantor::Progression {

// The functions below follow this pointer without a check, so it must be set before their first
// call.
static constinit ServerClock* clock = nullptr;

std::int64_t ServerClock::ServerTimeOffset() { return clock->offset_; }
void ServerClock::SetServerTimeOffset(std::int64_t seconds) { clock->offset_ = seconds; }
std::int64_t ServerClock::CurrentTime() { return ToInt64(DateTime::UtcNow().UnixSeconds()) + clock->offset_; }
DateTime ServerClock::CurrentDateTime() {
  return DateTime::UtcNow() + TimeSpan(clock->offset_ * TimeSpan::TicksPerSecond);
}

}  // namespace Vantor::Progression

template <> void engine::RegisterFolder<"game/progression">() { KeepWhileRunning<Vantor::Progression::clock>(); }
