/*
 * Tells requests that may change the purse or bag from the rest, and times the wait before a
 * retry.
 */
#include "services/backend/connection.h"

#include <nlohmann/json.hpp>

#include "engine/loop/time.h"

namespace services {

bool MayChangeBag(std::string_view procedure, const Json& arguments) {
  return arguments.contains("request") && procedure != StatsCounted;
}

engine::Task<> Connection::CheckConnection() { co_return; }

engine::Task<> Connection::PauseBeforeRetry(double seconds) const {
  const double end = engine::Time::Real() + seconds;
  // Only a pause that starts offline can end early; one that starts online runs its full time.
  const bool wasOnline = Online();
  co_await engine::Until([&] { return engine::Time::Real() >= end || (!wasOnline && Online()); });
}

}  // namespace services
