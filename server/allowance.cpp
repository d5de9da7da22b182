/*
 * Counts tries by name in windows that begin with a name's first try, all under one mutex.
 */
#include "server/allowance.h"

namespace services {

bool Allowance::Take(const std::string& who, std::int64_t now) {
  const std::lock_guard lock(mutex_);
  if (now >= tidied_ + seconds_) {
    std::erase_if(taken_, [&](const auto& entry) { return now >= entry.second.Since + seconds_; });
    tidied_ = now;
  }
  Taken& taken = taken_[who];
  if (now >= taken.Since + seconds_) taken = {.Since = now};
  // Refused tries count too: if most_ is 3, the fourth makes Count 4 and is refused.
  return ++taken.Count <= most_;
}

bool Allowance::IsUsedUp(const std::string& who, std::int64_t now) {
  const std::lock_guard lock(mutex_);
  const auto taken = taken_.find(who);
  return taken != taken_.end() && now < taken->second.Since + seconds_ && taken->second.Count >= most_;
}

}  // namespace services
