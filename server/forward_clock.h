#pragma once
#include <algorithm>
#include <mutex>
#include <optional>

namespace services {

// The service's clock, in Unix seconds. Eggs and days depend on it, so it follows the machine's clock forwards only,
// and goes on steadily when that is put back. A leap forwards counts only once it has lasted: if the machine's clock is
// wrong for a moment, wares and eggs would otherwise wait for as long as it was ahead. Can be called from any thread.
class ForwardClock {
 public:
  double At(double machine, double steady) {
    constexpr double Leap = 60, Lasting = 600;  // seconds
    const std::lock_guard lock(mutex_);
    const double ahead = machine - steady;
    if (ahead < ahead_ + Leap) {
      leapt_.reset();
    } else if (!leapt_) {
      leapt_ = steady;
    }
    if (!leapt_ || steady >= *leapt_ + Lasting) ahead_ = std::max(ahead_, ahead);
    return steady + ahead_;
  }

 private:
  std::mutex mutex_;
  double ahead_ = 0;  // of the steady time
  std::optional<double> leapt_;  // since then the machine's clock has been far ahead
};

}  // namespace services
