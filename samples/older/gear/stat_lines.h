#pragma once
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/gear/stat.h"
#include "game/powers/powers_table.h"

// Labels for stats of older gear.
namespace Vantor::GearSystem {

// Shows a value such as "Damage = 3", or what a level adds, such as "Damage +0.25".
class GearStat_UI final : public Component {
 public:
  static void Describe(TypeBuilder<GearStat_UI>& type);
  void SetStatInfo(Stat stat, int level, bool isUpgrade);
  void SetStatInfo(const std::string& text);  // shows a text in place of a stat
  void StartLevelUpAnim(int level);  // animates the change to this level; does nothing if the value stays the same
  static std::string ToHex(Colour colour) { return colour.Text().substr(1, 6); }  // such as 00FF00

 private:
  std::string InColour(const std::string& text) const;
  std::string Rise(float difference) const;
  Routine LevelUp(float value, float difference);

  Ref<Label> TxtStat_, TxtUpgrade_;
  Ref<Image> Icon_;
  Ref<Animator> Animator_;  // may be null
  Colour StartColor_{0, 1, 0, 1};  // of new values
  std::string ColourBegins_ = "<color=#{0}>", ColourEnds_ = "</color>";  // what stands around them; {0}: StartColor_
  Stat CurrentStat_;
  RoutineHandle levelUp_;
};

// Shows the text with a large first letter: "Damage 3 (4)". A locked stat shows the rarity that unlocks it.
class GearStat_UI2 final : public Component {
 public:
  static void Describe(TypeBuilder<GearStat_UI2>& type);
  void SetStatInfo(const Stat& stat, int level, bool reachedMaxLevel, bool isUnlocked);
  void SetStatInfo(const PowersTableEntry& power, bool isUnlocked);  // powers have no description
  // Shows the stat as unlocked or locked. The letter and the rest make its name.
  void SetStatInfoToggle(bool isUnlocked, const std::string& letter, const std::string& rest);
  void StartLevelUpAnim(int /*level*/) {}  // this label does not move

 private:
  // {0} is the first letter of the name, {1} the rest, {2} the value and {3} that of the next level.
  std::string UpgradeValueFormat_ = "{0}<size=75%>{1}</size> {2} <color=#00d92b>({3})</color>";
  std::string UpgradeValuePowerFormat_ = "{0}<size=75%>{1}</size>";
  std::string MaxLevelValueFormat_ = "{0}<size=75%>{1}</size> {2} <color=#00d92b>(M<size=75%>AX LEVEL</size>)</color>";
  std::string CommonalityLocked_ = "C<size=75%>ommon:</size> {0}<size=75%>{1}</size>";
  std::string CommonalityUnlocked_ = "C<size=75%>ommon:</size>";
  Ref<Label> UnlockedLetter_, DescriptionText_;  // hidden with their parents while the stat is locked
  Ref<Label> CommonalityText_;
  Ref<SceneObject> LockedImage_;
};

// Shows a stat before and after a fusion. Each label may be null.
class FusionStat final : public Component {
 public:
  static void Describe(TypeBuilder<FusionStat>& type);
  void Setup(const std::string& name, float previous, float now);

 private:
  Ref<Label> TxtName_, TxtNameAndStat_, TxtPrevStat_, TxtNewStat_;
};

}  // namespace Vantor::GearSystem
