#pragma once
#include <functional>
#include <map>

#include "engine/objects/scene_object.h"
#include "engine/routines/task.h"
#include "game/account/purse/buy.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// Buys all wares: those of the shop, runners, and the premium side of a season.
class ShopPurchaser final : public Object {
 public:
  explicit ShopPurchaser(StoreSystem& store) : store_(&store) {}
  const std::string& Name() const override;

  StoreSystem& Store() const { return *store_; }
  static constexpr const char* VideoPlace = "RV_Purchase";

  struct Purchase {
    std::string WareId;
    Analytics::EconomyTransactionSource Source = Analytics::EconomyTransactionSource::Shop;
    std::function<void()> Remember;  // changes the shop's record, which is saved together with the purchase
    std::string Request;  // request id; empty: see RequestFor
  };
  // Pays, gives the ware and saves the record in one request. Ends when the player owns the ware; the reward may still
  // be on display. Gives false if another purchase is running, videos are still to be watched, or another device has
  // just bought what they pay for. Throws the backend's errors.
  Task<bool> PurchaseItem(Purchase purchase);
  // Handles a press on a ware's button: purchases it, or tells the player why he can't have it. `words`: see Buy.
  Task<bool> PurchaseBy(Ref<const Component> button, Purchase purchase, std::optional<MissingMoney> words = {});
  bool HasPerformedPurchase = false;  // true after a purchase in this session

  StoreSystem::Counter CumulativeChest() const {
    return store_->CounterOf(ShopConstants::CumulativeChestProgressionId);
  }

 private:
  // The request id for the next purchase of that ware. Soon after one without an answer it is the same again: if that
  // one was booked, the player is given what he has paid for, and pays nothing more.
  std::string RequestFor(const std::string& wareId) const;

  bool buys_ = false;
  Task<bool> AttemptToPurchaseViaRv(Ware ware, int adsRequired);
  void Report(const Ware& ware, bool countsForChest) const;

  Ref<StoreSystem> store_;
  std::map<std::string, std::string> unanswered_;  // request ids of paid purchases without a final answer, by ware
};

}  // namespace Vantor::Shop
