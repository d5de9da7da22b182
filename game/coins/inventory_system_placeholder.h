#pragma once
#include "framework/names.h"
#include "game/coins/coin_tracker.h"

namespace Ostrel::Nembra::RunnerMode {

// Where the coins of a run go. A service, known by this name whatever it is.
class IInventorySystem {
 public:
  virtual ~IInventorySystem() = default;
};

// Counts coins while nobody brings an inventory. Nothing of it is stored.
class InventorySystemPlaceholder final : public IInventorySystem {
 public:
  static InventorySystemPlaceholder& TryGet();  // made and registered at the first call
  CoinTracker Coins;
};

}  // namespace Ostrel::Nembra::RunnerMode
