#include "game/run/popups/carried_powers.h"

#include <algorithm>

#include "engine/text/text.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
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
  std::vector<engine::RectTransform*> shown;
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
    shown.push_back(icon.Find<engine::RectTransform>());
    names.push_back(title);
  }
  for (int i = icons.ChildCount() - static_cast<int>(shown.size()) - 1; i >= 0; --i) Destroy(icons.Child(i));
  constexpr float Room = 536, Largest = 96;  // canvas units
  const float gap = shown.size() > 5 ? 4 : 12, size = std::min(Largest, Room / static_cast<float>(shown.size()) - gap);
  const float margin = size / 6;
  PartOf<engine::HorizontalLayout>(icons).SetSpacing(gap);
  for (engine::RectTransform* const icon : shown) {
    icon->SetSizeDelta({size, size});  // preferred size for the layout
    PartOf<engine::RectTransform>(*icon->Owner().Child("Icon")).SetMargins({margin, margin, margin, margin});
  }
  row.SetActive(!shown.empty());
  return engine::Join(names, ", ");
}

}  // namespace Vantor::UI
