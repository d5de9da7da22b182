/*
 * Draws gear on cards and fills the panel that describes one piece. ShowGear and ShowGearRarity
 * share ShowWith, which empties the card for an empty id and otherwise takes picture and rarity
 * from the catalog; they differ in the word they pass. ShowDebugLabels puts the item id in place
 * of that word.
 */
#include "game/gear/screens/large_gear_info_panel.h"

#include <regex>

#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "game/gear/gear_helper.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

// "[Spring Boots Rare]"
static std::string DebugLabelOf(const std::string& id) {
  // "Gear_SpringBoots_Rare" becomes "SpringBoots Rare", then a space goes between "g" and "B". The
  // prefix must be removed first, while its underscore is still there.
  static const std::regex wordEnds("([a-z])([A-Z])");
  return "[" + std::regex_replace(Replace(Replace(id, "Gear_", ""), "_", " "), wordEnds, "$1 $2") + "]";
}

static void ShowWith(Card& card, const std::string& id, const std::string& word) {
  if (id.empty()) return card.ShowEmpty();
  const Rewards::RewardDisplayData look = Rewards::RewardsCatalog::Instance().Get(id);
  card.Show(look.Picture, look.Rarity, ShowDebugLabels ? DebugLabelOf(id) : word);
}

void ShowGear(Card& card, const ItemPtr& gear) {
  const std::string id = gear ? gear->Id() : "";
  // "Gear_SpringBoots_Rare" gives "Gear_SpringBoots_SHORT". An id without an underscore is kept
  // whole, since substr then runs to the end.
  const std::string key = id.substr(0, id.rfind('_')) + "_SHORT";  // all rarities have the same name
  ShowWith(card, id, LocalizedTextHelper::Exists(key) ? texts->Find(key) : "");
}

void ShowGearRarity(Card& card, const std::string& id) { ShowWith(card, id, ""); }

void LargeGearInfoPanel::Describe(TypeBuilder<LargeGearInfoPanel>& type) {
  type.Field("GearNameLabel", &LargeGearInfoPanel::GearNameLabel_)
      .Field("GearDescLabel", &LargeGearInfoPanel::GearDescLabel_)
      .Field("GearChargesLabel", &LargeGearInfoPanel::GearChargesLabel_)
      .Field("RarityLabel", &LargeGearInfoPanel::RarityLabel_)
      .Field("GearWidget", &LargeGearInfoPanel::GearWidget_);
}

void LargeGearInfoPanel::SetData(const ItemPtr& gear) {
  const auto look = gear ? Rewards::RewardsCatalog::Instance().Get(gear->Id()) : Rewards::RewardDisplayData();
  const int charges = gear ? GearSystem::GearHelper::GetCharges(*gear) : 0;
  ShowGearRarity(*GearWidget_, gear ? gear->Id() : "");
  GearNameLabel_->SetText(gear ? look.Name : texts->Find("Gear_Empty"));
  GearDescLabel_->SetText(gear ? look.Description : texts->Find("Gear_EmptyText"));
  if (RarityLabel_)
    RarityLabel_->SetText(look.Rarity ? texts->Find("Rarity_" + std::string(NameOfEnum(*look.Rarity))) : "-");
  // No gear and no charges left look the same: a dash.
  if (GearChargesLabel_) GearChargesLabel_->SetText(charges > 0 ? std::to_string(charges) : "-");
}

}  // namespace Vantor::UI
