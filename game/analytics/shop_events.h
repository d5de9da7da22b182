#pragma once
#include "game/analytics/analytics_event.h"

// Events about the shop. Field names are part of the sent data.
namespace Vantor::Analytics {

// The player tried to buy a ware.
struct StoreEvent final : AnalyticsEvent {
  StoreEvent(std::string itemId, std::string_view currency, double price, std::string storeTab, bool success);
  std::string ItemId, CurrencyType;
  double Price = 0;
  std::string StoreTab;
  bool Success = false;
  std::string ProductId;  // in the platform's own store; mostly empty
  std::string EventName() const override { return "store_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The counter towards the free chest, or towards the next offer, has risen.
struct StoreOfferProgressionEvent final : AnalyticsEvent {
  std::string OfferType, RewardType, OfferId;
  int Step = 0;
  bool Claimed = false;
  double CurrencySpent = 0;
  std::string EventName() const override { return "store_offer_progression"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
