#pragma once
#include <limits>
#include <memory>
#include <vector>

#include "game/account/purse/currencies.h"
#include "game/account/purse/currency_so.h"
#include "game/account/purse/pending_changes.h"
#include "game/account/receive_item_procedure.h"
#include "game/account/wallet.h"
#include "game/gear/gear_types.h"
#include "game/scriptable_object_with_persistent_data.h"
#include "services/backend/economy_system.h"

namespace Vantor {

// The outcome of a purchase.
struct Payment {
  enum class Answer { Paid, TooLittle, Busy };  // TooLittle: of any currency; Busy: another purchase is running
  Answer Answer = Answer::Busy;
  ChangeResult Result{};

  explicit operator bool() const { return Answer == Answer::Paid; }
};

// The player's purse. Shows the backend's balances together with pending changes, so that income and spending are
// visible at once.
class VNTWallet final : public ScriptableObjectWithPersistentData, public iSaveable, public IWallet {
 public:
  static void Describe(TypeBuilder<VNTWallet>& type);
  Task<> InitializeData() override;
  void ClearData() override {}  // the backend keeps the balances

  bool HasCurrency(std::string_view code, int amount) const override;
  int GetCurrencyAmount(std::string_view code) const override;
  int AddCurrency(std::string_view code, int amount, std::string requestId = {}) override;
  int ReduceCurrency(std::string_view code, int amount) override;
  // Changes several balances at once; negative amounts are spent. If one balance is too low, changes nothing and
  // returns false.
  bool WasteCurrencies(Amounts changes, std::string requestId = {});
  // For purchases: the backend does all of the change or nothing. The purse shows the price as spent at once. Throws
  // the backend's errors; if the result is not Paid, nothing was sent.
  Task<Payment> Pay(Change change);
  Amounts MissingFor(const Amounts& price) const;  // returns the missing amount of each currency
  Task<> RefreshWallet();
  Task<> SetAllCurrencyToZero();  // at the backend, too; energy, experience and revive coins stay

  int Coins() const { return GetCurrencyAmount(CoinsCurrencyID); }
  int Gems() const { return GetCurrencyAmount(GemsCurrencyID_); }
  int GetReviveCoins() const { return GetCurrencyAmount(ReviveCoinsCurrencyID_); }
  std::string GetDisplayCoins() const { return "COINS:  " + std::to_string(Coins()); }
  std::string GetDisplayGems() const { return "GEMS:  " + std::to_string(Gems()); }
  bool HasCoins() const { return Holds(CoinsCurrencyID); }  // also true for a balance of 0
  bool HasGems() const { return Holds(GemsCurrencyID_); }
  int AddCoins(int amount) { return AddCurrency(CoinsCurrencyID, amount); }
  int AddGems(int amount) { return AddCurrency(GemsCurrencyID_, amount); }
  int AddReviveCoins(int amount) { return AddCurrency(ReviveCoinsCurrencyID_, amount); }
  int ReduceCoins(int amount) { return ReduceCurrency(CoinsCurrencyID, amount); }
  int ReduceReviveCoins(int amount) { return ReduceCurrency(ReviveCoinsCurrencyID_, amount); }

  // All balances of a family of currencies, by code.
  Amounts GearFragments() const { return Family(GearsFragmentsCurrencyID_); }
  Amounts CharacterShards() const { return Family(CharacterShardsCurrencyID_); }
  Amounts VorholdKeys() const { return Family(VorholdKeysCurrencyID_); }
  Amounts GachaKeys() const { return Family(GachaKeysCurrencyID_); }
  // One currency of a family; 0 if the family has none of that code.
  bool HasGearFragment(std::string_view code) const { return HoldsOf(GearsFragmentsCurrencyID_, code); }
  bool HasCharacterShards(std::string_view code) const { return HoldsOf(CharacterShardsCurrencyID_, code); }
  bool HasVorholdKeys(std::string_view code) const { return HoldsOf(VorholdKeysCurrencyID_, code); }
  bool HasGachaKeys(std::string_view code) const { return HoldsOf(GachaKeysCurrencyID_, code); }
  int GetGearFragment(std::string_view code) const { return AmountIn(GearsFragmentsCurrencyID_, code); }
  int GetCharacterShards(std::string_view code) const { return AmountIn(CharacterShardsCurrencyID_, code); }
  int GetCharacterShards(eCharacterCurrencyIDs runner) const { return GetCharacterShards(NameOfEnum(runner)); }
  int GetVorholdKeys(std::string_view code) const { return AmountIn(VorholdKeysCurrencyID_, code); }
  int GetGachaKeys(std::string_view code) const { return AmountIn(GachaKeysCurrencyID_, code); }

  // Add to one currency of a family; negative amounts are spent. Return the new balance, or kErrorValue if the family
  // has no currency of that code.
  static constexpr int kErrorValue = std::numeric_limits<int>::min();
  int AddGearFragment(std::string_view code, int amount) { return AddTo(GearsFragmentsCurrencyID_, code, amount); }
  int AddGearFragmentByGearType(GearSystem::GearTypes type, int amount) {
    return AddGearFragment(GetStringNameByGearType(type), amount);
  }
  int AddCharacterShards(std::string_view code, int amount) { return AddTo(CharacterShardsCurrencyID_, code, amount); }
  int AddVorholdKeys(std::string_view code, int amount) { return AddTo(VorholdKeysCurrencyID_, code, amount); }
  int AddGachaKeys(std::string_view code, int amount) { return AddTo(GachaKeysCurrencyID_, code, amount); }
  // Code of the fragments for such gear; empty if there is no such type.
  static const char* GetStringNameByGearType(GearSystem::GearTypes type);

  // ---- balances as objects ----
  // Each call makes new ones, which show the balance of that moment.
  using CurrencyPtr = std::shared_ptr<Currency>;
  std::vector<CurrencyPtr> Currencies() const;
  CurrencyPtr SearchForCurrencyInWallet(std::string_view code) const;  // null if the purse lacks it
  CurrencyPtr SearchForCurrencyInWallet(const Currency& like) const;
  CurrencyPtr GetCurrency(std::string_view code) const { return SearchForCurrencyInWallet(code); }
  CurrencyPtr GetGearFragmentsByGearType(GearSystem::GearTypes type) const;
  bool HasCurrency(const Currency& currency, int amount) const;  // false if the purse lacks it, also for no amount
  int GetCurrencyAmount(const Currency& currency) const;  // -1 if the purse lacks it
  int AddCurrency(const Currency& currency, int amount);
  int ReduceCurrency(const Currency& currency, int amount);

  // These change only what this device shows, until the balances change the next time.
  void SetCurrencies(const std::vector<CurrencyPtr>& currencies);  // adds those that the purse lacks
  CurrencyPtr RegisterCurrency(const CurrencyPtr& currency);
  CurrencyPtr RegisterCurrency(std::string_view code, int amount);  // returns the purse's own if it has one
  void Clear();  // all balances are 0
  struct WalletInnerSetter {
    static void SetWalletCurrencyAmount(VNTWallet& wallet, const std::string& code, int amount);
    static void ClearWalletCurrency(VNTWallet& wallet) { wallet.Clear(); }
  };

  const CurrencySO* FindCurrencyData(std::string_view id) const;  // null if the currency is never shown
  Ref<Sprite> IconOf(std::string_view id) const;  // null, too

  Event<> Changed;  // raised after a change of any balance
  // With the new balance. Also raised, with the same balance, when the backend has answered.
  Event<int> OnCoinsChange, OnGemsChange, OnReviveCoinsChange;
  Event<const std::string& /*code*/, int> OnGearFragmentChange, OnCharacterShardsChange, OnVorholdKeysChanged,
      OnGachaKeysChanged;

  std::string CoinsCurrencyID = "coins";

 private:
  bool Holds(std::string_view code) const;
  bool CanSpend(const Amounts& changes) const;
  void OnEconomySystemChanged(EconomySystem& economy);
  void Rebuild();
  void RaiseChange(const std::string& code, int balance) const;
  Amounts Family(const std::string& id) const;
  bool HoldsOf(const std::string& family, std::string_view code) const;
  int AmountIn(const std::string& family, std::string_view code) const;
  int AddTo(const std::string& family, std::string_view code, int amount);

  std::string GemsCurrencyID_ = "gems", ReviveCoinsCurrencyID_ = "reviveCoin";
  // A family consists of all currencies whose code contains this text.
  std::string GearsFragmentsCurrencyID_ = "gf", CharacterShardsCurrencyID_ = "cs",
              VorholdKeysCurrencyID_ = "vorholdKey", GachaKeysCurrencyID_ = "gkGacha";
  std::vector<Ref<CurrencySO>> prewantedCurrencies_;
  EReceiveItemProcedure currencyProcedureToDo_ = EReceiveItemProcedure::OnlyServer;

  Ref<EconomySystem> economy_;
  Owned<PendingChanges> pending_;
  OrderedMap<std::string, std::int64_t> balances_;
  bool paying_ = false;
};

}  // namespace Vantor
