#pragma once
#include "framework/names.h"
#include "game/coins/coin_tracker.h"

namespace Ostrel::Nembra::RunnerMode {

// A mark by which a game can register an inventory of its own. It has no methods: coins are counted by the placeholder
// below.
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
