#pragma once
#include "game/analytics/analytics_event.h"

// What is counted of the shop. Field names are part of what is sent.
namespace Vantor::Analytics {

// Somebody has tried to buy a ware.
struct StoreEvent final : AnalyticsEvent {
  StoreEvent(std::string itemId, std::string_view currency, double price, std::string storeTab, bool success);
  std::string ItemId, CurrencyType;
  double Price = 0;
  std::string StoreTab;
  bool Success = false;
  std::string ProductId;  // of the platform's own store; most have none
  std::string EventName() const override { return "store_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// One step further to the free chest, or to the next offer.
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
