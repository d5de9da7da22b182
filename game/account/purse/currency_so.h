#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor {

enum class CurrencySpecies { Untyped, Shards, Fragments };
EnumNames<CurrencySpecies> NamesOf(CurrencySpecies);

// How one currency is shown.
class CurrencySO final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CurrencySO>& type);

  std::string id;  // its code in the wallet
  CurrencySpecies species = CurrencySpecies::Untyped;
  Ref<Sprite> icon;
  Ref<Sprite> whose;  // the runner whom it is for, where others have a currency that looks the same
  Ref<Sprite> BundleIcon() const { return bundleIcon_ ? bundleIcon_ : icon; }  // of a heap of it

 private:
  Ref<Sprite> bundleIcon_;
};

}  // namespace Vantor
