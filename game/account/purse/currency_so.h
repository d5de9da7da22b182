#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor {

enum class CurrencySpecies { Untyped, Shards, Fragments };
EnumNames<CurrencySpecies> NamesOf(CurrencySpecies);

// The icons and texts of one currency.
class CurrencySO final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CurrencySO>& type);

  std::string id;  // the currency's code
  CurrencySpecies species = CurrencySpecies::Untyped;
  std::string amount;  // a starting amount; the game takes all balances from the backend
  Ref<Sprite> icon;
  Ref<Sprite> runnerFace;  // portrait of the runner whom these shards belong to; others look the same
  Ref<Sprite> BundleIcon() const { return bundleIcon_ ? bundleIcon_ : icon; }  // icon for large amounts

 private:
  Ref<Sprite> bundleIcon_;
};

}  // namespace Vantor
