#pragma once
#include "game/shop/cumulative_chest_ui.h"
#include "game/shop/shop_module_ui.h"

namespace Vantor::Shop {

// The chests: three that change every few hours, the same for everybody, those that are always there, and the free one
// after so many others. Who holds enough keys is offered a chest for them.
class ChestsModuleUI final : public ShopModuleUI {
 public:
  static void Describe(TypeBuilder<ChestsModuleUI>& type);

  DateTime ReferenceDateTime{2020, 1, 1};  // UTC: when the first three came

 private:
  Wares FilterItems() override;
  const Ware& ForKeysIfHeHasThem(const Ware& chest) const;
  std::int64_t SecondsSinceTheFirst() const;
  Wares GetCurrentRotatingChests(Wares chests) const;

  Ref<CumulativeChestUI> CumulativeChest_;
  Ref<UI::TimerUI> RotationTimer_;
};

}  // namespace Vantor::Shop
