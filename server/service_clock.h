#pragma once
#include <algorithm>
#include <cmath>
#include <mutex>
#include <optional>

namespace services {

// The service's clock, in Unix seconds. Eggs and days depend on it, so it follows the machine's clock, but goes on
// steadily when that is put back a little. A leap, forwards or back, counts only once it has lasted: if the machine's
// clock is wrong for a moment, wares and eggs would otherwise wait for as long as it was ahead. Can be called from any
// thread.
class ServiceClock {
 public:
  double At(double machine, double steady) {
    constexpr double Leap = 60, Lasting = 600;  // seconds
    const std::lock_guard lock(mutex_);
    const double ahead = machine - steady;
    const bool isFar = std::abs(ahead - ahead_) >= Leap;
    if (isFar && !leapt_) leapt_ = steady;
    if (!isFar || steady >= *leapt_ + Lasting) {
      ahead_ = isFar ? ahead : std::max(ahead_, ahead);
      leapt_.reset();
    }
    return steady + ahead_;
  }

 private:
  std::mutex mutex_;
  double ahead_ = 0;  // of the steady time
  std::optional<double> leapt_;  // since then the machine's clock has been far away
};

}  // namespace services
