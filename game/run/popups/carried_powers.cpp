#include "game/run/popups/carried_powers.h"

#include "engine/text/text.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

std::string ShowPowerIcons(SceneObject& row, std::string_view kind, const std::vector<std::shared_ptr<Power>>& powers,
                           UI_Tooltip* tooltip) {
  SceneObject& icons = *row.Child("Icons");
  const Ref<SceneObject> sample = icons.Child(0);
  std::vector<std::string> names;
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  const auto pet = player.Backpack().GetEquippedPet();
  for (const auto& power : powers) {
    const std::string& name = power->Row().Name;
    const std::size_t at = name.find(kind);
    if (at == std::string::npos || power->HasExpired()) continue;
    const auto* const trait = Characters::CharactersSystem::Instance().FindTrait(name.substr(at));
    const ItemPtr perk = trait ? nullptr : Perks::DovuPerkHelper::LookupPerk(name.substr(at));
    if (!trait && !perk) continue;
    SceneObject& icon = Instantiate(*sample, &icons);
    auto& look = PartOf<PowerIconWithTooltip>(icon);
    const std::string title = LocalizedTextHelper::LocalizeDefault(trait ? trait->title : perk->Name());
    if (perk) {
      look.Initialize(*perk, tooltip);
    } else if (pet && pet->CorePower().TraitID() == trait->name) {
      look.Initialize(title, pet->DescriptionOfHelp(player.Bonuses().PetHelpMultiplier()), trait->icon, tooltip);
    } else {
      look.Initialize(*trait, tooltip);
    }
    names.push_back(title);
  }
  for (int i = icons.ChildCount() - static_cast<int>(names.size()) - 1; i >= 0; --i) Destroy(icons.Child(i));
  FitIcons(icons, 536, 96);
  row.SetActive(!names.empty());
  return engine::Join(names, ", ");
}

}  // namespace Vantor::UI
