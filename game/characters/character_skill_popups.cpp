/*
 * Fills the widgets that explain a runner's skills. Each Setup takes the runner's level and the
 * skill's data, and both pop-ups keep these for their accessors. The pop-up for passive skills
 * also creates a SkillLevel row for each level of the skill and passes the runner's level on, so
 * that each row can decide about its own locks. Calling Setup again replaces the stored skill and
 * the texts.
 */
#include "game/characters/character_skill_popups.h"

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::Characters {

// Lets a layout leave out a label: a null reference is skipped.
static void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->SetText(text);
}

void SkillLevel::Describe(TypeBuilder<SkillLevel>& type) {
  type.Field("TxtName", &SkillLevel::TxtName_)
      .Field("TxtDescription", &SkillLevel::TxtDescription_)
      .Field("TxtLevel", &SkillLevel::TxtLevel_)
      .Field("ImgIcon", &SkillLevel::ImgIcon_)
      .Field("IconLock", &SkillLevel::IconLock_)
      .Field("LevelLock", &SkillLevel::LevelLock_)
      .Field("DescriptionLock", &SkillLevel::DescriptionLock_);
}

void SkillLevel::Setup(int runnerLevel, const AbilityLevel& level) {
  Write(TxtName_, level.Name);
  Write(TxtDescription_, level.Description);
  // The localized text is a pattern into which the level's number is inserted.
  Write(TxtLevel_, Format(texts->Find("Skill_CharacterLevel"), level.Level));
  // The locks disappear on the very level that grants the skill: for a row of level 5 they show at
  // runner level 4 and are hidden at 5.
  for (const auto& lock : {IconLock_, LevelLock_, DescriptionLock_}) ShowPart(lock, runnerLevel < level.Level);
}

void UICharacterSkillPopUp::Describe(TypeBuilder<UICharacterSkillPopUp>& type) {
  type.Base<UIView>()
      .Field("TxtSkillName", &UICharacterSkillPopUp::TxtSkillName_)
      .Field("TxtSkillDescription", &UICharacterSkillPopUp::TxtSkillDescription_)
      .Field("ImgSkillIcon", &UICharacterSkillPopUp::ImgSkillIcon_)
      .Field("IconLock", &UICharacterSkillPopUp::IconLock_)
      .Field("SkillLevels", &UICharacterSkillPopUp::SkillLevels_)
      .Field("SkillLevelTemplate", &UICharacterSkillPopUp::SkillLevelTemplate_);
}

// SkillLevels_ and SkillLevelTemplate_ must be set, since the list of rows is built from them; the
// labels and the picture are optional.
void UICharacterSkillPopUp::Setup(int runnerLevel, const ExtraAbility& ability) {
  RunnerLevel_ = runnerLevel;
  AbilityInfo_ = ability;
  Write(TxtSkillName_, ability.Name);
  Write(TxtSkillDescription_, ability.Description);
  if (ImgSkillIcon_) ImgSkillIcon_->SetSprite(ability.Icon);
  // This lock concerns the skill as a whole and compares with its unlock level, whereas each row
  // compares with its own level.
  ShowPart(IconLock_, runnerLevel < ability.GetUnlockLevel());
  UI::FillList<SkillLevel>(*SkillLevels_, *SkillLevelTemplate_, ability.AbilityLevels,
                           [=](SkillLevel& row, const AbilityLevel& level) { row.Setup(runnerLevel, level); });
}

void UICharacterSkillActivePopUp::Describe(TypeBuilder<UICharacterSkillActivePopUp>& type) {
  type.Base<UIView>()
      .Field("TxtSkillName", &UICharacterSkillActivePopUp::TxtSkillName_)
      .Field("TxtSkillDescription", &UICharacterSkillActivePopUp::TxtSkillDescription_)
      .Field("TxtLevelDescription", &UICharacterSkillActivePopUp::TxtLevelDescription_)
      .Field("ImgSkillIcon", &UICharacterSkillActivePopUp::ImgSkillIcon_);
}

// Expects all its labels and the picture to be set, unlike the pop-up for passive skills.
void UICharacterSkillActivePopUp::Setup(int runnerLevel, const ExtraAbility& ability) {
  RunnerLevel_ = runnerLevel;
  AbilityInfo_ = ability;
  TxtSkillName_->SetText(ability.Name);
  TxtSkillDescription_->SetText(ability.Description);
  // Only the first level is described here, whatever the runner's level is. A skill without levels
  // gets an empty text, because front() needs an entry.
  TxtLevelDescription_->SetText(ability.AbilityLevels.empty() ? "" : ability.AbilityLevels.front().Description);
  ImgSkillIcon_->SetSprite(ability.Icon);
}

}  // namespace Vantor::Characters
