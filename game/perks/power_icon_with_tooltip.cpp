/*
 * Shows one power as an icon with a frame, an optional name and a tooltip, and sizes rows of such
 * icons. The Initialize overloads for perks, items and traits turn their source into texts and an
 * icon path and end in the overload that takes a sprite. Every way of filling the slot passes
 * through Keep, which stores the texts and outdates an icon still loading. A click on the button
 * calls OpenTooltip, which shows what was stored last.
 */
#include "game/perks/power_icon_with_tooltip.h"

#include <algorithm>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "game/characters/character_trait_data_raw.h"
#include "game/perks/perk_ui_cache.h"
#include "game/perks/perk_wrapper.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::UI {

void PowerIconWithTooltip::Describe(TypeBuilder<PowerIconWithTooltip>& type) {
  type.Field("Icon", &PowerIconWithTooltip::Icon_)
      .Field("Frame", &PowerIconWithTooltip::Frame_)
      .Field("Button", &PowerIconWithTooltip::Button_)
      .Field("NameText", &PowerIconWithTooltip::NameText_)
      .Field("FallbackIcon", &PowerIconWithTooltip::FallbackIcon_)
      .Field("AlternativeFrameWhenEmpty", &PowerIconWithTooltip::AlternativeFrameWhenEmpty_)
      .Field("ShowTooltipIcon", &PowerIconWithTooltip::ShowTooltipIcon)
      .Operation("OpenTooltip", &PowerIconWithTooltip::OpenTooltip);
}

void PowerIconWithTooltip::OnCreate() { Button_->Clicked.Add(this, &PowerIconWithTooltip::OpenTooltip); }

void PowerIconWithTooltip::Keep(std::string name, std::string description, UI_Tooltip* tooltip) {
  // A null tooltip leaves the place free for a later call.
  if (!Tooltip_) Tooltip_ = tooltip;
  LocalizedPowerName_ = std::move(name);
  LocalizedPowerDescription_ = std::move(description);
  if (NameText_) NameText_->SetText(LocalizedPowerName_);
  Icon_->BeginRequest();  // cancels an icon that is still loading
}

void PowerIconWithTooltip::Initialize(std::string powerName, std::string powerDesc, Ref<Sprite> icon,
                                      UI_Tooltip* tooltip) {
  Keep(std::move(powerName), std::move(powerDesc), tooltip);
  SetIconVisible(true);
  // Null until InitializeMissing has replaced the frame or Copy has taken over another icon's;
  // until then there is nothing to restore.
  if (RegularFrameSprite_) Frame_->SetSprite(RegularFrameSprite_);
  Icon_->SetSprite(icon ? icon : FallbackIcon_);
}

void PowerIconWithTooltip::Initialize(std::string powerName, std::string powerDesc, const std::string& iconPath,
                                      UI_Tooltip* tooltip) {
  if (iconPath.empty()) return Initialize(std::move(powerName), std::move(powerDesc), Ref<Sprite>(), tooltip);
  // Keeps the present picture until the new one has loaded, which avoids a flash of the fallback
  // icon; if loading fails, the old picture stays. ShowOn must come last, because Keep begins a
  // request of its own that would cancel it.
  Initialize(std::move(powerName), std::move(powerDesc), Icon_->Sprite(), tooltip);
  Perks::PerkUICache::Instance().ShowOn(*Icon_, iconPath);
}

void PowerIconWithTooltip::Initialize(const Perks::PerkWrapper& perk, UI_Tooltip* tooltip) {
  const IInventoryItem& item = *perk.Source.InventoryItem;
  Initialize(LocalizedTextHelper::Localize(item.StringProperty("title")).value_or(""),
             DescriptionOfPower(item.Description()), item.StringProperty("icon").value_or(""), tooltip);
}

void PowerIconWithTooltip::Initialize(const IInventoryItem& item, UI_Tooltip* tooltip) {
  const auto icon = item.StringProperty("icon");
  // The item's FallbackIcon property counts only if there is no icon property at all; an empty
  // icon property leads to FallbackIcon_.
  Initialize(LocalizedTextHelper::LocalizeDefault(item.Name()), DescriptionOfPower(item.Description()),
             icon ? *icon : item.StringProperty("FallbackIcon").value_or(""), tooltip);
}

void PowerIconWithTooltip::Initialize(const Characters::CharacterTraitDataRaw& traitData, UI_Tooltip* tooltip) {
  Initialize(LocalizedTextHelper::LocalizeDefault(traitData.title),
             LocalizedTextHelper::LocalizeDefault(traitData.description), traitData.icon, tooltip);
}

void PowerIconWithTooltip::InitializeEmpty(std::string name, std::string description, UI_Tooltip* tooltip) {
  Keep(std::move(name), std::move(description), tooltip);
  Icon_->SetSprite(FallbackIcon_);
  SetIconVisible(false);
}

void PowerIconWithTooltip::InitializeMissing(std::string name, std::string description, UI_Tooltip* tooltip) {
  Keep(std::move(name), std::move(description), tooltip);
  Icon_->SetSprite(FallbackIcon_);
  if (!AlternativeFrameWhenEmpty_) return;
  // Saved once: on a second call in a row the frame already shows the alternative, which must not
  // be taken for the regular one.
  if (!RegularFrameSprite_) RegularFrameSprite_ = Frame_->Sprite();
  Frame_->SetSprite(AlternativeFrameWhenEmpty_);
}

void PowerIconWithTooltip::Copy(const PowerIconWithTooltip& other) {
  // Comes first, because it may restore a frame and shows the icon; the lines below then overwrite
  // both with the other's state. An icon still loading there does not follow into the copy.
  Initialize(other.LocalizedPowerName_, other.LocalizedPowerDescription_, other.Icon_->Sprite(), other.Tooltip_.Get());
  RegularFrameSprite_ = other.RegularFrameSprite_;
  Frame_->SetSprite(other.Frame_->Sprite());
  SetIconVisible(other.Icon_->Enabled());
}

void PowerIconWithTooltip::SetIconVisible(bool visible) { Icon_->SetEnabled(visible); }

void PowerIconWithTooltip::OpenTooltip() {
  if (!Tooltip_) return;
  const Ref<Sprite> picture = ShowTooltipIcon ? Icon_->Sprite() : nullptr;
  Tooltip_->Show(Vec2(Owner().Position()), LocalizedPowerName_, LocalizedPowerDescription_, picture);
}

// Each child needs a RectTransform and a child called Icon. Example: 8 icons with largest 64 and a
// usual gap of 8 would need 8 * 72 - 8 = 568. In a room of 512 the gap therefore shrinks to 4, the
// size becomes 512 / 8 - 4 = 60 and the margin 10.
void FitIcons(SceneObject& row, float room, float largest) {
  std::vector<engine::RectTransform*> icons;
  row.EachChild([&](SceneObject& icon) { icons.push_back(icon.Find<engine::RectTransform>()); });
  const float count = static_cast<float>(icons.size()), usualGap = largest / 8;
  const float gap = count * (largest + usualGap) > room + usualGap ? 4 : usualGap;
  const float size = std::min(largest, room / count - gap), margin = size / 6;
  PartOf<engine::HorizontalLayout>(row).SetSpacing(gap);
  for (engine::RectTransform* const icon : icons) {
    icon->SetSizeDelta({size, size});  // preferred size for the layout
    PartOf<engine::RectTransform>(*icon->Owner().Child("Icon")).SetMargins({margin, margin, margin, margin});
  }
}

}  // namespace Vantor::UI
