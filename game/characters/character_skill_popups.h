#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/extra_ability.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Characters {

// Describes a skill at one level.
class SkillLevel final : public Component {
 public:
  static void Describe(TypeBuilder<SkillLevel>& type);
  void Setup(int runnerLevel, const AbilityLevel& level);

 private:
  Ref<Label> TxtName_, TxtDescription_, TxtLevel_;
  Ref<Image> ImgIcon_;  // as authored
  Ref<SceneObject> IconLock_, LevelLock_, DescriptionLock_;  // shown until the runner has the level
};

// Explains a passive skill with all its levels.
class UICharacterSkillPopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UICharacterSkillPopUp>& type);
  void Setup(int runnerLevel, const ExtraAbility& ability);

 private:
  Ref<Label> TxtSkillName_, TxtSkillDescription_;
  Ref<Image> ImgSkillIcon_;
  Ref<SceneObject> IconLock_, SkillLevels_, SkillLevelTemplate_;
};

// Explains a skill that the player activates in a run.
class UICharacterSkillActivePopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UICharacterSkillActivePopUp>& type);
  void Setup(int runnerLevel, const ExtraAbility& ability);

 private:
  Ref<Label> TxtSkillName_, TxtSkillDescription_, TxtLevelDescription_;
  Ref<Image> ImgSkillIcon_;
};

}  // namespace Vantor::Characters
