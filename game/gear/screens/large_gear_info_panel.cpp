#include "game/gear/screens/large_gear_info_panel.h"

#include "engine/ui/text/texts.h"
#include "game/gear/gear_helper.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::UI {

void ShowGear(Card& card, const std::string& id) {
  if (id.empty()) return card.ShowEmpty();
  const Rewards::RewardDisplayData look = Rewards::RewardsCatalog::Instance().Get(id);
  card.Show(look.Picture, look.Rarity);
}

void LargeGearInfoPanel::Describe(TypeBuilder<LargeGearInfoPanel>& type) {
  type.Field("GearNameLabel", &LargeGearInfoPanel::GearNameLabel_)
      .Field("GearDescLabel", &LargeGearInfoPanel::GearDescLabel_)
      .Field("RarityLabel", &LargeGearInfoPanel::RarityLabel_)
      .Field("GearWidget", &LargeGearInfoPanel::GearWidget_);
}

void LargeGearInfoPanel::SetData(const ItemPtr& gear) {
  ShowGear(*GearWidget_, gear ? gear->Id() : "");
  RarityLabel_->Owner().SetActive(gear != nullptr);
  if (!gear) {
    GearNameLabel_->SetText(texts->Find("Gear_Empty"));
    GearDescLabel_->SetText(texts->Find("Gear_EmptyText"));
    return;
  }
  const auto& catalog = Rewards::RewardsCatalog::Instance();
  const Rewards::RewardDisplayData look = catalog.Get(gear->Id());
  GearNameLabel_->SetText(look.Name);
  GearDescLabel_->SetText(look.Description);
  RarityLabel_->SetText(
      texts->Find("Rarity_" + std::string(NameOfEnum(GearSystem::GearHelper::GetRarity(gear->Id())))));
  RarityLabel_->SetColour(catalog.ColourOf(look));
}

}  // namespace Vantor::UI
