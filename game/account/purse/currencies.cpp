/*
 * Defines the amounts a player can hold and the collector that finds them by currency code.
 * Acquire and Waste change an amount and then raise an event with the new and the old value. A
 * collector holds pointers, so a change made through it reaches the same currency object that its
 * other holders see.
 */
#include "game/account/purse/currencies.h"

#include <algorithm>
#include <iterator>

#include "engine/log/log.h"
#include "engine/text/text.h"

namespace Vantor {

EnumNames<eCoinKind> NamesOf(eCoinKind) {
  using enum eCoinKind;
  static constexpr std::pair<std::string_view, eCoinKind> names[] = {{"Soft", Soft}, {"Hard", Hard}, {"Other", Other}};
  return names;
}
EnumNames<FragmentKindEnum> NamesOf(FragmentKindEnum) {
  using enum FragmentKindEnum;
  static constexpr std::pair<std::string_view, FragmentKindEnum> names[] = {
      {"Character", Character}, {"Gear", Gear}, {"Other", Other}};
  return names;
}
EnumNames<KeyKindEnum> NamesOf(KeyKindEnum) {
  using enum KeyKindEnum;
  static constexpr std::pair<std::string_view, KeyKindEnum> names[] = {
      {"Vorhold", Vorhold}, {"Gacha", Gacha}, {"Other", Other}};
  return names;
}
EnumNames<eCharacterCurrencyIDs> NamesOf(eCharacterCurrencyIDs) {
  using enum eCharacterCurrencyIDs;
  static constexpr std::pair<std::string_view, eCharacterCurrencyIDs> names[] = {
      {"csVeyla", csVeyla}, {"csCorvanth", csCorvanth}, {"csHadra", csHadra},    {"csDunric", csDunric},
      {"csFirst", csFirst}, {"csMad", csMad},           {"csIlvessa", csIlvessa}};
  return names;
}

void Expendable::Describe(TypeBuilder<Expendable>& type) {
  type.Field("Amount", &Expendable::Amount_)
      .Field("onAcquire", &Expendable::OnAcquire)
      .Field("onWaste", &Expendable::OnWaste);
}
void Currency::Describe(TypeBuilder<Currency>& type) {
  type.Base<Expendable>().Field("CurrencyCode", &Currency::CurrencyCode_);
}
void MarkedCurrency::Describe(TypeBuilder<MarkedCurrency>& type) {
  type.Base<Currency>().Field("MarkedID", &MarkedCurrency::MarkedID_);
}
// Each type describes its own field and takes the others from its base, so a fragment also has
// MarkedID, CurrencyCode and Amount.
void Fragment::Describe(TypeBuilder<Fragment>& type) {
  type.Base<MarkedCurrency>().Field("FragmentKind", &Fragment::FragmentKind_);
}
void Keys::Describe(TypeBuilder<Keys>& type) { type.Base<MarkedCurrency>().Field("KeyKind", &Keys::KeyKind_); }

// Adding 5 to 10 raises OnAcquire with 15 and 10 and returns 15.
int Expendable::Acquire(int amount) {
  const int before = Amount_;
  Amount_ += amount;
  OnAcquire(Amount_, before);
  return Amount_;
}
// All or nothing: with 10 held, wasting 15 changes nothing, raises no event and returns 10, while
// wasting 4 raises OnWaste with 6 and 10 and returns 6. A caller that must know whether it was
// paid has to check HasEnough or compare the amounts.
int Expendable::Waste(int amount) {
  if (!HasEnough(amount)) return Amount_;
  const int before = Amount_;
  Amount_ -= amount;
  OnWaste(Amount_, before);
  return Amount_;
}

void Currency::SetCurrencyCodeAndDisplay(std::string code, int amount) {
  SetCurrencyCodeAndDisplay(std::move(code));
  // Sets the amount outright, where Acquire would add to what is already there.
  ExpendableInnerSetter::SetCurrencyAmount(*this, amount);
}

// The first id that is not empty stays. After "a", a call with "b" changes nothing and returns
// "a", so callers should use the returned id.
const std::string& MarkedCurrency::SetMarkedID(std::string id) {
  if (MarkedID_.empty()) MarkedID_ = std::move(id);
  return MarkedID_;
}

Item::Item(std::string id, std::string displayName, std::string description, bool isStackable, int amount)
    : Expendable(amount) {
  SetData(std::move(id), std::move(displayName), std::move(description), isStackable);
}
// Replaces all four descriptive fields together and leaves the amount alone.
void Item::SetData(std::string id, std::string displayName, std::string description, bool isStackable) {
  ItemID_ = std::move(id);
  DisplayName_ = std::move(displayName);
  Description_ = std::move(description);
  IsStackable_ = isStackable;
}

// ---- families ----

MarkedCollector::MarkedCollector(const std::vector<CurrencyPtr>& currencies) : base_(currencies) {
  // An empty list is logged but does no further harm: lookups then find nothing.
  if (base_.empty()) LogError("CurrencyList in MarkedCollector is Empty!");
  UpdateMarkedCurrency(base_);
}
// Takes the currencies whose code contains the family's text. Unlike the constructor above, it
// logs nothing if none matches.
MarkedCollector::MarkedCollector(const std::vector<CurrencyPtr>& currencies, std::string_view family) {
  std::ranges::copy_if(currencies, std::back_inserter(base_),
                       [&](const CurrencyPtr& currency) { return Contains(currency->CurrencyCode(), family); });
  UpdateMarkedCurrency(base_);
}
void MarkedCollector::UpdateMarkedCurrency(const std::vector<CurrencyPtr>& currencies) {
  for (const CurrencyPtr& currency : currencies) AddMarkedCurrency(currency);
}
bool MarkedCollector::AddMarkedCurrency(const CurrencyPtr& currency) {
  return dict_.Add(currency->CurrencyCode(), currency);
}
// Returns null for an unknown code, which the two methods below turn into kErrorValue.
MarkedCollector::CurrencyPtr MarkedCollector::GetMarkedCurrency(const std::string& code) const {
  const CurrencyPtr* const found = dict_.Find(code);
  return found ? *found : nullptr;
}
int MarkedCollector::AddAmountInMarkedCurrency(const std::string& code, int amount) {
  const CurrencyPtr currency = GetMarkedCurrency(code);
  return currency ? currency->Acquire(amount) : kErrorValue;
}
// Returns kErrorValue for an unknown code only. If the amount is too large, the unchanged balance
// comes back, as Waste returns it.
int MarkedCollector::ReduceAmountInMarkedCurrency(const std::string& code, int amount) {
  const CurrencyPtr currency = GetMarkedCurrency(code);
  return currency ? currency->Waste(amount) : kErrorValue;
}

}  // namespace Vantor
