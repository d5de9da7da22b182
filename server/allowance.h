#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <string>

namespace services {

// So many of something in so many seconds, for each address or account. From any thread.
class Allowance {
 public:
  Allowance(int most, std::int64_t seconds) : most_(most), seconds_(seconds) {}
  bool Take(const std::string& who, std::int64_t now);  // false: not before the time is over

 private:
  struct Taken {
    std::int64_t Since = 0;
    int Count = 0;
  };
  const int most_;
  const std::int64_t seconds_;
  std::mutex mutex_;
  std::map<std::string, Taken> taken_;
  std::int64_t tidied_ = 0;
};

}  // namespace services
