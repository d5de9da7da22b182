#pragma once
#include "game/shop/cumulative_chest_ui.h"
#include "game/shop/shop_module_ui.h"

namespace Vantor::Shop {

// The shelf of chests: three that change every few hours and are the same for all players, permanent ones, and the free
// cumulative chest. A player with enough keys sees the version of a chest that costs keys.
class ChestsModuleUI final : public ShopModuleUI {
 public:
  static void Describe(TypeBuilder<ChestsModuleUI>& type);

  DateTime ReferenceDateTime{2020, 1, 1};  // UTC; start of the first rotation
  std::int64_t PassedRotationCycles() const;
  std::int64_t RotationRemainingTime() const;  // seconds until the chests change

 private:
  Wares FilterItems() override;
  const Ware& OfferForKeys(const Ware& chest) const;
  std::int64_t SecondsSinceTheFirst() const;
  Wares GetCurrentRotatingChests(Wares chests) const;

  Ref<CumulativeChestUI> CumulativeChest_;
  Ref<UI::TimerUI> RotationTimer_;
};

}  // namespace Vantor::Shop
