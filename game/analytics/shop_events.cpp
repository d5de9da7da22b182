/*
 * Prepares shop events for sending. The constructor of StoreEvent reduces the currency to a class,
 * and the fill methods then append the fields in the order written.
 */
#include "game/analytics/shop_events.h"

namespace Vantor::Analytics {

StoreEvent::StoreEvent(std::string itemId, std::string_view currency, double price, std::string storeTab, bool success)
    : ItemId(std::move(itemId)), Price(price), StoreTab(std::move(storeTab)), Success(success) {
  // "coins" gives "soft", "gems" gives "hard" and "none" stays "none". Anything else counts as
  // real money: "USD", but also "Coins" or an empty text, since the comparison is exact. A new
  // game currency needs a case here.
  CurrencyType = currency == "coins" ? "soft" : currency == "gems" ? "hard" : currency == "none" ? "none" : "real";
}

void StoreEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "Event", std::string("purchase"));
  AddParam(parameters, "ItemId", ItemId);
  AddParam(parameters, "CurrencyType", CurrencyType);
  AddParam(parameters, "Price", Price);
  AddParam(parameters, "StoreTab", StoreTab);
  AddParam(parameters, "Success", Success);
  // Not set by the constructor; a sender must fill it afterwards or it is left out.
  AddUnlessEmpty(parameters, "ProductId", ProductId);
}

void StoreOfferProgressionEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "OfferType", OfferType);
  AddParam(parameters, "Step", Step);
  AddParam(parameters, "Claimed", Claimed);
  AddParam(parameters, "RewardType", RewardType);
  AddParam(parameters, "OfferId", OfferId);
  AddParam(parameters, "CurrencySpent", CurrencySpent);
}

}  // namespace Vantor::Analytics
