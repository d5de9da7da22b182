#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"
#include "services/backend/inventory_system.h"
#include "services/backend/unlockables_system.h"

namespace Vantor::LootHub {

// State of a slot in the nest.
enum class SlotStatus {
  Empty,
  Occupied,  // holds an egg that is not being warmed yet
  Unlocking,
  Ready,
  Locked  // the player has to buy the slot first
};
EnumNames<SlotStatus> NamesOf(SlotStatus);

// Puts eggs from the inventory into the nest as soon as it has a free slot.
class LootService final : public Object {
 public:
  LootService(UnlockablesSystem& nest, InventorySystem& bag);
  const std::string& Name() const override;

  std::ptrdiff_t FreeSlots() const;  // without those that the player has not bought yet
  std::ptrdiff_t GetOpenSlotCount() const;  // with them
  bool HasNewEggs = false;  // eggs were laid into the nest since the hub's button for it was last visible

  static SlotStatus StatusOf(const Unlockable& egg);
  static bool HasAny(const UnlockablesSystem& nest, SlotStatus status);
  // Seconds; the full time if the egg is not being warmed yet.
  static std::int64_t GetRemainingTime(const Unlockable& egg);
  static const Unlockable* GetClosestUnlockableToOpen(const UnlockablesSystem& nest);  // null if no egg is being warmed
  static bool HasEggs(const UnlockablesSystem& nest);  // in its slots or waiting for one
  // The nest's slots as players see them: eggs that need less time first, free places last.
  static std::vector<Unlockable> SlotsInOrder(const UnlockablesSystem& nest);

 private:
  void FollowNest(UnlockablesSystem&) { FillNest(); }
  void FollowBag(InventorySystem&);
  std::ptrdiff_t LootItems() const;  // kinds of eggs in the bag
  bool CanFill() const { return FreeSlots() > 0 && LootItems() > 0; }
  Task<> FillNest();

  Ref<UnlockablesSystem> nest_;
  Ref<InventorySystem> bag_;
  bool isFilling_ = false;
};

class InitializeLootServiceBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::LootHub
