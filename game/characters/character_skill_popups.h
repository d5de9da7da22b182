#pragma once
#include "game/characters/extra_ability.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Characters {

// Tell what a runner's special skill does at each level.
class UICharacterSkillPopUp : public UI::UIView {
 public:
  void Setup(int /*runnerLevel*/, const ExtraAbility& /*ability*/) {}
};
class UICharacterSkillActivePopUp : public UI::UIView {
 public:
  void Setup(int /*runnerLevel*/, const ExtraAbility& /*ability*/) {}
};

}  // namespace Vantor::Characters
