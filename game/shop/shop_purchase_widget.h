#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/shop/store_items.h"
#include "game/ui/widgets/timer_ui.h"

namespace Vantor::Shop {

// The label of a ware's price button: the price, "free", the number of videos to watch, the time until the ware is
// available again, or that there is no connection. Containers that a button never needs may be null.
class ShopPurchaseWidget final : public Component {
 public:
  static void Describe(TypeBuilder<ShopPurchaseWidget>& type);

  void Setup(const Ware& ware, std::int64_t cooldownRemainingTime = 0);  // cooldownRemainingTime: seconds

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
