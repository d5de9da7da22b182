#pragma once
#include <vector>

#include "game/shop/shop_item_ui.h"

namespace Vantor::Shop {

class ShopService;

// One shelf of the shop: the wares of one category.
class ShopModuleUI : public Component {
 public:
  static void Describe(TypeBuilder<ShopModuleUI>& type);

  void Refresh();
  bool HasItems() const { return !OfCategory().empty(); }  // also when all is sold out
  bool HasFreeWare() const;  // true if a free ware can be claimed now
  Event<ShopItemUI&> OnDropInfoRequested;

 protected:
  using Wares = std::vector<const Ware*>;  // valid until the next purchase
  virtual Wares FilterItems();  // wares that are displayed now, in order
  virtual void BuildItems(const Wares& wares);

  Wares OfCategory() const;  // all wares of the category in order, including those that are not for sale now
  static void SortItemsByPriority(Wares& wares);
  static bool IsOnTheShelf(const Ware& ware);
  void Listen(ShopItemUI& item);
  // Buys the ware, or tells the player what he lacks. `remember` is ShopPurchaser::Purchase::Remember.
  Task<bool> AttemptPurchase(Ref<ShopItemUI> item, std::function<void()> remember = {});
  static ShopService& Service();

  std::string Category_;

 private:
  // Template and parent for the cards of wares whose priority lies in this range.
  struct CriteriaBasedCreation {
    int FromPriority = 0, ToPriority = 0;
    Ref<SceneObject> ItemTemplate, ItemsContainer;
    static void Describe(TypeBuilder<CriteriaBasedCreation>& type);
  };
  struct CardPlan {
    const SceneObject* Template = nullptr;
    SceneObject* Container = nullptr;
  };
  CardPlan PlanFor(const Ware& ware) const;
  virtual void OnItemClicked(ShopItemUI& item) { AttemptPurchase(&item); }

  Ref<SceneObject> ItemsContainer_, ItemTemplate_;
  std::vector<CriteriaBasedCreation> CriteriaBasedCreationList_;
  std::vector<Ref<ShopItemUI>> items_;
};

}  // namespace Vantor::Shop
