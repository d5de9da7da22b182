/*
 * Fills a popup with what a ware can give and the share of each part. Show removes the old rows,
 * adds one row for each set and a single row for the weighted choice, and passes the rewards that
 * always come to their own preview. Rows are made from one template and their elements from
 * another. The popup is activated last, when its content is in place, and closing merely
 * deactivates it.
 */
#include "game/shop/drop_info_popup.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "framework/values/times.h"

namespace Vantor::Shop {

using Rewards::RewardDisplayData;
using Rewards::RewardsCatalog;

// ---- a group ----

void DropInfoRow::Describe(TypeBuilder<DropInfoRow>& type) {
  type.Field("NaturePicture", &DropInfoRow::NaturePicture_)
      .Field("NatureText", &DropInfoRow::NatureText_)
      .Field("Elements", &DropInfoRow::Elements_)
      .Field("ElementTemplate", &DropInfoRow::ElementTemplate_);
}

void DropInfoRow::SetNature(const RewardDisplayData& kind) {
  NaturePicture_->SetSprite(kind.Picture);
  NatureText_->SetText(kind.Name);
}

void DropInfoRow::Show(std::string_view id, std::int64_t amount, double share, const Ref<Sprite>& rarityIcon) {
  PartOf<Rewards::WeightedRewardPreview>(Instantiate(*ElementTemplate_, Elements_.Get()))
      .Setup(id, amount, share, rarityIcon);
}

// A set is named by its rarity alone.
void DropInfoRow::Show(const ItemSet& set, double share) {
  const RewardsCatalog& catalogue = RewardsCatalog::Instance();
  const RewardDisplayData look = catalogue.Get(set);
  // A look without a rarity counts as Common, so there is a name to build the id from in any case.
  const std::string rarity(NameOfEnum(look.Rarity.value_or(GearSystem::GearRarities::Common)));
  Show("Rarity_" + rarity, set.Count, share, catalogue.RarityIconOf(look));
}

// ---- the popup ----

void DropInfoPopup::Describe(TypeBuilder<DropInfoPopup>& type) {
  type.Field("CloseButton", &DropInfoPopup::CloseButton_)
      .Field("RowsContainer", &DropInfoPopup::RowsContainer_)
      .Field("RowTemplate", &DropInfoPopup::RowTemplate_)
      .Field("Always", &DropInfoPopup::Always_)
      .Field("AlwaysPreview", &DropInfoPopup::AlwaysPreview_)
      .Field("RestText", &DropInfoPopup::RestText_);
}

void DropInfoPopup::OnCreate() {
  const auto close = [this] { Owner().SetActive(false); };
  CloseButton_->Clicked.Add(this, close);
  // Relies on a direct or named child "Dim", which gets its button here in code.
  Owner().Child("Dim")->Add<Button>().Clicked.Add(this, close);  // a tap beside the popup
}

DropInfoRow& DropInfoPopup::GetNewRow(const RewardDisplayData& kind) {
  auto& row = PartOf<DropInfoRow>(Instantiate(*RowTemplate_, RowsContainer_.Get()));
  row.Clear();
  row.SetNature(kind);
  return row;
}

void DropInfoPopup::Show(const std::string& wareId) {
  const Ware* const ware = Services().Resolve<StoreSystem>().Find(wareId);
  // Leaves before anything is changed, so an unknown id neither opens the popup nor empties it.
  if (!ware) return;
  const RewardsCatalog& catalogue = RewardsCatalog::Instance();
  RowsContainer_->DestroyChildren();
  // Sets listed here are not drawn by weight, so each is shown with the full share of 1.
  for (const ItemSet& set : ware->Reward.Sets) GetNewRow(catalogue.Get(set)).Show(set, 1);
  if (!ware->Reward.OneOf.empty()) ShowWeighted(ware->Reward.OneOf);
  Always_->SetActive(!ware->Reward.Always.empty());
  AlwaysPreview_->Setup({.Always = ware->Reward.Always});
  // A ware without this property gets 0, which hides the text below.
  const int rest = TryGetIntProperty(*ware, ShopConstants::AdditionalPropertyCooldownSec).value_or(0);
  RestText_->Owner().SetActive(rest > 0);
  std::string time = TimeSpanExtensions::GetCountDownString(TimeSpan::FromSeconds(rest));
  // Drops an empty minutes part by cutting three characters: "4h 0m" becomes "4h", while "4h 10m"
  // does not match and stays whole.
  if (time.ends_with("h 0m")) time.resize(time.size() - 3);
  RestText_->SetText(Format(texts->Find("Shop_Rest"), time));
  Owner().SetActive(true);
}

// Needs two passes, since a share is the part's weight divided by the sum of them all: weights 1,
// 3 and 4 add up to 8 and give 0.125, 0.375 and 0.5.
void DropInfoPopup::ShowWeighted(const std::vector<AvailableRewards::Part>& oneOf) {
  const RewardsCatalog& catalogue = RewardsCatalog::Instance();
  DropInfoRow& row = GetNewRow(catalogue.GetKindOf(oneOf));
  std::int64_t total = 0;
  for (const AvailableRewards::Part& part : oneOf) total += part.Weight;
  for (const AvailableRewards::Part& part : oneOf) {
    // The casts keep the fraction, which integer division would cut to 0. A total of 0 gives a
    // share of 0 and avoids the division.
    const double share = total > 0 ? static_cast<double>(part.Weight) / static_cast<double>(total) : 0;
    // Each part gets one element at most. Single rewards go before sets, and a part with neither
    // is not shown, though its weight still counts in the total.
    if (!part.Gives.empty()) {
      const auto currency =
          std::ranges::find_if(part.Gives, [&](const auto& given) { return catalogue.IsCurrency(given.first); });
      // The first currency stands for the whole part, or else its first reward; front() is valid
      // because the list was found not empty.
      const auto& [id, amount] = currency == part.Gives.end() ? part.Gives.front() : *currency;
      row.Show(id, amount, share, catalogue.RarityIconOf(catalogue.Get(id)));
    } else if (!part.Sets.empty()) {
      row.Show(part.Sets.front(), share);
    }
  }
}

}  // namespace Vantor::Shop
