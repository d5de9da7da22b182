#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/shop/store_items.h"
#include "game/ui/widgets/timer_ui.h"

namespace Vantor::Shop {

// What stands on the button of a ware: its price, "free", the videos to watch, when it can be had again, or that there
// is no connection. A button that never says one of them leaves that out.
class ShopPurchaseWidget final : public Component {
 public:
  static void Describe(TypeBuilder<ShopPurchaseWidget>& type);

  void Setup(const Ware& ware, std::int64_t cooldownRemainingTime = 0);  // seconds

 private:
  void Renew();
  void ShowPrice(const Ware& ware);

  Ref<SceneObject> CostContainer_, FreeContainer_, VideosContainer_, TimerContainer_, OfflineContainer_;
  Ref<Label> CostLabel_, VideosLabel_;
  Ref<Image> CostIcon_;
  Ref<UI::TimerUI> CooldownTimer_;
  std::string wareId_;
  std::int64_t readyAt_ = 0;  // Unix seconds
};

}  // namespace Vantor::Shop
