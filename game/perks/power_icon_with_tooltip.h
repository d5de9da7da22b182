#pragma once
#include "engine/objects/component.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
namespace services {
class IInventoryItem;
}
namespace Vantor::Characters {
struct CharacterTraitDataRaw;
}
namespace Vantor::Perks {
struct PerkWrapper;
}

namespace Vantor::UI {

class UI_Tooltip;

// The small icon of a power, perk or trait. A touch opens a tooltip with its description.
class PowerIconWithTooltip final : public Component {
 public:
  static void Describe(TypeBuilder<PowerIconWithTooltip>& type);

  // Later calls don't replace the tooltip. Without icon or path the fallback icon is shown.
  void Initialize(std::string powerName, std::string powerDesc, Ref<Sprite> icon, UI_Tooltip* tooltip);
  void Initialize(std::string powerName, std::string powerDesc, const std::string& iconPath, UI_Tooltip* tooltip);
  void Initialize(const Perks::PerkWrapper& perk, UI_Tooltip* tooltip);
  void Initialize(const IInventoryItem& item, UI_Tooltip* tooltip);
  void Initialize(const Characters::CharacterTraitDataRaw& traitData, UI_Tooltip* tooltip);
  void InitializeEmpty(std::string name, std::string description, UI_Tooltip* tooltip);  // an empty slot
  // A power that the game does not know.
  void InitializeMissing(std::string name, std::string description, UI_Tooltip* tooltip);
  void Copy(const PowerIconWithTooltip& other);
  void OpenTooltip();
  void SetIconVisible(bool visible);

  bool ShowTooltipIcon = true;  // whether the tooltip shows the icon, too

  void OnCreate() override;

 private:
  void Keep(std::string name, std::string description, UI_Tooltip* tooltip);

  Ref<Image> Icon_, Frame_;
  Ref<Button> Button_;
  Ref<Label> NameText_;  // may be missing: small icons tell the name only in the tooltip
  Ref<Sprite> FallbackIcon_;  // shown if the power has no icon
  Ref<Sprite> AlternativeFrameWhenEmpty_;  // frame of a slot whose power is missing
  std::string LocalizedPowerName_, LocalizedPowerDescription_;
  Ref<UI_Tooltip> Tooltip_;
  Ref<Sprite> RegularFrameSprite_;  // restored when the slot is filled again
};

// Gives the icons of a row the size at which all have room, in canvas units.
void FitIcons(SceneObject& row, float room, float largest);

}  // namespace Vantor::UI
