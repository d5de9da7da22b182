#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <string>

namespace services {

// Limits how often each address or account may do something within so many seconds. Can be called from any thread.
class Allowance {
 public:
  Allowance(int most, std::int64_t seconds) : most_(most), seconds_(seconds) {}
  bool Take(const std::string& who, std::int64_t now);  // counts one try; returns false if the limit is reached
  bool IsUsedUp(const std::string& who, std::int64_t now);  // counts nothing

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
