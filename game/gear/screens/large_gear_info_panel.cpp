#include "game/gear/screens/large_gear_info_panel.h"

#include <regex>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "game/gear/gear_helper.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

// "[Spring Boots Rare]"
static std::string DebugLabelOf(const std::string& id) {
  static const std::regex wordEnds("([a-z])([A-Z])");
  return "[" + std::regex_replace(Replace(Replace(id, "Gear_", ""), "_", " "), wordEnds, "$1 $2") + "]";
}

static void ShowWith(Card& card, const std::string& id, const std::string& word) {
  if (id.empty()) return card.ShowEmpty();
  const Rewards::RewardDisplayData look = Rewards::RewardsCatalog::Instance().Get(id);
  card.Show(look.Picture, look.Rarity, ShowDebugLabels ? DebugLabelOf(id) : word);
}

void ShowGear(Card& card, const std::string& id) {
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

static std::string RarityOf(const Rewards::RewardDisplayData& look) {
  return look.Rarity ? texts->Find("Rarity_" + std::string(NameOfEnum(*look.Rarity))) : "";
}

// Returns a title such as "Epic Lucky Purse".
static std::string RarityAndName(const IInventoryItem& gear) {
  const auto look = Rewards::RewardsCatalog::Instance().Get(gear.Id());
  return look.Rarity ? RarityOf(look) + " " + look.Name : look.Name;
}

void LargeGearInfoPanel::ShowFacts(const std::string& rarity, int charges) {
  if (RarityLabel_) RarityLabel_->SetText(rarity.empty() ? "-" : rarity);
  if (GearChargesLabel_) GearChargesLabel_->SetText(charges > 0 ? std::to_string(charges) : "-");
}

void LargeGearInfoPanel::SetEmpty(std::string_view advice) {
  ShowGearRarity(*GearWidget_, "");
  GearNameLabel_->SetText(texts->Find("Gear_Empty"));
  GearDescLabel_->SetText(texts->Find(advice));
  ShowFacts("", 0);
}

void LargeGearInfoPanel::SetData(const IInventoryItem& gear, const ItemPtr& instead) {
  ShowGearRarity(*GearWidget_, gear.Id());
  const auto look = Rewards::RewardsCatalog::Instance().Get(gear.Id());
  GearNameLabel_->SetText(look.Name);
  ShowFacts(RarityOf(look), GearSystem::GearHelper::GetCharges(gear));
  std::string text = look.Description;
  if (instead && instead->Id() == gear.Id()) {
    text += "<br>" + texts->Find("Gear_Same");
  } else if (instead) {
    text += "<br>" + Format(texts->Find("Gear_Instead"), RarityAndName(*instead));
  }
  GearDescLabel_->SetText(text);
}

}  // namespace Vantor::UI
