#include "services/backend/connection.h"

#include "engine/loop/time.h"

namespace services {

engine::Task<> Connection::CheckConnection() { co_return; }

engine::Task<> Connection::PauseBeforeRetry(double seconds) const {
  const double end = engine::Time::Real() + seconds;
  const bool wasOnline = Online();
  co_await engine::Until([&] { return engine::Time::Real() >= end || (!wasOnline && Online()); });
}

}  // namespace services
