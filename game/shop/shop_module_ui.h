#pragma once
#include <vector>

#include "game/shop/shop_item_ui.h"

namespace Vantor::Shop {

class ShopService;

// One shelf of the shop: all wares of a category.
class ShopModuleUI : public Component {
 public:
  static void Describe(TypeBuilder<ShopModuleUI>& type);

  void Refresh();
  bool HasItems() const { return hasItems_; }
  bool SomethingWaits() const;  // for nothing
  Event<ShopItemUI&> OnDropInfoRequested;

 protected:
  using Wares = std::vector<const Ware*>;  // until the next purchase
  virtual Wares FilterItems();  // those that are on the shelf now, in order
  virtual void BuildItems(const Wares& wares);

  Wares OfCategory() const;  // all, in order, also those that are not sold now
  static bool IsOnTheShelf(const Ware& ware);
  void Listen(ShopItemUI& item);
  // Says what is missing, or buys. `remember`: see ShopPurchaser.
  Task<bool> AttemptPurchase(Ref<ShopItemUI> item, std::function<void()> remember = {});
  static ShopService& Service();

  std::string Category_;

 private:
  // Wares whose priority lies in a range may look otherwise, and lie elsewhere.
  struct CriteriaBasedCreation {
    int FromPriority = 0, ToPriority = 0;
    Ref<SceneObject> ItemTemplate, ItemsContainer;
    static void Describe(TypeBuilder<CriteriaBasedCreation>& type);
  };
  virtual void OnItemClicked(ShopItemUI& item) { AttemptPurchase(&item); }

  Ref<SceneObject> ItemsContainer_, ItemTemplate_;
  std::vector<CriteriaBasedCreation> CriteriaBasedCreationList_;
  std::vector<Ref<ShopItemUI>> items_;
  bool hasItems_ = false;
};

}  // namespace Vantor::Shop
