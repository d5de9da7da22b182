#pragma once
#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

// Counts coins; the amount never falls below 0.
class CoinTracker {
 public:
  explicit CoinTracker(int amount = 0) : amount_(amount) {}
  int Amount() const { return amount_; }
  void AddCoin(int coins) { amount_ = std::max(amount_ + coins, 0); }
  void RemoveCoins(int coins) { AddCoin(-coins); }

 private:
  int amount_;
};

}  // namespace Ostrel::Nembra::RunnerMode
