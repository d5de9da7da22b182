/*
 * Builds the events for earned and spent currency and for opened chests, and lists their
 * parameters. The two currency events do more than hold data: their constructors also pass the new
 * balance on as a player property. That happens when the event is created, before LogEvent and
 * even without it, so create one only for a change that has really taken place.
 */
#include "game/analytics/economy_events.h"

#include "game/analytics/analytics_service_manager.h"

// Each event sends its parameters in the order in which it adds them here.
namespace Vantor::Analytics {

// The argument is not used: its type alone selects this overload. A new source needs a row here,
// and its text becomes part of the sent data.
EnumNames<EconomyTransactionSource> NamesOf(EconomyTransactionSource) {
  using enum EconomyTransactionSource;
  static constexpr std::pair<std::string_view, EconomyTransactionSource> names[] = {
      {"Unspecified", Unspecified},
      {"RunEnd", RunEnd},
      {"AcquiredTalent", AcquiredTalent},
      {"TalentPurchase", TalentPurchase},
      {"CharacterLevelUp", CharacterLevelUp},
      {"Shop", Shop},
      {"LootHub", LootHub},
      {"AccountLevel", AccountLevel},
      {"BattlePass", BattlePass},
      {"Quests", Quests},
      {"Map", Map}};
  return names;
}

static void KeepBalance(const std::string& currency, int balance) {
  // The comparison is exact, so "Coins" or another currency sets no property.
  if (currency == "coins") AnalyticsServiceManager::SetUserProperty("coin_balance", std::to_string(balance));
  if (currency == "gems") AnalyticsServiceManager::SetUserProperty("gem_balance", std::to_string(balance));
}

CurrencyEarnEvent::CurrencyEarnEvent(std::string currency, int amount, int newBalance, EconomyTransactionSource source)
    : CurrencyType(std::move(currency)), Amount(amount), NewBalance(newBalance), SourceCategory(source) {
  KeepBalance(CurrencyType, NewBalance);
}
void CurrencyEarnEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "CurrencyType", CurrencyType);
  AddParam(parameters, "Amount", Amount);
  AddParam(parameters, "NewBalance", NewBalance);
  // An earning has no bought item to name, so both parameters carry the category. In
  // CurrencySpendEvent they can differ.
  AddParam(parameters, "Source", NameOfEnum(SourceCategory));
  AddParam(parameters, "SourceCategory", NameOfEnum(SourceCategory));
}

// Uses the bought item as the source, which says more than the category. Purchases in the shop keep the category.
static std::string SourceOf(EconomyTransactionSource category, const std::string& item) {
  using enum EconomyTransactionSource;
  // With the item "7", AcquiredTalent gives "Talent id 7" and CharacterLevelUp gives "7", while
  // Shop gives "Shop".
  if (category == AcquiredTalent) return "Talent id " + item;
  if (category == CharacterLevelUp) return item;
  return std::string(NameOfEnum(category));
}

// SourceOf reads the member ItemPurchased, as the argument has been moved from by then. This works
// because ItemPurchased is declared before Source, and members are initialized in the order of
// their declaration.
CurrencySpendEvent::CurrencySpendEvent(std::string currency, int amount, int newBalance,
                                       EconomyTransactionSource category, std::string itemPurchased, std::string source)
    : CurrencyType(std::move(currency)),
      Amount(amount),
      NewBalance(newBalance),
      SourceCategory(category),
      ItemPurchased(std::move(itemPurchased)),
      Source(source.empty() ? SourceOf(category, ItemPurchased) : std::move(source)) {
  KeepBalance(CurrencyType, NewBalance);
}
void CurrencySpendEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ItemPurchased", ItemPurchased);
  AddParam(parameters, "CurrencyType", CurrencyType);
  AddParam(parameters, "Amount", Amount);
  AddParam(parameters, "NewBalance", NewBalance);
  AddParam(parameters, "Source", Source);
  AddParam(parameters, "SourceCategory", NameOfEnum(SourceCategory));
}

void GachaEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "GachaType", GachaType);
  AddParam(parameters, "ProductId", ProductId);
  AddParam(parameters, "Rewards", Rewards);
}

}  // namespace Vantor::Analytics
