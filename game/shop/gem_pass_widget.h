#pragma once
#include "game/shop/shop_item_ui.h"

namespace Vantor::Shop {

// Beside the ShopItemUI of the ware that brings the gem pass. While the player has one, its gems are taken there.
class GemPassWidget final : public Component {
 public:
  static void Describe(TypeBuilder<GemPassWidget>& type);

  void OnCreate() override;

 private:
  void Setup(const Ware& ware);
  void Renew();
  Task<> Claim();

  Ref<Label> Description_;
  Ref<SceneObject> PurchaseContainer_;  // the price
  Ref<SceneObject> ClaimAvailableContainer_;  // today's gems wait
  Ref<SceneObject> ClaimedContainer_;  // they are taken
  Ref<UI::TimerUI> DailyTimer_;  // until the next ones
  Ref<UI::TimerUI> TotalTimer_;  // until the pass ends
};

}  // namespace Vantor::Shop
