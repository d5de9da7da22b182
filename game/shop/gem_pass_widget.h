#pragma once
#include "game/shop/shop_item_ui.h"

namespace Vantor::Shop {

// For the card with the ware of the gem pass; stands beside its ShopItemUI. While the player owns a pass, he claims its
// daily gems here.
class GemPassWidget final : public Component {
 public:
  static void Describe(TypeBuilder<GemPassWidget>& type);

  void OnCreate() override;

 private:
  void Setup(const Ware& ware);
  void Renew();
  Task<> Claim();

  Ref<Label> Description_;
  Ref<SceneObject> PurchaseContainer_;  // shown without a pass: the price
  Ref<SceneObject> ClaimAvailableContainer_;  // shown while today's gems can be claimed
  Ref<SceneObject> ClaimedContainer_;  // shown after today's gems were claimed
  Ref<UI::TimerUI> DailyTimer_;  // time until the next gems
  Ref<UI::TimerUI> TotalTimer_;  // time until the pass ends
};

}  // namespace Vantor::Shop
