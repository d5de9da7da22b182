/*
 * Turns a perk or a pet's core power into title, description and icon address, and puts them into
 * a row. The lookups return plain strings, so a row needs no knowledge of where its words come
 * from.
 */
#include "game/pets/hub/pet_power_row.h"

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/perk_ui_cache.h"
#include "game/powers/powers_table.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::UI {

std::string PowerTexts::InOneLine() const { return Format("<b>{0}</b> - {1}", Title, Description); }

PowerTexts TextsOfPerk(const std::string& perk) {
  const ItemPtr item = Perks::DovuPerkHelper::LookupPerkOfPower(perk);
  // An unknown perk still yields a readable text, which contains the name that was asked for; its
  // icon address is empty.
  if (!item) return {texts->Find("Pets_Missing"), Format(texts->Find("Pets_MissingText"), perk), ""};
  // Without a localised title the power's name stands in.
  return {LocalizedTextHelper::Localize(item->StringProperty("title")).value_or(perk),
          DescriptionOfCard(item->Description()), item->StringProperty("icon").value_or("")};
}

PowerTexts TextsOfCorePower(const Pets::Pet& pet) {
  const PowersTableEntry* const power = pet.CorePower().GetPower();
  const float multiplier = VNTPlayerData::Instance()->Bonuses().PetHelpMultiplier();
  // A core power without a table entry keeps its texts and gets no icon address.
  return {LocalizedTextHelper::LocalizeDefault(pet.CorePower().TraitNameKey()), pet.DescriptionOfHelp(multiplier),
          power ? power->FallbackIcon : ""};
}

void PetPowerRow::ShowText(const std::string& text, const std::string& icon) {
  Text_->SetText(text);
  Icon_->SetSprite(nullptr);  // an icon that is still loading must not leave the former one in its place
  Perks::PerkUICache::Instance().ShowOn(*Icon_, icon);
}

}  // namespace Vantor::UI
