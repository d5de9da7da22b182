#pragma once
#include "game/analytics/analytics_event.h"
#include "game/analytics/economy_transaction_source.h"

// Events about currencies and rewards. Field names are part of the sent data.
namespace Vantor::Analytics {

struct CurrencyEarnEvent final : AnalyticsEvent {
  // For coins and gems, also sets the new balance as a property of the player.
  CurrencyEarnEvent(std::string currency, int amount, int newBalance, EconomyTransactionSource source);
  std::string CurrencyType;
  int Amount = 0, NewBalance = 0;
  EconomyTransactionSource SourceCategory;
  std::string EventName() const override { return "currency_earn"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The player paid something. Sets the balance like CurrencyEarnEvent.
struct CurrencySpendEvent final : AnalyticsEvent {
  // Without a source the event takes the bought item, or the category.
  CurrencySpendEvent(std::string currency, int amount, int newBalance, EconomyTransactionSource category,
                     std::string itemPurchased, std::string source = "");
  std::string CurrencyType;
  int Amount = 0, NewBalance = 0;
  EconomyTransactionSource SourceCategory;
  std::string ItemPurchased, Source;
  std::string EventName() const override { return "currency_spend"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The player opened a chest or an egg.
struct GachaEvent final : AnalyticsEvent {
  std::string GachaType, ProductId, Rewards;
  std::string EventName() const override { return "gacha_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
