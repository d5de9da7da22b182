#include "game/pets/hub/pet_info_card.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::UI {

void PetInfoCard::Describe(TypeBuilder<PetInfoCard>& type) {
  type.Field("Card", &PetInfoCard::Card_)
      .Field("NameText", &PetInfoCard::NameText_)
      .Field("PerkTray", &PetInfoCard::PerkTray_)
      .Field("New", &PetInfoCard::New_);
}

void PetInfoCard::Show(const Pets::Pet& pet, UI_Tooltip* tooltip) {
  Card_->Show(pet.Data().Icon, pet.Rarity(), LocalizedTextHelper::LocalizeDefault(pet.Data().Name));
  NameText_->SetText(pet.DisplayName());
  ShowPerks(*PerkTray_, pet, tooltip);
  ShowToLessons(Owner(), pet);
}

void ShowToLessons(SceneObject& card, const Pets::Pet& pet) {
  auto* const known = card.Find<FTUE::FTUEDynamicButtonActionTarget>();
  auto& target = known ? *known : card.Add<FTUE::FTUEDynamicButtonActionTarget>();
  target.Setup("Button_" + pet.Item()->Id(), true);
}

void PetInfoCard::SetChosen(bool on) { Card_->SetChosen(on); }

void PetInfoCard::Mark(bool comesAlong, bool isNew) {
  Card_->SetWorn(comesAlong);
  New_->SetActive(isNew && !comesAlong);
}

template <class F>
static void FillTray(SceneObject& tray, const std::vector<std::string>& names, int places, UI_Tooltip* tooltip,
                     const char* emptyTitle, const char* emptyText, F fill) {
  SceneObject* const first = tray.Child(0);
  while (first && tray.ChildCount() < std::max<int>(places, names.size())) Instantiate(*first, &tray);
  std::size_t place = 0;
  tray.EachChild([&](SceneObject& child) {
    auto& icon = PartOf<PowerIconWithTooltip>(child);
    child.SetActive(static_cast<int>(place) < places || place < names.size());
    if (place >= names.size()) {
      icon.InitializeEmpty(texts->Find(emptyTitle), texts->Find(emptyText), tooltip);
    } else if (!fill(icon, names[place])) {
      icon.InitializeMissing(names[place], texts->Find("Pets_Unknown"), tooltip);
    }
    ++place;
  });
}

void ShowPerks(SceneObject& tray, const Pets::Pet& pet, UI_Tooltip* tooltip) {
  const auto show = [=](PowerIconWithTooltip& icon, const std::string& name) {
    const ItemPtr perk = Perks::DovuPerkHelper::LookupPerkOfPower(name);
    if (perk) {
      icon.Initialize(TitleOfPerk(name), DescriptionOfPerk(name), perk->StringProperty("icon").value_or(""), tooltip);
    }
    return perk != nullptr;
  };
  FillTray(tray, pet.GetPerkNames(false), pet.PerkSlots(), tooltip, "Pets_Empty", "Pets_EmptyPerk", show);
}

void ShowTraits(SceneObject& tray, const Pets::Pet& pet, UI_Tooltip* tooltip) {
  const auto show = [=](PowerIconWithTooltip& icon, const std::string& name) {
    const auto* const trait = Characters::CharactersSystem::Instance().FindTrait(name);
    if (trait) icon.Initialize(*trait, tooltip);
    return trait != nullptr;
  };
  FillTray(tray, pet.GetTraitNames(false), pet.TraitSlots(), tooltip, "Pets_Empty", "Pets_EmptyTrait", show);
}

std::string RarityAndKind(const Pets::Pet& pet) {
  return Format("{0} {1}", texts->Find("Rarity_" + std::string(NameOfEnum(pet.Rarity()))),
                LocalizedTextHelper::LocalizeDefault(pet.Data().Name));
}

std::string TitleOfPerk(const std::string& perk) {
  const ItemPtr item = Perks::DovuPerkHelper::LookupPerkOfPower(perk);
  return item ? LocalizedTextHelper::Localize(item->StringProperty("title")).value_or(perk) : perk;
}

std::string DescriptionOfPerk(const std::string& perk) {
  const ItemPtr item = Perks::DovuPerkHelper::LookupPerkOfPower(perk);
  return item ? DescriptionOfCard(item->Description()) : "";
}

void MarkIcon(SceneObject& tray, int place, bool on) {
  if (SceneObject* const icon = tray.Child(place)) icon->Child("Shine")->SetActive(on);
}

}  // namespace Vantor::UI
