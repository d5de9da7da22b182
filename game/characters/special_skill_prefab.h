#pragma once
#include "engine/objects/component.h"
#include "game/characters/character_instance.h"
#include "game/characters/extra_ability.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace Vantor::UI {

// One skill on a runner's screen. A touch opens the popup that explains it.
class SpecialSkillPrefab final : public Component {
 public:
  static void Describe(TypeBuilder<SpecialSkillPrefab>& type);

  void Setup(const Characters::ExtraAbility& ability, const Characters::CharacterInstance& runner, int requiredLevel,
             bool isActiveSkill);
  void UpdatePrefab(int newRunnerLevel);
  void OpenSkillPopUp();

  void OnCreate() override;

 private:
  Ref<Label> TxtLevel_;
  Ref<Image> ImgIcon_;
  Ref<SceneObject> IconLocked_;  // visible until the runner has reached the required level
  Ref<Label> LockedLevelText_;
  Ref<Button> BtnOpenInfo_;
  Characters::ExtraAbility AbilityInfo_;
  Characters::CharacterInstance Runner_;
  bool IsActiveSkill_ = false;  // selects the popup for active or passive skills
};

}  // namespace Vantor::UI
