/*
 * Writes stats of older gear into labels: as one line with an animated rise, as a line with a
 * large first letter, or as a pair of values before and after a fusion. GearStat_UI keeps the last
 * stat it was given, and StartLevelUpAnim reads its values from there, so SetStatInfo has to run
 * first. Its two SetStatInfo overloads stop a running animation, which would otherwise write over
 * the new text when its wait ends.
 */
#include "samples/older/gear/stat_lines.h"

#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"

namespace Vantor::GearSystem {

// ---- GearStat_UI ----

void GearStat_UI::Describe(TypeBuilder<GearStat_UI>& type) {
  type.Field("TxtStat", &GearStat_UI::TxtStat_)
      .Field("TxtUpgrade", &GearStat_UI::TxtUpgrade_)
      .Field("Icon", &GearStat_UI::Icon_)
      .Field("Animator", &GearStat_UI::Animator_)
      .Field("StartColor", &GearStat_UI::StartColor_)
      .Field("startColor", &GearStat_UI::ColourBegins_)
      .Field("endColor", &GearStat_UI::ColourEnds_);
}

std::string GearStat_UI::InColour(const std::string& text) const {
  return Format(ColourBegins_, ToHex(StartColor_)) + text + ColourEnds_;
}

std::string GearStat_UI::Rise(float difference) const {
  // Rounds to two decimals, with halves to the even digit: 0.125 becomes 12.5, then 12, then 0.12,
  // and shows as +0.12.
  const float rounded = RoundHalfToEven(difference * 100) / 100;
  // A negative number brings its own minus sign, and a change that rounds to 0 gets no plus.
  return InColour(Format(rounded > 0 ? " +{0}" : " {0}", rounded));
}

void GearStat_UI::SetStatInfo(Stat stat, int level, bool isUpgrade) {
  levelUp_.Stop();
  CurrentStat_ = std::move(stat);
  const float value = CurrentStat_.GetValue(level);
  // An upgrade shows the step from the level before: 3 at level 2 and 3.25 at level 3 give +0.25
  // for level 3. The stat has to know both levels.
  TxtStat_->SetText(isUpgrade ? CurrentStat_.Name + Rise(value - CurrentStat_.GetValue(level - 1))
                              : Format("{0} = {1}", CurrentStat_.Name, value));
  // A stopped animation may have left its difference here.
  TxtUpgrade_->SetText("");
  Icon_->SetSprite(CurrentStat_.StatIcon);
  Icon_->SetEnabled(true);
}

void GearStat_UI::SetStatInfo(const std::string& text) {
  levelUp_.Stop();
  CurrentStat_ = {};
  TxtStat_->SetText(InColour(text));
  TxtUpgrade_->SetText("");
  Icon_->SetEnabled(false);
}

void GearStat_UI::StartLevelUpAnim(int level) {
  const float value = CurrentStat_.GetValue(level), difference = value - CurrentStat_.GetValue(level - 1);
  if (difference != 0) StartRoutine(levelUp_, LevelUp(value, difference));
}
// From 3 to 3.25 it shows 3.00 and +0.25 side by side for 1.5 seconds, then 3.25 alone.
Routine GearStat_UI::LevelUp(float value, float difference) {
  TxtStat_->SetText(Format("{0} = {1:#,##0.00}", CurrentStat_.Name, value - difference));
  TxtUpgrade_->SetText(Format(difference > 0 ? " +{0:#,##0.00}" : " {0:#,##0.00}", difference));
  if (Animator_) Animator_->SetTrigger("LevelUp");
  co_await Seconds(1.5);
  TxtStat_->SetText(Format("{0} = {1}", CurrentStat_.Name, value));
  TxtUpgrade_->SetText("");
}

// ---- GearStat_UI2 ----

void GearStat_UI2::Describe(TypeBuilder<GearStat_UI2>& type) {
  type.Field("UnlockedLetter", &GearStat_UI2::UnlockedLetter_)
      .Field("CommonalityText", &GearStat_UI2::CommonalityText_)
      .Field("DescriptionText", &GearStat_UI2::DescriptionText_)
      .Field("LockedImage", &GearStat_UI2::LockedImage_)
      .Field("UpgradeValueFormat", &GearStat_UI2::UpgradeValueFormat_)
      .Field("UpgradeValuePowerFormat", &GearStat_UI2::UpgradeValuePowerFormat_)
      .Field("MaxLevelValueFormat", &GearStat_UI2::MaxLevelValueFormat_)
      .Field("CommonalityLocked", &GearStat_UI2::CommonalityLocked_)
      .Field("CommonalityUnlocked", &GearStat_UI2::CommonalityUnlocked_);
}

void GearStat_UI2::SetStatInfo(const Stat& stat, int level, bool reachedMaxLevel, bool isUnlocked) {
  // GetDisplayName gives STAT for an empty name, so there is a first letter to split off;
  // substr(1) would throw on an empty string.
  const std::string name = stat.GetDisplayName();
  const std::string letter = name.substr(0, 1), rest = name.substr(1);
  // The value of level + 1 is asked for only below the highest level, as the stat does not know a
  // level beyond it.
  DescriptionText_->SetText(
      reachedMaxLevel ? Format(MaxLevelValueFormat_, letter, rest, stat.GetValue(level))
                      : Format(UpgradeValueFormat_, letter, rest, stat.GetValue(level), stat.GetValue(level + 1)));
  SetStatInfoToggle(isUnlocked, letter, rest);
}

void GearStat_UI2::SetStatInfo(const PowersTableEntry&, bool isUnlocked) {
  const std::string letter = "M", rest = "issing power description";
  DescriptionText_->SetText(Format(UpgradeValuePowerFormat_, letter, rest));
  SetStatInfoToggle(isUnlocked, letter, rest);
}

void GearStat_UI2::SetStatInfoToggle(bool isUnlocked, const std::string& letter, const std::string& rest) {
  // While the stat is locked, the description with its name is hidden, so the name goes into this
  // label instead.
  CommonalityText_->SetText(isUnlocked ? CommonalityUnlocked_ : Format(CommonalityLocked_, letter, rest));
  for (const auto& label : {UnlockedLetter_, DescriptionText_}) {
    label->Owner().SetActive(isUnlocked);
    label->Owner().Parent()->SetActive(isUnlocked);
  }
  LockedImage_->SetActive(!isUnlocked);
}

// ---- FusionStat ----

void FusionStat::Describe(TypeBuilder<FusionStat>& type) {
  type.Field("TxtName", &FusionStat::TxtName_)
      .Field("TxtNameAndStat", &FusionStat::TxtNameAndStat_)
      .Field("TxtPrevStat", &FusionStat::TxtPrevStat_)
      .Field("TxtNewStat", &FusionStat::TxtNewStat_);
}
void FusionStat::Setup(const std::string& name, float previous, float now) {
  const auto show = [](const Ref<Label>& label, const std::string& text) {
    // Skips a missing label, so one view can show just some of the four.
    if (label) label->SetText(text);
  };
  show(TxtName_, name);
  show(TxtNameAndStat_, name);
  show(TxtPrevStat_, Format("{0}", previous));
  show(TxtNewStat_, Format("{0}", now));
}

}  // namespace Vantor::GearSystem
