/*
 * Static access to live flags for code that has no SatoriSystem at hand. GetFlag looks at the
 * flags in memory before it asks; FetchNonCachedFlag skips them. Both need a current SatoriSystem
 * and throw without one.
 */
#include "services/live/satori_flag_fetcher.h"

#include "engine/log/log.h"
#include "services/live/satori_system.h"

namespace services {

static SatoriSystem& System() {
  SatoriSystem* const system = SatoriSystem::Current();
  if (!system) throw engine::InvalidOperation("The live-operations client is not initialised.");
  return *system;
}

engine::Task<std::optional<std::string>> SatoriFlagFetcher::GetFlag(std::string flagName, bool expectCached) {
  SatoriSystem& system = System();
  if (const std::string* value = Lookup(system.Flags(), flagName)) co_return *value;
  // Only a log entry: the flag is still fetched, at the price of a wait.
  if (expectCached)
    engine::LogError("The flag " + flagName + " was not cached: add it to those that the flag boot step fetches");
  co_return co_await system.GetFlag(flagName);
}

engine::Task<std::optional<std::string>> SatoriFlagFetcher::FetchNonCachedFlag(std::string flagName) {
  // No coroutine itself, so a missing system throws at the call, before there is a task to await.
  return System().GetFlag(std::move(flagName));
}

}  // namespace services
