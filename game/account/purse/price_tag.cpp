/*
 * Fills a price tag with the icon and the amount of a price, or hides it when there is nothing to
 * pay. Only the first entry of the price is shown.
 */
#include "game/account/purse/price_tag.h"

#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "game/account/player/vnt_player_data.h"
#include "game/ui/widgets/big_number_abbreviator.h"

namespace Vantor {

void PriceTag::Describe(TypeBuilder<PriceTag>& type) {
  type.Field("Currency", &PriceTag::Currency_)
      .Field("Amount", &PriceTag::Amount_)
      .Field("Shortens", &PriceTag::Shortens_);
}

void PriceTag::Show(const Amounts& price) {
  // The test for an empty price has to come first, since front() needs an element. Zero and
  // negative amounts also hide the tag.
  const bool costs = !price.empty() && price.front().second > 0;
  Owner().SetActive(costs);
  if (!costs) return;
  const auto& [currency, amount] = price.front();
  const VNTPlayerData* const player = VNTPlayerData::Instance();  // null where only the screen is shown
  Currency_->SetSprite(player ? player->Wallet().IconOf(currency) : nullptr);
  Amount_->SetText(Shortens_ ? UI::BigNumberAbbreviator(1000).AbbreviateBigNumber(static_cast<std::int32_t>(amount))
                             : Format("{0:N0}", amount));
}

}  // namespace Vantor
