#pragma once
#include "framework/names.h"
#include "game/coins/coin_tracker.h"

namespace Ostrel::Nembra::RunnerMode {

// Where the coins of a run go. A service, known by this name whatever it is.
class IInventorySystem {
 public:
  virtual ~IInventorySystem() = default;
};

// Counts coins where no inventory is registered. Stores nothing.
class InventorySystemPlaceholder final : public IInventorySystem {
 public:
  static InventorySystemPlaceholder& TryGet();  // made and registered at the first call
  CoinTracker Coins;
};

}  // namespace Ostrel::Nembra::RunnerMode
