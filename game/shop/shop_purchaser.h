#pragma once
#include <functional>

#include "engine/objects/scene_object.h"
#include "engine/routines/task.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// By this whatever lies on the shelves is bought, runners, and the other side of a season.
class ShopPurchaser final : public Object {
 public:
  explicit ShopPurchaser(StoreSystem& store) : store_(&store) {}
  const std::string& Name() const override;

  StoreSystem& Store() const { return *store_; }

  struct Purchase {
    std::string WareId;
    Analytics::EconomyTransactionSource Source = Analytics::EconomyTransactionSource::Shop;
    Ref<SceneObject> From;  // what was pressed: coins fly out of it
    std::function<void()> Remember;  // writes into the shop's record what else is true once it is bought
  };
  // Price, ware and record are one step. False, too, while another purchase is under way. Ends when the player owns it,
  // while it is still being unwrapped. False when videos are still to be watched. Fails as the backend does.
  Task<bool> PurchaseItem(Purchase purchase);
  bool HasPerformedPurchase = false;  // since the game has started

  StoreSystem::Counter CumulativeChest() const {
    return store_->CounterOf(ShopConstants::CumulativeChestProgressionId);
  }

 private:
  bool buys_ = false;
  Task<bool> AttemptToPurchaseViaRv(std::string wareId, int adsRequired);
  void Report(const Ware& ware) const;

  Ref<StoreSystem> store_;
};

}  // namespace Vantor::Shop
