/*
 * Spells out the names of the species and the fields of a currency asset for the engine's type
 * description. Nothing derives these lists, so a new enum value or described member needs its
 * entry here too.
 */
#include "game/account/purse/currency_so.h"

namespace Vantor {

EnumNames<CurrencySpecies> NamesOf(CurrencySpecies) {
  using enum CurrencySpecies;
  static constexpr std::pair<std::string_view, CurrencySpecies> names[] = {
      {"Untyped", Untyped}, {"Shards", Shards}, {"Fragments", Fragments}};
  return names;
}

void CurrencySO::Describe(TypeBuilder<CurrencySO>& type) {
  type.Field("id", &CurrencySO::id)
      .Field("species", &CurrencySO::species)
      .Field("amount", &CurrencySO::amount)
      .Field("icon", &CurrencySO::icon)
      .Field("runnerFace", &CurrencySO::runnerFace)
      .Field("bundleIcon", &CurrencySO::bundleIcon_);
}

}  // namespace Vantor
