#pragma once
#include "game/analytics/shop_events.h"
#include "game/shop/shop_module_ui.h"

namespace Vantor::Shop {

// A series of offers, of which one is shown. After a purchase the next offer appears, which can be bought one day
// later.
class OffersModuleUI final : public ShopModuleUI {
 public:
  static void Describe(TypeBuilder<OffersModuleUI>& type);
  void OnCreate() override;

 private:
  Wares FilterItems() override;
  void BuildItems(const Wares& wares) override;
  void OnItemClicked(ShopItemUI& item) override;
  static std::size_t PlaceFrom(std::size_t start, const Wares& wares);
  static std::size_t CurrentPlace(const Wares& wares);
  Task<> Advance(Ref<ShopItemUI> item, int next, Analytics::StoreOfferProgressionEvent claimed);

  Ref<ShopItemUI> Offer_;
  std::vector<Ref<Rewards::RewardsPreviewWidget>> NextOffers_;  // previews of the following offers
};

}  // namespace Vantor::Shop
