#pragma once
#include <memory>

#include "engine/data/event.h"
#include "game/shop/shop_purchaser.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Shop {

// The shop: purchases, and the daily gems of the gem pass.
class ShopService final : public Object {
 public:
  ShopService(InventorySystem& inventory, StoreSystem& store);
  const std::string& Name() const override;

  ShopPurchaser& Purchaser() const { return *purchaser_; }

  bool HasGemPass() const { return GemPass() != nullptr; }
  bool CanClaimGemPass() const { return !claims_ && HasGemPass() && GetTimespanUntilGemPassClaim() <= 0; }
  std::int64_t GetTimespanUntilGemPassExpiration() const;  // seconds, as below
  std::int64_t GetTimespanUntilGemPassClaim() const;  // 0 or less: the gems can be claimed
  int GemPassIntervalAmount = 0;  // gems that the pass gives each time
  bool GivesGemPass(const Ware& ware) const;
  Task<GrantedReward> ClaimGemPass();  // pays the gems and saves the time of the claim in one request

  static bool IsOfUse(const Ware& ware);  // false if the season cannot take all the light that the ware brings
  bool IsWaiting(const Ware& ware) const;  // true if a free ware, or the gems of an owned pass, can be claimed now
  bool ShouldShowCallToAction() const { return CanClaimGemPass(); }
  Event<bool> OnAttentionNeeded;  // called with ShouldShowCallToAction() after a claim

 private:
  ItemPtr GemPass() const;  // null if the player owns no pass
  std::int64_t EndOf(const IInventoryItem& pass) const;  // end of the pass in Unix seconds

  Ref<InventorySystem> inventory_;
  Owned<ShopPurchaser> purchaser_;
  double durationDays_ = 0, claimIntervalHours_ = 0;
  bool claims_ = false;
};

}  // namespace Vantor::Shop
