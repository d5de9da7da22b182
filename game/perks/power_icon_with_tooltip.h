#pragma once
#include "engine/objects/component.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace engine {
class Button;
class Image;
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

// The small icon of a power, perk or trait. A touch tells what it does.
class PowerIconWithTooltip final : public Component {
 public:
  static void Describe(TypeBuilder<PowerIconWithTooltip>& type);

  // The first tooltip given is kept. No icon, or an empty path: the fallback.
  void Initialize(std::string powerName, std::string powerDesc, Ref<Sprite> icon, UI_Tooltip* tooltip);
  void Initialize(std::string powerName, std::string powerDesc, const std::string& iconPath, UI_Tooltip* tooltip);
  void Initialize(const Perks::PerkWrapper& perk, UI_Tooltip* tooltip);
  void Initialize(const IInventoryItem& item, UI_Tooltip* tooltip);
  void Initialize(const Characters::CharacterTraitDataRaw& traitData, UI_Tooltip* tooltip);
  void InitializeEmpty(std::string name, std::string description, UI_Tooltip* tooltip);  // a slot without a power
  void InitializeMissing(std::string name, std::string description, UI_Tooltip* tooltip);  // a power that nobody knows
  void Copy(const PowerIconWithTooltip& other);
  void OpenTooltip();
  void SetIconVisible(bool visible);

  bool ShowTooltipIcon = true;  // the tooltip shows the picture too
  bool OpensTooltip = true;  // off, while a touch is for something else

  void OnCreate() override;

 private:
  void Keep(std::string name, std::string description, UI_Tooltip* tooltip);

  Ref<Image> Icon_, Frame_;
  Ref<Button> Button_;
  Ref<Sprite> FallbackIcon_;  // where there is no icon
  Ref<Sprite> AlternativeFrameWhenEmpty_;  // around a slot whose power is missing
  std::string LocalizedPowerName_, LocalizedPowerDescription_;
  Ref<UI_Tooltip> Tooltip_;
  Ref<Sprite> RegularFrameSprite_;  // to be put back
};

}  // namespace Vantor::UI
