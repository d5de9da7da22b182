#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"
#include "services/backend/inventory_system.h"
#include "services/backend/unlockables_system.h"

namespace Vantor::LootHub {

// What a place of the nest shows.
enum class SlotStatus {
  Empty,
  Occupied,  // nobody has begun to warm the egg
  Unlocking,
  Ready,
  Locked  // not bought yet
};

// Keeps the nest filled: eggs from the road lie in the bag until there is room.
class LootService final : public Object {
 public:
  LootService(UnlockablesSystem& nest, InventorySystem& bag);
  const std::string& Name() const override;

  static SlotStatus StatusOf(const Unlockable& egg);
  static std::int64_t GetRemainingTime(const Unlockable& egg);  // seconds; all of them before it is warmed
  static const Unlockable* GetClosestUnlockableToOpen(const UnlockablesSystem& nest);  // null when none is warmed

 private:
  void FollowNest(UnlockablesSystem&) { FillNest(); }
  void FollowBag(InventorySystem&);
  bool CanFill() const;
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
