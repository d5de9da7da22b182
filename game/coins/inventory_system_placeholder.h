#pragma once
#include "framework/names.h"
#include "game/coins/coin_tracker.h"

namespace Ostrel::Nembra::RunnerMode {

// Receives the coins of a run. A service; the ServiceLocator knows every implementation by this interface.
class IInventorySystem {
 public:
  virtual ~IInventorySystem() = default;
};

// Counts coins if no inventory is registered. Stores nothing.
class InventorySystemPlaceholder final : public IInventorySystem {
 public:
  static InventorySystemPlaceholder& TryGet();  // created and registered by the first call
  CoinTracker Coins;
};

}  // namespace Ostrel::Nembra::RunnerMode
