#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/routines/task.h"
#include "engine/tweens/tween.h"
#include "game/names.h"
#include "game/ui/widgets/rewards_progress_bar_element.h"

namespace engine {
class Animator;
class Image;
class Label;
class ParticleSystem;
class ScrollView;
class VerticalLayout;
}  // namespace engine

namespace Vantor::UI {

using Rewards::RewardsProgressBarElementState;

// The mark of one level beside the bar.
class ProgressScrollLevel : public Component {
 public:
  static void Describe(TypeBuilder<ProgressScrollLevel>& type);
  virtual void SetText(const std::string& text);
  virtual void SetState(RewardsProgressBarElementState, ParticleSystem* /*currentLevelVfxLoop*/) {}

 protected:
  Ref<Label> LevelText_;
};

class BattlePassProgressScrollLevel : public ProgressScrollLevel {
 public:
  static void Describe(TypeBuilder<BattlePassProgressScrollLevel>& type);
  void SetText(const std::string& text) override;
  void SetState(RewardsProgressBarElementState state, ParticleSystem* currentLevelVfxLoop) override;

 private:
  Ref<SceneObject> LockedState_, CurrentState_, UnlockedState_;  // exactly one of them is shown
  Ref<Label> LockedLevelText_, UnLockedLevelText_;
};

// A mark that also moves when its state changes.
class AccountProgressScrollLevel final : public BattlePassProgressScrollLevel {
 public:
  static void Describe(TypeBuilder<AccountProgressScrollLevel>& type);
  void SetState(RewardsProgressBarElementState state, ParticleSystem* currentLevelVfxLoop) override;

 private:
  Ref<engine::Animator> Animator_;  // gets the trigger "Locked", "Current" or "Claimed"; may be null
  std::optional<RewardsProgressBarElementState> state_;
};

// A column of rewards with a bar beside it, filled up to the player's level. The screen makes the rows; this class
// places marks, bar and cursor by the column's height. Levels count from 0, at the bottom.
class ProgressScroll final : public Component {
 public:
  static void Describe(TypeBuilder<ProgressScroll>& type);

  ScrollView* ScrollRect() const { return ScrollRect_.Get(); }
  SceneObject& ClearRows() const;  // removes all rows and gives their parent; the first row is the highest level
  void Initialize(int levelCount, int levelsNumberOffset, int currentLevelIndex);
  void SetLevelCount(int levelCount, int levelsNumberOffset);
  void SetLevelStates(int currentLevelIndex);
  Tween ShowAt(int levelIndex);  // places bar and marks, and glides up to the level from the lowest one
  void SetProgressBarAndCursor(int levelIndex);

  Task<> TweenProgressTo(int levelIndex);  // starts at the level below
  Task<> TweenProgressToFrom(int endLevel, int startLevel, std::function<void()> onComplete);
  Task<> MakeProgressiveUnlockTween(int endLevel, int startLevel);
  Task<> TweenLevelBar(int endLevel, float duration, Ease ease);
  Tween ScrollToPosition(float normalizedProgress, bool fromZero);  // fromZero: jumps to the lowest level first

  void SetTallRow(int level, const RectTransform& row);  // the only row that may differ from the others in height
  float CalculateLevelPosition(int level) const;  // canvas units above the middle of the column
  float CalculateBarOffset(int level) const;  // canvas units below the top of the column
  void FillProgressBar(float offset);
  Vec2 CalculateLevelBarPosition(int level, const RectTransform& levelBar) const;
  static void MoveLevelBar(RectTransform& levelBar, Vec2 position);
  float GetNormalizedProgress(int level) const;  // 0 at the first level, 1 at the last
  void StopLoopAnimation();

 private:
  void ShowUnlock(int level);
  float CalculateLowerEdge(int level) const;  // of the level's row; canvas units above the column's lower end

  Ref<ScrollView> ScrollRect_;
  Ref<Image> ProgressionBarImage_;
  Ref<VerticalLayout> ContentVerticalLayoutGroup_;
  bool UseCursor_ = false;
  Ref<Image> ProgressionBarCursor_;  // marks the current level
  bool UseLevelBar_ = false;
  Ref<Image> LevelBar_;
  Vec2 LevelBarOffset_{0};  // canvas units from the level's position
  bool UseLevels_ = false;
  Ref<SceneObject> LevelsParent_;
  Ref<ParticleSystem> LevelUnlockInstantVfx_;  // played once at each level that unlocks
  Ref<ParticleSystem> CurrentLevelVfxLoop_;  // plays at the current level
  std::string LevelTextFormat_ = "{0}";
  Ref<ProgressScrollLevel> ProgressScrollLevelPrefab_;
  int LevelCount_ = 0;
  int tallLevel_ = 0;
  Ref<const RectTransform> tallRow_;  // null: all rows have one height
  std::vector<Ref<RectTransform>> Levels_;  // lowest first
  Tween scrolling_;
};

}  // namespace Vantor::UI
