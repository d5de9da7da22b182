/*
 * Shows one skill of a runner with its icon, its level texts and a lock, and opens the matching
 * popup on a tap. Setup stores copies of the ability and the runner, which UpdatePrefab and
 * OpenSkillPopUp use later, so it has to run before either of them is useful.
 */
#include "game/characters/special_skill_prefab.h"

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/characters/character_skill_popups.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

using Characters::UICharacterSkillActivePopUp;
using Characters::UICharacterSkillPopUp;

void SpecialSkillPrefab::Describe(TypeBuilder<SpecialSkillPrefab>& type) {
  type.Field("TxtLevel", &SpecialSkillPrefab::TxtLevel_)
      .Field("ImgIcon", &SpecialSkillPrefab::ImgIcon_)
      .Field("IconLocked", &SpecialSkillPrefab::IconLocked_)
      .Field("LockedLevelText", &SpecialSkillPrefab::LockedLevelText_)
      .Field("BtnOpenInfo", &SpecialSkillPrefab::BtnOpenInfo_);
}

void SpecialSkillPrefab::OnCreate() { BtnOpenInfo_->Clicked.Add(this, &SpecialSkillPrefab::OpenSkillPopUp); }

void SpecialSkillPrefab::Setup(const Characters::ExtraAbility& ability, const Characters::CharacterInstance& runner,
                               int requiredLevel, bool isActiveSkill) {
  AbilityInfo_ = ability;
  Runner_ = runner;
  IsActiveSkill_ = isActiveSkill;
  TxtLevel_->SetText(Format(texts->Find("Skill_Level"), ability.GetUnlockLevel()));
  ImgIcon_->SetSprite(ability.Icon);
  LockedLevelText_->SetText(Format(texts->Find("Skill_UnlockAt"), requiredLevel));
  // Runs last because it reads the ability stored above.
  UpdatePrefab(runner.Level());
}

// Refreshes the lock alone, without another Setup. A skill with unlock level 5 is locked at level
// 4 and open at 5.
void SpecialSkillPrefab::UpdatePrefab(int newRunnerLevel) {
  IconLocked_->SetActive(newRunnerLevel < AbilityInfo_.GetUnlockLevel());
}

void SpecialSkillPrefab::OpenSkillPopUp() {
  auto& views = Services().Resolve<UIManager>();
  // Generic because the two popups are different types with the same Setup call. It captures
  // values, so it does not depend on this component when it is run.
  const auto explain = [level = Runner_.Level(), ability = AbilityInfo_](auto& popup) { popup.Setup(level, ability); };
  if (IsActiveSkill_) {
    views.Load<UICharacterSkillActivePopUp>(ViewId::RunnerSkillActivePopup, explain);
  } else {
    views.Load<UICharacterSkillPopUp>(ViewId::RunnerSkillPassivePopup, explain);
  }
}

}  // namespace Vantor::UI
