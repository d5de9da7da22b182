#pragma once
#include "game/analytics/analytics_event.h"
#include "game/analytics/economy_transaction_source.h"

// What is counted of purses and gifts. Field names are part of what is sent.
namespace Vantor::Analytics {

struct CurrencyEarnEvent final : AnalyticsEvent {
  // The balance of coins and gems is known of each player, too.
  CurrencyEarnEvent(std::string currency, int amount, int newBalance, EconomyTransactionSource source);
  std::string CurrencyType;
  int Amount = 0, NewBalance = 0;
  EconomyTransactionSource SourceCategory;
  std::string EventName() const override { return "currency_earn"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// Something was paid. What of the balance is known is as above.
struct CurrencySpendEvent final : AnalyticsEvent {
  CurrencySpendEvent(std::string currency, int amount, int newBalance, EconomyTransactionSource source,
                     std::string itemPurchased);
  std::string CurrencyType;
  int Amount = 0, NewBalance = 0;
  EconomyTransactionSource SourceCategory;
  std::string ItemPurchased;
  std::string EventName() const override { return "currency_spend"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A chest or an egg that was opened.
struct GachaEvent final : AnalyticsEvent {
  std::string GachaType, ProductId, Rewards;
  std::string EventName() const override { return "gacha_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
