#include "game/account/purse/price_tag.h"

#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "game/account/player/vnt_player_data.h"

namespace Vantor {

void PriceTag::Describe(TypeBuilder<PriceTag>& type) {
  type.Field("Currency", &PriceTag::Currency_).Field("Amount", &PriceTag::Amount_);
}

void PriceTag::Show(const Amounts& price) {
  const bool costs = !price.empty() && price.front().second > 0;
  Owner().SetActive(costs);
  if (!costs) return;
  const auto& [currency, amount] = price.front();
  const CurrencySO* const look = VNTPlayerData::Instance()->Wallet().FindCurrencyData(currency);
  Currency_->SetSprite(look ? look->icon : nullptr);
  Amount_->SetText(Format("{0:N0}", amount));
}

}  // namespace Vantor
