#pragma once
#include <algorithm>

#include "engine/data/describe.h"
#include "framework/names.h"
#include "game/coins/coin_tracker.h"

namespace Ostrel::Nembra::RunnerMode {

// A mark by which a game can register an inventory of its own. It has no methods: coins are counted by the placeholder
// below.
class IInventorySystem {
 public:
  virtual ~IInventorySystem() = default;
};

// Coins of all runs, as a part of a save file. For games that keep no other statistics.
class PlayerStats {
 public:
  static void Describe(TypeBuilder<PlayerStats>& type) {
    type.Field("_LifetimeCoinsCollected", &PlayerStats::lifetimeCoinsCollected_);
  }
  int LifetimeCoinsCollected() const { return lifetimeCoinsCollected_; }
  void AddLifetimeCoinsCollected(int value) { lifetimeCoinsCollected_ += std::max(value, 0); }

 private:
  int lifetimeCoinsCollected_ = 0;
};

// Counts coins if no inventory is registered. Stores nothing.
class InventorySystemPlaceholder final : public IInventorySystem {
 public:
  static InventorySystemPlaceholder& TryGet();  // created and registered by the first call

  // A part of a save file that stays empty.
  struct InventorySaveData {
    static void Describe(TypeBuilder<InventorySaveData>&) {}
    CoinTracker Coins;
  } SaveData;
  CoinTracker& Coins = SaveData.Coins;
};

}  // namespace Ostrel::Nembra::RunnerMode
