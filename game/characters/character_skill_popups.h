#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/extra_ability.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Characters {

// Describes a skill at one level. Each part may be null.
class SkillLevel final : public Component {
 public:
  static void Describe(TypeBuilder<SkillLevel>& type);
  void Setup(int runnerLevel, const AbilityLevel& level);

  Label* TxtName() const { return TxtName_.Get(); }
  Label* TxtDescription() const { return TxtDescription_.Get(); }
  Label* TxtLevel() const { return TxtLevel_.Get(); }
  Image* ImgIcon() const { return ImgIcon_.Get(); }
  SceneObject* IconLock() const { return IconLock_.Get(); }
  SceneObject* LevelLock() const { return LevelLock_.Get(); }
  SceneObject* DescriptionLock() const { return DescriptionLock_.Get(); }

 private:
  Ref<Label> TxtName_, TxtDescription_, TxtLevel_;
  Ref<Image> ImgIcon_;  // as authored
  Ref<SceneObject> IconLock_, LevelLock_, DescriptionLock_;  // shown until the runner has the level
};

// Explains a passive skill with all its levels. Texts and picture may be null.
class UICharacterSkillPopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UICharacterSkillPopUp>& type);
  void Setup(int runnerLevel, const ExtraAbility& ability);
  const ExtraAbility& AbilityInfo() const { return AbilityInfo_; }
  int RunnerLevel() const { return RunnerLevel_; }

 private:
  Ref<Label> TxtSkillName_, TxtSkillDescription_;
  Ref<Image> ImgSkillIcon_;
  Ref<SceneObject> IconLock_, SkillLevels_, SkillLevelTemplate_;
  ExtraAbility AbilityInfo_;
  int RunnerLevel_ = 0;
};

// Explains a skill that the player activates in a run.
class UICharacterSkillActivePopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UICharacterSkillActivePopUp>& type);
  void Setup(int runnerLevel, const ExtraAbility& ability);
  const ExtraAbility& AbilityInfo() const { return AbilityInfo_; }
  int RunnerLevel() const { return RunnerLevel_; }

 private:
  Ref<Label> TxtSkillName_, TxtSkillDescription_, TxtLevelDescription_;
  Ref<Image> ImgSkillIcon_;
  ExtraAbility AbilityInfo_;
  int RunnerLevel_ = 0;
};

}  // namespace Vantor::Characters
