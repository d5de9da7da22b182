#pragma once
#include "game/perks/choice/perk_option_widget.h"

namespace Vantor::PerkChoice {

// Marks where a card may have a button for developers. It does nothing: the debug menu's page "Perks" changes cards.
class OpenDebugPerkSelectMenuButton final : public Component {
 public:
  static void Describe(TypeBuilder<OpenDebugPerkSelectMenuButton>& type) {
    using T = OpenDebugPerkSelectMenuButton;
    type.Field("PerkOptionWidget", &T::PerkOptionWidget_)
        .Operation("OpenDebugPerkSelectMenu", &T::OpenDebugPerkSelectMenu);
  }
  void OpenDebugPerkSelectMenu() {}
  void OnPerkChoice(const Perks::PerksDeck::Card&, const std::string& /*title*/, const std::string& /*description*/) {}

 private:
  Ref<PerkOptionWidget> PerkOptionWidget_;
};

}  // namespace Vantor::PerkChoice
