#include "game/run/popups/active_powers_in_run.h"

#include "engine/text/text.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

void ActivePowersInRun::Describe(TypeBuilder<ActivePowersInRun>& type) {
  type.Field("PerkScrollRect", &ActivePowersInRun::PerkScrollRect_)
      .Field("Content", &ActivePowersInRun::Content_)
      .Field("SecondaryContent", &ActivePowersInRun::SecondaryContent_)
      .Field("PerkArrows", &ActivePowersInRun::PerkArrows_);
}

std::string ActivePowersInRun::Initialize(const std::vector<std::shared_ptr<Power>>& powers, UI_Tooltip* tooltip) {
  constexpr std::size_t FirstRow = 5;  // powers
  const std::string_view kind = PerkScrollRect_ ? "Perk_" : "Trait_";
  std::vector<Ref<SceneObject>> samples;
  Content_->EachChild([&](SceneObject& icon) { samples.push_back(&icon); });
  std::vector<std::string> names;
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  const auto pet = player.Backpack().GetEquippedPet();
  for (std::size_t i = 0; i < powers.size(); ++i) {
    const std::string& name = powers[i]->Row().Name;
    const std::size_t at = name.find(kind);
    if (at == std::string::npos || powers[i]->HasExpired()) continue;
    const auto* const trait = Characters::CharactersSystem::Instance().FindTrait(name.substr(at));
    const ItemPtr perk = trait ? nullptr : Perks::DovuPerkHelper::LookupPerk(name.substr(at));
    if (!trait && !perk) continue;
    SceneObject& row = SecondaryContent_ && i >= FirstRow ? *SecondaryContent_ : *Content_;
    row.SetActive(true);
    auto& look = PartOf<PowerIconWithTooltip>(Instantiate(*samples.at(0), &row));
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
  for (const Ref<SceneObject>& sample : samples) Destroy(sample);
  if (SecondaryContent_) {
    for (SceneObject* const row : {Content_.Get(), SecondaryContent_.Get()}) FitIcons(*row, 536, 96);
  }
  Owner().SetActive(!names.empty());
  return engine::Join(names, ", ");
}

// A list that fits stands in the middle of its window.
void ActivePowersInRun::OnLateUpdate() {
  engine::RectTransform* const list = PerkScrollRect_ ? PerkScrollRect_->Content() : nullptr;
  if (!list || list->Size().x == 0) return;  // the layout comes after the first frame
  const bool isLong = list->Size().x >= list->Parent()->Size().x;
  if (PerkArrows_->ActiveItself() == isLong) return;
  PerkArrows_->SetActive(isLong);
  PerkScrollRect_->SetDirections(isLong, false);
  isLong ? PerkScrollRect_->SetHorizontalPosition(0) : list->SetAnchoredPosition(Vec2(0));
}

}  // namespace Vantor::UI
