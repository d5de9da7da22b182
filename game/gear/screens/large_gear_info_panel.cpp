#include "game/gear/screens/large_gear_info_panel.h"

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "game/gear/gear_helper.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::UI {

void ShowGear(Card& card, const std::string& id) {
  if (id.empty()) return card.ShowEmpty();
  const Rewards::RewardDisplayData look = Rewards::RewardsCatalog::Instance().Get(id);
  card.Show(look.Picture, look.Rarity, ShowDebugLabels ? "[" + Replace(Replace(id, "Gear_", ""), "_", " ") + "]" : "");
}

void LargeGearInfoPanel::Describe(TypeBuilder<LargeGearInfoPanel>& type) {
  type.Field("GearNameLabel", &LargeGearInfoPanel::GearNameLabel_)
      .Field("GearDescLabel", &LargeGearInfoPanel::GearDescLabel_)
      .Field("GearWidget", &LargeGearInfoPanel::GearWidget_);
}

void LargeGearInfoPanel::SetData(const ItemPtr& gear) {
  ShowGear(*GearWidget_, gear ? gear->Id() : "");
  const auto look = gear ? Rewards::RewardsCatalog::Instance().Get(gear->Id()) : Rewards::RewardDisplayData();
  GearNameLabel_->SetText(gear ? look.Name : texts->Find("Gear_Empty"));
  const int charges = gear ? GearSystem::GearHelper::GetCharges(*gear) : 0;
  GearDescLabel_->SetText(!gear         ? texts->Find("Gear_EmptyText")
                          : charges > 0 ? look.Description + "<br>" + Format(texts->Find("Gear_Charges"), charges)
                                        : look.Description);
}

}  // namespace Vantor::UI
