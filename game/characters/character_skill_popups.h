#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/extra_ability.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Characters {

// What a runner's skill does from one of his levels on.
class SkillLevel final : public Component {
 public:
  static void Describe(TypeBuilder<SkillLevel>& type);
  void Setup(int runnerLevel, const AbilityLevel& level);

 private:
  Ref<Label> TxtName_, TxtDescription_, TxtLevel_;
  Ref<SceneObject> IconLock_;
};

// Tells of a skill that a runner always has, level by level.
class UICharacterSkillPopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UICharacterSkillPopUp>& type);
  void Setup(int runnerLevel, const ExtraAbility& ability);

 private:
  Ref<Label> TxtSkillName_, TxtSkillDescription_;
  Ref<Image> ImgSkillIcon_;
  Ref<SceneObject> IconLock_, SkillLevels_, SkillLevelTemplate_;
};

// Tells of a skill that is called in a run.
class UICharacterSkillActivePopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UICharacterSkillActivePopUp>& type);
  void Setup(int runnerLevel, const ExtraAbility& ability);

 private:
  Ref<Label> TxtSkillName_, TxtSkillDescription_, TxtLevelDescription_;
  Ref<Image> ImgSkillIcon_;
};

}  // namespace Vantor::Characters
