#include "game/account/purse/vnt_wallet.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/text.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"

namespace Vantor {

void VNTWallet::Describe(TypeBuilder<VNTWallet>& type) {
  type.Field("CoinsCurrencyID", &VNTWallet::CoinsCurrencyID)
      .Field("GemsCurrencyID", &VNTWallet::GemsCurrencyID_)
      .Field("ReviveCoinsCurrencyID", &VNTWallet::ReviveCoinsCurrencyID_)
      .Field("GearsFragmentsCurrencyID", &VNTWallet::GearsFragmentsCurrencyID_)
      .Field("CharacterChardsCoinsCurrencyID", &VNTWallet::CharacterShardsCurrencyID_)
      .Field("VorholdKeysCurrencyID", &VNTWallet::VorholdKeysCurrencyID_)
      .Field("GachaKeysCoinsCurrencyID", &VNTWallet::GachaKeysCurrencyID_)
      .Field("prewantedCurrencies", &VNTWallet::prewantedCurrencies_);
}

void VNTWallet::InitializeData() {
  if (pending_) return;
  ServiceLocator& services = Services();
  economy_ = &services.Resolve<EconomySystem>();
  pending_ = MakeOwned<PendingChanges>(services.Resolve<NakamaSystem>());
  pending_->Changed.Add(this, &VNTWallet::Rebuild);
  economy_->Observe(this, &VNTWallet::OnEconomySystemChanged);
}

void VNTWallet::OnEconomySystemChanged(EconomySystem&) { Rebuild(); }

void VNTWallet::Rebuild() {
  const OrderedMap<std::string, std::int64_t> before = std::move(balances_);
  balances_ = {};
  for (const auto& [code, balance] : economy_->Wallet()) balances_.Add(code, balance);
  pending_->AddTo(balances_);
  // A run's end or a purchase, which has changed the balances, must go on even if a listener fails.
  const auto tell = [this](const auto& listeners) {
    try {
      listeners();
    } catch (...) {
      LogException(std::current_exception(), "A listener of the purse", this);
    }
  };
  for (const auto& [code, balance] : OrderedMap(balances_)) {
    const std::int64_t* const old = before.Find(code);
    const bool always = code == CoinsCurrencyID || code == GemsCurrencyID_ || code == ReviveCoinsCurrencyID_;
    if (always || !old || *old != balance) tell([&] { RaiseChange(code, GetCurrencyAmount(code)); });
  }
  tell(Changed);
}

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
  const std::int64_t* const balance = balances_.Find(std::string(code));
  using Int = std::numeric_limits<int>;
  return balance ? static_cast<int>(std::clamp<std::int64_t>(*balance, Int::min(), Int::max())) : 0;
}

bool VNTWallet::HasCurrency(std::string_view code, int amount) const {
  return amount < 1 || GetCurrencyAmount(code) >= amount;
}

bool VNTWallet::CanSpend(const Amounts& changes) const {
  return std::ranges::all_of(changes, [&](const auto& change) {
    const std::int64_t* const balance = balances_.Find(change.first);
    return change.second >= 0 || (balance && *balance + change.second >= 0);
  });
}

Amounts VNTWallet::Family(const std::string& id) const {
  Amounts family;
  for (const auto& [code, balance] : balances_) {
    if (!id.empty() && Contains(code, id)) family.emplace_back(code, balance);
  }
  return family;
}

const CurrencySO* VNTWallet::FindCurrencyData(std::string_view id) const {
  for (const Ref<CurrencySO>& currency : prewantedCurrencies_) {
    if (currency && currency->id == id) return currency.Get();
  }
  return nullptr;
}

// ---- changes ----

// Before the balances are loaded every currency counts as known, so that nothing earned is lost.
bool VNTWallet::Holds(std::string_view code) const {
  return balances_.Contains(std::string(code)) || (economy_ && !economy_->IsInitialized());
}

int VNTWallet::AddCurrency(std::string_view code, int amount, std::string requestId) {
  if (!Holds(code)) return -1;
  if (amount != 0) WasteCurrencies({{std::string(code), std::abs(std::int64_t(amount))}}, std::move(requestId));
  return GetCurrencyAmount(code);
}

int VNTWallet::ReduceCurrency(std::string_view code, int amount) {
  if (!Holds(code)) return -1;
  if (amount != 0) WasteCurrencies({{std::string(code), -std::abs(std::int64_t(amount))}});
  return GetCurrencyAmount(code);
}

int VNTWallet::AddTo(const std::string& family, std::string_view code, int amount) {
  if (family.empty() || !Contains(code, family) || !Holds(code)) return kErrorValue;
  return amount < 0 ? ReduceCurrency(code, amount) : AddCurrency(code, amount);
}

const char* VNTWallet::GetStringNameByGearType(GearSystem::GearTypes type) {
  static constexpr const char* codes[] = {"gfTool", "gfArm", "gfLeg", "gfTotem", "gfPetBackpack", "gfPetCompanion"};
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(codes) ? codes[index] : "";
}

bool VNTWallet::WasteCurrencies(Amounts changes, std::string requestId) {
  if (!pending_ || !CanSpend(changes)) return false;
  pending_->Send({.Currencies = std::move(changes), .RequestId = std::move(requestId)});
  return true;
}

Task<Payment> VNTWallet::Pay(Change change) {
  if (paying_ || !pending_) co_return {Payment::Answer::Busy};
  if (!CanSpend(change.Currencies)) co_return {Payment::Answer::TooLittle};
  const Busy busy(paying_);
  co_return {Payment::Answer::Paid, co_await pending_->Apply(std::move(change))};
}

Amounts VNTWallet::MissingFor(const Amounts& price) const {
  Amounts missing;
  for (const auto& [code, amount] : price) {
    const std::int64_t* const balance = balances_.Find(code);
    if (const std::int64_t lack = amount - (balance ? *balance : 0); lack > 0) missing.emplace_back(code, lack);
  }
  return missing;
}

Task<> VNTWallet::RefreshWallet() { return economy_->Refresh(); }

}  // namespace Vantor
