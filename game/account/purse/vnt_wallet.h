#pragma once
#include <memory>
#include <vector>

#include "game/account/purse/currency_so.h"
#include "game/account/purse/pending_changes.h"
#include "game/account/wallet.h"
#include "services/backend/economy_system.h"

namespace Vantor {

// What became of a purchase.
struct Payment {
  enum class Answer { Paid, TooLittle, Busy };  // too little of one currency; another purchase is under way
  Answer Answer = Answer::Busy;
  ChangeResult Result{};

  explicit operator bool() const { return Answer == Answer::Paid; }
};

// The player's purse: what the backend has, and what is on its way there. Whatever is earned or spent is seen at once.
class VNTWallet final : public DataAsset, public IWallet {
 public:
  static void Describe(TypeBuilder<VNTWallet>& type);
  void InitializeData();  // once the player is signed in; a second time does nothing

  bool HasCurrency(std::string_view code, int amount) const override;
  int GetCurrencyAmount(std::string_view code) const override;
  int AddCurrency(std::string_view code, int amount) override;
  int ReduceCurrency(std::string_view code, int amount) override;
  // Several at once, below 0 to spend. Nothing happens, and it is false, when there is too little of one.
  bool WasteCurrencies(const Amounts& changes);
  // For what is bought: the backend does all of the change or nothing. The price is gone from the purse meanwhile.
  // Unless it is Paid nothing was sent. Fails as the backend does.
  Task<Payment> Pay(Change change);
  Amounts MissingFor(const Amounts& price) const;  // what there is too little of, and how much
  Task<> RefreshWallet();

  int Coins() const { return GetCurrencyAmount(CoinsCurrencyID); }
  int Gems() const { return GetCurrencyAmount(GemsCurrencyID_); }
  int GetReviveCoins() const { return GetCurrencyAmount(ReviveCoinsCurrencyID_); }
  int AddCoins(int amount) { return AddCurrency(CoinsCurrencyID, amount); }
  int AddGems(int amount) { return AddCurrency(GemsCurrencyID_, amount); }
  int AddReviveCoins(int amount) { return AddCurrency(ReviveCoinsCurrencyID_, amount); }

  // By code, all of a family.
  Amounts GearFragments() const { return Family(GearsFragmentsCurrencyID_); }
  Amounts CharacterShards() const { return Family(CharacterShardsCurrencyID_); }
  Amounts VorholdKeys() const { return Family(VorholdKeysCurrencyID_); }
  Amounts GachaKeys() const { return Family(GachaKeysCurrencyID_); }

  const CurrencySO* FindCurrencyData(std::string_view id) const;  // null for one that is never shown

  Event<> Changed;  // any balance
  // The new balance. Also when the backend has spoken and nothing is different.
  Event<int> OnCoinsChange, OnGemsChange, OnReviveCoinsChange;
  Event<const std::string& /*code*/, int> OnGearFragmentChange, OnCharacterShardsChange, OnVorholdKeysChanged,
      OnGachaKeysChanged;

  std::string CoinsCurrencyID = "coins";

 private:
  bool Holds(std::string_view code) const;
  bool CanSpend(const Amounts& changes) const;
  void OnEconomySystemChanged(EconomySystem& economy);
  void Rebuild();
  void Tell(const std::string& code, int balance) const;
  Amounts Family(const std::string& id) const;

  std::string GemsCurrencyID_ = "gems", ReviveCoinsCurrencyID_ = "reviveCoin";
  // Every code of a family holds its id, and no other code does.
  std::string GearsFragmentsCurrencyID_ = "gf", CharacterShardsCurrencyID_ = "cs",
              VorholdKeysCurrencyID_ = "vorholdKey", GachaKeysCurrencyID_ = "gkGacha";
  std::vector<Ref<CurrencySO>> prewantedCurrencies_;

  Ref<EconomySystem> economy_;
  Owned<PendingChanges> pending_;
  OrderedMap<std::string, std::int64_t> balances_;
  bool paying_ = false;
};

}  // namespace Vantor
