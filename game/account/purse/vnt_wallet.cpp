/*
 * Keeps the player's balances by code and tells the screens when they change. Rebuild composes
 * them from the backend's wallet, the amounts preset in prewantedCurrencies_ and the changes still
 * pending. Adding, reducing and paying do not touch balances_ themselves: they hand a change to
 * pending_, whose Changed event leads back to Rebuild. RegisterCurrency, Clear and
 * WalletInnerSetter do write balances_ directly, and what they write lasts only until the next
 * Rebuild. InitializeData has to run before anything is spent or refreshed.
 */
#include "game/account/purse/vnt_wallet.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/json/map_value.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"

namespace Vantor {

void VNTWallet::Describe(TypeBuilder<VNTWallet>& type) {
  // Some strings differ from their members, as CharacterChardsCoinsCurrencyID does from
  // CharacterShardsCurrencyID_. Search for the string when you trace a field.
  type.Field("CoinsCurrencyID", &VNTWallet::CoinsCurrencyID)
      .Field("GemsCurrencyID", &VNTWallet::GemsCurrencyID_)
      .Field("ReviveCoinsCurrencyID", &VNTWallet::ReviveCoinsCurrencyID_)
      .Field("GearsFragmentsCurrencyID", &VNTWallet::GearsFragmentsCurrencyID_)
      .Field("CharacterChardsCoinsCurrencyID", &VNTWallet::CharacterShardsCurrencyID_)
      .Field("VorholdKeysCurrencyID", &VNTWallet::VorholdKeysCurrencyID_)
      .Field("GachaKeysCoinsCurrencyID", &VNTWallet::GachaKeysCurrencyID_)
      .Field("currencies", &VNTWallet::balances_)
      .Field("prewantedCurrencies", &VNTWallet::prewantedCurrencies_)
      .Field("currencyProcedureToDo", &VNTWallet::currencyProcedureToDo_);
}

Task<> VNTWallet::InitializeData() {
  // A second call must not subscribe again, or each change would rebuild the balances twice.
  if (pending_) co_return;
  ServiceLocator& services = Services();
  economy_ = &services.Resolve<EconomySystem>();
  pending_ = MakeOwned<PendingChanges>(services.Resolve<NakamaSystem>());
  // Rebuild reads both economy_ and pending_, so both are set before it is connected to anything
  // that can call it.
  pending_->Changed.Add(this, &VNTWallet::Rebuild);
  economy_->Observe(this, &VNTWallet::OnEconomySystemChanged);
}

void VNTWallet::OnEconomySystemChanged(EconomySystem&) { Rebuild(); }

// Starts from nothing each time, so pending changes are applied once to fresh balances and never
// pile up. A code that has vanished since the last time gets no event of its own.
void VNTWallet::Rebuild() {
  const OrderedMap<std::string, std::int64_t> before = std::move(balances_);
  balances_ = {};
  if (currencyProcedureToDo_ != EReceiveItemProcedure::OnlyLocal)
    for (const auto& [code, balance] : economy_->Wallet()) balances_.Add(code, balance);
  // Runs after the backend's balances and assigns, so when both sources are used, the preset
  // amount wins for its code. Text that is no number counts as 0.
  if (currencyProcedureToDo_ != EReceiveItemProcedure::OnlyServer)
    for (const Ref<CurrencySO>& currency : prewantedCurrencies_)
      if (currency) balances_[currency->id] = ParseNumber<int>(currency->amount).value_or(0);
  pending_->AddTo(balances_);
  // A run's end or a purchase, which has changed the balances, must go on even if a listener fails.
  const auto tell = [this](const auto& listeners) {
    // Wrapped around each event separately, so a failure for one currency does not keep the others
    // from being announced.
    try {
      listeners();
    } catch (...) {
      LogException(std::current_exception(), "A listener of the purse", this);
    }
  };
  // Walks a copy, because a listener may change the wallet and with it balances_. For the same
  // reason the event carries the amount read at that moment, not the one from the copy.
  for (const auto& [code, balance] : OrderedMap(balances_)) {
    const std::int64_t* const old = before.Find(code);
    // These three are announced at each Rebuild if they are in the balances, even when the amount
    // is the same.
    const bool always = code == CoinsCurrencyID || code == GemsCurrencyID_ || code == ReviveCoinsCurrencyID_;
    if (always || !old || *old != balance) tell([&] { RaiseChange(code, GetCurrencyAmount(code)); });
  }
  tell(Changed);
}

// The first match wins: exact codes come before the families, which match by a part of the code. A
// code that fits none raises nothing here, and only Changed tells of it.
void VNTWallet::RaiseChange(const std::string& code, int balance) const {
  if (code == CoinsCurrencyID) return OnCoinsChange(balance);
  if (code == GemsCurrencyID_) return OnGemsChange(balance);
  if (code == ReviveCoinsCurrencyID_) return OnReviveCoinsChange(balance);
  if (Contains(code, CharacterShardsCurrencyID_)) return OnCharacterShardsChange(code, balance);
  if (Contains(code, GearsFragmentsCurrencyID_)) return OnGearFragmentChange(code, balance);
  if (Contains(code, VorholdKeysCurrencyID_)) return OnVorholdKeysChanged(code, balance);
  if (Contains(code, GachaKeysCurrencyID_)) return OnGachaKeysChanged(code, balance);
}

// ---- balances ----

int VNTWallet::GetCurrencyAmount(std::string_view code) const {
  // An unknown code gives 0. Larger balances are cut to the range of int, so 3,000,000,000 is
  // returned as 2,147,483,647.
  const std::int64_t* const balance = balances_.Find(std::string(code));
  using Int = std::numeric_limits<int>;
  return balance ? static_cast<int>(std::clamp<std::int64_t>(*balance, Int::min(), Int::max())) : 0;
}

bool VNTWallet::HasCurrency(std::string_view code, int amount) const {
  // Less than 1 is affordable for unknown codes, too.
  return amount < 1 || GetCurrencyAmount(code) >= amount;
}

// Costs are negative here. With a balance of 100, -100 passes and -101 does not; gains pass even
// for a code without a balance.
bool VNTWallet::CanSpend(const Amounts& changes) const {
  return std::ranges::all_of(changes, [&](const auto& change) {
    const std::int64_t* const balance = balances_.Find(change.first);
    return change.second >= 0 || (balance && *balance + change.second >= 0);
  });
}

Amounts VNTWallet::Family(const std::string& id) const {
  Amounts family;
  for (const auto& [code, balance] : balances_) {
    // An empty id is part of any code and would make the whole wallet one family.
    if (!id.empty() && Contains(code, id)) family.emplace_back(code, balance);
  }
  return family;
}

bool VNTWallet::HoldsOf(const std::string& family, std::string_view code) const {
  return !family.empty() && Contains(code, family) && Holds(code);
}

int VNTWallet::AmountIn(const std::string& family, std::string_view code) const {
  return HoldsOf(family, code) ? GetCurrencyAmount(code) : 0;
}

const CurrencySO* VNTWallet::FindCurrencyData(std::string_view id) const {
  for (const Ref<CurrencySO>& currency : prewantedCurrencies_) {
    if (currency && currency->id == id) return currency.Get();
  }
  return nullptr;
}

Ref<Sprite> VNTWallet::IconOf(std::string_view id) const {
  const CurrencySO* const look = FindCurrencyData(id);
  return look ? look->icon : nullptr;
}

// ---- changes ----

// Before the balances are loaded every currency counts as known, so that nothing earned is lost.
bool VNTWallet::Holds(std::string_view code) const {
  return balances_.Contains(std::string(code)) || (economy_ && !economy_->IsInitialized());
}

// The sign of amount is ignored: 5 and -5 both add 5. Returns -1 for an unknown code.
int VNTWallet::AddCurrency(std::string_view code, int amount, std::string requestId) {
  if (!Holds(code)) return -1;
  // Widened before abs, because the lowest int has no positive counterpart in int.
  if (amount != 0) WasteCurrencies({{std::string(code), std::abs(std::int64_t(amount))}}, std::move(requestId));
  return GetCurrencyAmount(code);
}

// Ignores the sign as well. If the balance is too small, WasteCurrencies sends nothing and the
// unchanged amount is returned.
int VNTWallet::ReduceCurrency(std::string_view code, int amount) {
  if (!Holds(code)) return -1;
  if (amount != 0) WasteCurrencies({{std::string(code), -std::abs(std::int64_t(amount))}});
  return GetCurrencyAmount(code);
}

// Here the sign does count: -3 takes 3 away, 3 adds 3. A code outside the family gives kErrorValue
// rather than -1.
int VNTWallet::AddTo(const std::string& family, std::string_view code, int amount) {
  if (!HoldsOf(family, code)) return kErrorValue;
  return amount < 0 ? ReduceCurrency(code, amount) : AddCurrency(code, amount);
}

const char* VNTWallet::GetStringNameByGearType(GearSystem::GearTypes type) {
  // Indexed by the enum's value, so the order must follow GearSystem::GearTypes. A negative value
  // turns into a huge index and ends in the empty text, like one past the end.
  static constexpr const char* codes[] = {"gfTool", "gfArm", "gfLeg", "gfTotem", "gfPetBackpack", "gfPetCompanion"};
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(codes) ? codes[index] : "";
}

// All changes go out as one or none does. True means that the outbox has been given them, not that
// the backend has booked them.
bool VNTWallet::WasteCurrencies(Amounts changes, std::string requestId) {
  if (!pending_ || !CanSpend(changes)) return false;
  pending_->Send({.Currencies = std::move(changes), .RequestId = std::move(requestId)});
  return true;
}

Task<Payment> VNTWallet::Pay(Change change) {
  // Also the answer before InitializeData has run. It comes before the check of the balance, so a
  // second click during a payment is not reported as too little money.
  if (paying_ || !pending_) co_return {Payment::Answer::Busy};
  if (!CanSpend(change.Currencies)) co_return {Payment::Answer::TooLittle};
  // Lives across the co_await until the coroutine ends, so that payments do not overlap. Errors
  // from Apply reach the caller.
  const Busy busy(paying_);
  co_return {Payment::Answer::Paid, co_await pending_->Apply(std::move(change))};
}

// Prices are positive here, unlike the changes in CanSpend. A price of 300 with 120 held lacks
// 180; an unknown code counts as 0 held.
Amounts VNTWallet::MissingFor(const Amounts& price) const {
  Amounts missing;
  for (const auto& [code, amount] : price) {
    const std::int64_t* const balance = balances_.Find(code);
    if (const std::int64_t lack = amount - (balance ? *balance : 0); lack > 0) missing.emplace_back(code, lack);
  }
  return missing;
}

Task<> VNTWallet::SetAllCurrencyToZero() {
  static constexpr const char* Cleared[] = {
      "coins",      "gems",          "csVeyla",        "csDunric",   "csHadra",        "csFirst",
      "csMad",      "csIlvessa",     "csCorvanth",     "gfArm",      "gfLeg",          "gfTool",
      "gfTotem",    "gfPetBackpack", "gfPetCompanion", "gkGacha",    "gkGachaPremium", "vorholdKey",
      "eventCoin1", "eventCoin2",    "eventCoin3",     "eventCoin4", "eventCoin5"};
  Amounts all;
  for (const char* const currency : Cleared)
    if (const std::int64_t amount = AmountOf(economy_->Wallet(), currency)) all.emplace_back(currency, -amount);
  if (!all.empty()) co_await economy_->Grant(std::move(all));
}

Task<> VNTWallet::RefreshWallet() { return economy_->Refresh(); }

// ---- balances as objects ----

VNTWallet::CurrencyPtr VNTWallet::SearchForCurrencyInWallet(std::string_view code) const {
  // The object is a new snapshot: changing it does not change the wallet, and later changes of the
  // wallet do not reach it.
  const bool isHeld = balances_.Contains(std::string(code));
  return isHeld ? std::make_shared<Currency>(std::string(code), GetCurrencyAmount(code)) : nullptr;
}
VNTWallet::CurrencyPtr VNTWallet::SearchForCurrencyInWallet(const Currency& like) const {
  return SearchForCurrencyInWallet(like.CurrencyCode());
}
VNTWallet::CurrencyPtr VNTWallet::GetGearFragmentsByGearType(GearSystem::GearTypes type) const {
  return GetCurrency(GetStringNameByGearType(type));
}
std::vector<VNTWallet::CurrencyPtr> VNTWallet::Currencies() const {
  std::vector<CurrencyPtr> all;
  for (const auto& [code, balance] : balances_) all.push_back(GetCurrency(code));
  return all;
}

bool VNTWallet::HasCurrency(const Currency& currency, int amount) const {
  // Only the code of the argument matters, not its amount. Unlike the version by code, an unheld
  // currency is refused even for an amount of 0.
  const CurrencyPtr own = SearchForCurrencyInWallet(currency);
  return own && own->HasEnough(amount);
}
int VNTWallet::GetCurrencyAmount(const Currency& currency) const {
  const CurrencyPtr own = SearchForCurrencyInWallet(currency);
  // Here -1 marks an unheld currency, where the version by code returns 0.
  return own ? own->GetAmount() : -1;
}
int VNTWallet::AddCurrency(const Currency& currency, int amount) {
  // Registered first, so that Holds knows the code and the call below does not return -1.
  RegisterCurrency(currency.CurrencyCode(), currency.GetAmount());
  return AddCurrency(currency.CurrencyCode(), amount);
}
int VNTWallet::ReduceCurrency(const Currency& currency, int amount) {
  if (SearchForCurrencyInWallet(currency)) return ReduceCurrency(currency.CurrencyCode(), amount);
  // An unheld currency is only registered with the amount of its object; nothing is reduced or
  // sent.
  RegisterCurrency(currency.CurrencyCode(), currency.GetAmount());
  return -1;
}

void VNTWallet::SetCurrencies(const std::vector<CurrencyPtr>& currencies) {
  for (const CurrencyPtr& currency : currencies) RegisterCurrency(currency);
}
VNTWallet::CurrencyPtr VNTWallet::RegisterCurrency(const CurrencyPtr& currency) {
  // The pointer must not be null. No event is raised.
  balances_.Add(currency->CurrencyCode(), currency->GetAmount());
  return currency;
}
VNTWallet::CurrencyPtr VNTWallet::RegisterCurrency(std::string_view code, int amount) {
  balances_.Add(std::string(code), amount);
  return GetCurrency(code);
}
void VNTWallet::Clear() {
  // Keeps the codes, so they still count as held. Nothing is sent to the backend and no event is
  // raised.
  for (const auto& [code, balance] : OrderedMap(balances_)) balances_[code] = 0;
}
void VNTWallet::WalletInnerSetter::SetWalletCurrencyAmount(VNTWallet& wallet, const std::string& code, int amount) {
  wallet.balances_[code] = amount;
}

}  // namespace Vantor
