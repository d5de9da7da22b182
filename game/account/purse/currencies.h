/*
 * Models amounts that a player can hold as small objects with events. Expendable keeps the amount,
 * Currency adds a code, and MarkedCurrency adds a second id that names one member of a family;
 * Coin, Fragment and Keys build on these, while Item counts an amount under an item id and is no
 * Currency. The bases have protected constructors where only their final VNT classes are meant to
 * be created. MarkedCollector groups shared Currency objects by code, so a change made through it
 * is seen by each other holder of the same object.
 */
#pragma once
#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/describe.h"
#include "engine/data/event.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"

// Balances as objects. The screens ask the purse by code instead.
namespace Vantor {

enum class eCoinKind { Soft, Hard, Other };
enum class FragmentKindEnum { Character, Gear, Other };
enum class KeyKindEnum { Vorhold, Gacha, Other };
enum class ServerCurrencyID { Coins, Gems, GearFragments, CharacterShards, VorholdKeys, GachaKeys };
// The names are the codes of the runners' shards.
enum class eCharacterCurrencyIDs { csVeyla = 1, csCorvanth, csHadra, csDunric, csFirst, csMad, csIlvessa };
EnumNames<eCoinKind> NamesOf(eCoinKind);
EnumNames<FragmentKindEnum> NamesOf(FragmentKindEnum);
EnumNames<KeyKindEnum> NamesOf(KeyKindEnum);
EnumNames<eCharacterCurrencyIDs> NamesOf(eCharacterCurrencyIDs);

// The counting side alone, without any identity. ICurrency and IItem supply the identity, which
// lets Currency and Item share the arithmetic of Expendable and still be told apart by type.
class IExpendable {
 public:
  virtual ~IExpendable() = default;
  virtual int GetAmount() const = 0;
  virtual int Acquire(int amount) = 0;  // returns the new amount, as Waste does
  virtual int Waste(int amount) = 0;
  virtual bool HasEnough(int amount) const = 0;
};
class ICurrency {
 public:
  virtual ~ICurrency() = default;
  virtual const std::string& GetCurrencyCode() const = 0;
};
class IItem {
 public:
  virtual ~IItem() = default;
  virtual const std::string& GetItemID() const = 0;
  virtual const std::string& GetDisplayName() const = 0;
};
// SetMarkedID returns the id that is in force afterwards, which need not be the one passed in.
class IMarked {
 public:
  virtual ~IMarked() = default;
  virtual const std::string& GetMarkedID() const = 0;
  virtual const std::string& SetMarkedID(std::string id) = 0;
};
// Both are empty and add no behaviour: they only make Fragment and Keys distinguishable through a
// base class.
class iFragment {};
class iKeys {};

// Amount_ is private, so derived classes change it through Acquire, Waste, Clear or the inner
// setter as well. The constructor and the setter take an amount as it is, without a range check.
class Expendable : public IExpendable {
 public:
  static void Describe(TypeBuilder<Expendable>& type);

  // A float holds whole numbers exactly only up to 16,777,216, so 16,777,217 comes back as
  // 16,777,216. Use AmountInt for comparisons and sums.
  float Amount() const { return static_cast<float>(Amount_); }
  int AmountInt() const { return Amount_; }
  int GetAmount() const override { return Amount_; }
  int Acquire(int amount) override;
  int Waste(int amount) override;  // changes nothing if there is less
  // Zero or a negative amount passes whenever Amount_ is not negative. With 5 held, 5 is enough
  // and 6 is not.
  bool HasEnough(int amount) const override { return Amount_ >= amount; }
  // Raises neither OnAcquire nor OnWaste, so whoever shows the amount has to be told by other
  // means.
  void Clear() { Amount_ = 0; }
  Event<int /*now*/, int /*before*/> OnAcquire, OnWaste;

  // Sets amounts without an event.
  struct ExpendableInnerSetter {
    // A nested struct may reach the private members of its enclosing class, which is why this can
    // write Amount_ directly.
    static void SetCurrencyAmount(Expendable& currency, int amount) { currency.Amount_ = amount; }
    static void Clear(Expendable& currency) { currency.Clear(); }
  };

 protected:
  explicit Expendable(int amount = 0) : Amount_(amount) {}

 private:
  int Amount_;
};

// The code is plain data and may be empty, as it is after default construction.
class Currency : public Expendable, public ICurrency {
 public:
  static void Describe(TypeBuilder<Currency>& type);
  explicit Currency(std::string code = {}, int amount = 0) : Expendable(amount), CurrencyCode_(std::move(code)) {}

  const std::string& CurrencyCode() const { return CurrencyCode_; }
  const std::string& GetCurrencyCode() const override { return CurrencyCode_; }
  // Nobody is told of the new code. A MarkedCollector looks a currency up by the code it has at
  // the time of the call, so change the code before adding the object there.
  void SetCurrencyCodeAndDisplay(std::string code) { CurrencyCode_ = std::move(code); }
  void SetCurrencyCodeAndDisplay(std::string code, int amount);

 private:
  std::string CurrencyCode_;
};

class Coin : public Currency {
 public:
  static void Describe(TypeBuilder<Coin>& type) { type.Base<Currency>().Field("CoinKind", &Coin::CoinKind); }
  eCoinKind CoinKind;

 protected:
  // Protected, so that a Coin exists only as part of a derived class such as VNTCoin.
  explicit Coin(eCoinKind kind = eCoinKind::Soft, std::string code = {}, int amount = 0)
      : Currency(std::move(code), amount), CoinKind(kind) {}
};
class VNTCoin final : public Coin {
 public:
  VNTCoin(eCoinKind kind, std::string code, int amount) : Coin(kind, std::move(code), amount) {}
};

// One currency of a family, such as the shards of one runner.
class MarkedCurrency : public Currency, public IMarked {
 public:
  static void Describe(TypeBuilder<MarkedCurrency>& type);
  // Returned by reference: copy the text if it has to outlive this object.
  const std::string& MarkedID() const { return MarkedID_; }
  const std::string& GetMarkedID() const override { return MarkedID_; }
  const std::string& SetMarkedID(std::string id) override;  // only the first one counts

 protected:
  explicit MarkedCurrency(std::string markedId = {}, std::string code = {}, int amount = 0)
      : Currency(std::move(code), amount), MarkedID_(std::move(markedId)) {}

 private:
  std::string MarkedID_;
};

class Fragment : public MarkedCurrency, public iFragment {
 public:
  static void Describe(TypeBuilder<Fragment>& type);
  // Returns the marked id as text, not the enum in FragmentKind_, which SetFragmentVoid changes.
  // The two are independent: setting one leaves the other as it is.
  const std::string& FragmentKind() const { return MarkedID(); }
  void SetFragmentVoid(FragmentKindEnum kind) { FragmentKind_ = kind; }

 protected:
  explicit Fragment(FragmentKindEnum kind = FragmentKindEnum::Character, std::string markedId = {},
                    std::string code = {}, const std::string& /*displayName*/ = {}, int amount = 0)
      : MarkedCurrency(std::move(markedId), std::move(code), amount), FragmentKind_(kind) {}

 private:
  FragmentKindEnum FragmentKind_;
};
class VNTFragments final : public Fragment {
 public:
  VNTFragments(FragmentKindEnum kind, std::string markedId, std::string code, const std::string& displayName,
               int amount)
      : Fragment(kind, std::move(markedId), std::move(code), displayName, amount) {}
};

class Keys : public MarkedCurrency, public iKeys {
 public:
  static void Describe(TypeBuilder<Keys>& type);
  // As in Fragment, this is the marked id; SetKeysKind changes only the enum in KeyKind_.
  const std::string& KeyKind() const { return MarkedID(); }
  void SetKeysKind(KeyKindEnum kind) { KeyKind_ = kind; }

 protected:
  explicit Keys(KeyKindEnum kind = KeyKindEnum::Vorhold, std::string markedId = {}, std::string code = {},
                const std::string& /*displayName*/ = {}, int amount = 0)
      : MarkedCurrency(std::move(markedId), std::move(code), amount), KeyKind_(kind) {}

 private:
  KeyKindEnum KeyKind_;
};
class VNTKeys final : public Keys {
 public:
  VNTKeys(KeyKindEnum kind, std::string markedId, std::string code, const std::string& displayName, int amount)
      : Keys(kind, std::move(markedId), std::move(code), displayName, amount) {}
};

// Not a Currency, although it offers CurrencyCode, so it cannot be put into a MarkedCollector.
class Item : public Expendable, public IItem {
 public:
  // The item id doubles as the code, so code that asks for CurrencyCode can treat items and
  // currencies alike.
  const std::string& CurrencyCode() const { return ItemID_; }
  const std::string& GetItemID() const override { return ItemID_; }
  const std::string& GetDisplayName() const override { return DisplayName_; }
  const std::string& GetDescription() const { return Description_; }
  bool GetIsStackable() const { return IsStackable_; }
  void SetData(std::string id, std::string displayName, std::string description, bool isStackable);

 protected:
  explicit Item(std::string id, std::string displayName = {}, std::string description = {}, bool isStackable = false,
                int amount = 0);

 private:
  std::string ItemID_, DisplayName_, Description_;
  bool IsStackable_;
};

// The currencies of one family, by code. They are the same objects as in the list that they come from.
class MarkedCollector {
 public:
  using CurrencyPtr = std::shared_ptr<Currency>;
  // The lowest int, -2147483648, is used because small negative numbers and zero could be mistaken
  // for an amount.
  static constexpr int kErrorValue = std::numeric_limits<int>::min();

  explicit MarkedCollector(const std::vector<CurrencyPtr>& currencies);
  MarkedCollector(const std::vector<CurrencyPtr>& currencies, std::string_view family);  // those with it in their code

  void UpdateMarkedCurrency(const std::vector<CurrencyPtr>& currencies);
  bool AddMarkedCurrency(const CurrencyPtr& currency);  // false if there is one of that code
  // Goes by code, not by object: any Currency with the same code removes the entry. The object
  // itself lives on while others share it.
  bool RemoveMarkedCurrency(const Currency& currency) { return dict_.Remove(currency.CurrencyCode()); }
  bool HasMarkedCurrency(const std::string& code) const { return dict_.Contains(code); }
  bool HasMarkedCurrency(const Currency& currency) const { return HasMarkedCurrency(currency.CurrencyCode()); }
  CurrencyPtr GetMarkedCurrency(const std::string& code) const;  // null if there is none
  CurrencyPtr GetMarkedCurrency(const Currency& currency) const { return GetMarkedCurrency(currency.CurrencyCode()); }
  // Both return the new amount, or kErrorValue for an unknown code.
  int AddAmountInMarkedCurrency(const std::string& code, int amount);
  int ReduceAmountInMarkedCurrency(const std::string& code, int amount);
  // The map is a copy, so adding or removing entries in it leaves the collector alone. Its
  // pointers still lead to the shared objects, so changing an amount through them does show here.
  OrderedMap<std::string, CurrencyPtr> MarkedCurrencyDict() const { return dict_; }
  bool Any() const { return !base_.empty(); }

 private:
  // Both members share ownership of the currencies, which therefore stay alive as long as the
  // collector refers to them.
  std::vector<CurrencyPtr> base_;
  OrderedMap<std::string, CurrencyPtr> dict_;
};

}  // namespace Vantor
