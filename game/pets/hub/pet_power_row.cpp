#include "game/pets/hub/pet_power_row.h"

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/perk_ui_cache.h"
#include "game/pets/hub/pet_info_card.h"
#include "game/powers/powers_table.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

void PetPowerRow::Show(const std::string& title, const std::string& text, const std::string& icon) {
  ShowText(Format("<b>{0}</b> - {1}", title, text), icon);
}

void PetPowerRow::ShowText(const std::string& text, const std::string& icon) {
  Text_->SetText(text);
  Icon_->SetSprite(nullptr);  // an icon that is still loading must not leave the former one in its place
  Perks::PerkUICache::Instance().ShowOn(*Icon_, icon);
}

void PetPowerRow::ShowPerk(const std::string& perk) {
  const ItemPtr item = Perks::DovuPerkHelper::LookupPerkOfPower(perk);
  if (!item) return Show(perk, texts->Find("Pets_Unknown"), "");
  Show(TitleOfPerk(perk), DescriptionOfPerk(perk), item->StringProperty("icon").value_or(""));
}

void PetPowerRow::ShowTrait(const std::string& trait) {
  const auto* const data = Characters::CharactersSystem::Instance().FindTrait(trait);
  if (!data) return Show(trait, texts->Find("Pets_Unknown"), "");
  Show(LocalizedTextHelper::LocalizeDefault(data->title), LocalizedTextHelper::LocalizeDefault(data->description),
       data->icon);
}

void PetPowerRow::ShowCorePower(const Pets::Pet& pet) {
  const PowersTableEntry* const power = pet.CorePower().GetPower();
  const float multiplier = VNTPlayerData::Instance()->Bonuses().PetHelpMultiplier();
  Show(LocalizedTextHelper::LocalizeDefault(pet.CorePower().TraitNameKey()), pet.DescriptionOfHelp(multiplier),
       power ? power->FallbackIcon : "");
}

}  // namespace Vantor::UI
