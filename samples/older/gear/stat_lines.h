#pragma once
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "samples/older/gear/stat.h"

// Lines of text that show a figure of the older generation of gear.
namespace Vantor::GearSystem {

// "Damage = 3", or what a level adds: "Damage +0.25".
class GearStat_UI final : public Component {
 public:
  static void Describe(TypeBuilder<GearStat_UI>& type);
  void SetStatInfo(Stat stat, int level, bool isUpgrade);
  void StartLevelUpAnim(int level);  // that was reached just now; nothing when the figure is the same

 private:
  std::string Rise(float difference) const;
  Routine LevelUp(float value, float difference);

  Ref<Label> TxtStat_, TxtUpgrade_;
  Ref<Image> Icon_;
  Ref<Animator> Animator_;  // may be null
  std::string StartColor_ = "#00FF00";  // of what is new
  Stat CurrentStat_;
  RoutineHandle levelUp_;
};

// With a large first letter: "Damage 3 (4)". One that is still locked says with which rarity it comes.
class GearStat_UI2 final : public Component {
 public:
  static void Describe(TypeBuilder<GearStat_UI2>& type);
  void SetStatInfo(const Stat& stat, int level, bool reachedMaxLevel, bool isUnlocked);

 private:
  Ref<Label> CommonalityText_, DescriptionText_;
  Ref<SceneObject> LockedImage_;
};

// What a figure was, and what it is after a fusion.
class FusionStat final : public Component {
 public:
  static void Describe(TypeBuilder<FusionStat>& type);
  void Setup(const std::string& name, float previous, float now);

 private:
  Ref<Label> TxtName_, TxtPrevStat_, TxtNewStat_;
};

}  // namespace Vantor::GearSystem
