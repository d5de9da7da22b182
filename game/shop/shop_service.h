#pragma once
#include <memory>

#include "engine/data/event.h"
#include "game/shop/shop_purchaser.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Shop {

// Sells, and gives the gem pass its daily gems.
class ShopService final : public Object {
 public:
  ShopService(InventorySystem& inventory, StoreSystem& store);
  const std::string& Name() const override;

  ShopPurchaser& Purchaser() const { return *purchaser_; }

  bool HasGemPass() const { return GemPass() != nullptr; }
  bool CanClaimGemPass() const { return !claims_ && HasGemPass() && GetTimespanUntilGemPassClaim() <= 0; }
  std::int64_t GetTimespanUntilGemPassExpiration() const;  // seconds; so is the next
  std::int64_t GetTimespanUntilGemPassClaim() const;  // 0 or less: the gems wait
  int GemPassIntervalAmount() const { return gemPassIntervalAmount_; }
  bool GivesGemPass(const Ware& ware) const;
  Task<GrantedReward> ClaimGemPass();  // gems, and when they were taken, in one step

  bool IsWaiting(const Ware& ware) const;  // for nothing, to be taken now
  bool ShouldShowCallToAction() const;  // something is
  Event<bool> OnAttentionNeeded;  // when that changes

 private:
  void OnStoreChanged(StoreSystem&) { OnAttentionNeeded(ShouldShowCallToAction()); }
  ItemPtr GemPass() const;  // null without one
  std::int64_t EndOf(const IInventoryItem& pass) const;  // Unix seconds

  Ref<InventorySystem> inventory_;
  Owned<ShopPurchaser> purchaser_;
  double durationDays_ = 0, claimIntervalHours_ = 0;
  int gemPassIntervalAmount_ = 0;
  bool claims_ = false;
};

}  // namespace Vantor::Shop
