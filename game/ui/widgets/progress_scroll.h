#pragma once
#include <functional>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/routines/task.h"
#include "engine/tweens/tween.h"
#include "game/names.h"
#include "game/ui/widgets/rewards_progress_bar_element.h"

namespace engine {
class Image;
class Label;
class ParticleSystem;
class ScrollView;
class VerticalLayout;
}  // namespace engine

namespace Vantor::UI {

using Rewards::RewardsProgressBarElementState;

// The mark of one level beside the bar. Each screen has its own kind.
class ProgressScrollLevel : public Component {
 public:
  static void Describe(TypeBuilder<ProgressScrollLevel>& type);
  virtual void SetText(const std::string& text);
  virtual void SetState(RewardsProgressBarElementState, ParticleSystem* /*currentLevelVfxLoop*/) {}

 private:
  Ref<Label> LevelText_;
};

class BattlePassProgressScrollLevel final : public ProgressScrollLevel {
 public:
  static void Describe(TypeBuilder<BattlePassProgressScrollLevel>& type);
  void SetText(const std::string& text) override;
  void SetState(RewardsProgressBarElementState state, ParticleSystem* currentLevelVfxLoop) override;

 private:
  Ref<SceneObject> LockedState_, CurrentState_, UnlockedState_;  // the three looks
  Ref<Label> LockedLevelText_, UnLockedLevelText_;
};

// A column of rewards with a bar beside it that has been filled up to the player's level. Rows are the screen's own;
// this places marks, bar and cursor by the height of the column. Levels count from 0, at the bottom.
class ProgressScroll final : public Component {
 public:
  static void Describe(TypeBuilder<ProgressScroll>& type);

  ScrollView* ScrollRect() const { return ScrollRect_.Get(); }
  SceneObject& ClearRows() const;  // where they lie: the first is the highest level
  void Initialize(int levelCount, int levelsNumberOffset, int currentLevelIndex);
  void SetLevelCount(int levelCount, int levelsNumberOffset);
  void SetLevelStates(int currentLevelIndex);
  void ShowAt(int levelIndex);  // at once
  void SetProgressBarAndCursor(int levelIndex);

  Task<> TweenProgressTo(int levelIndex);  // from the level below
  Task<> TweenProgressToFrom(int endLevel, int startLevel, std::function<void()> onComplete);
  Task<> MakeProgressiveUnlockTween(int endLevel, int startLevel);
  Task<> TweenLevelBar(int endLevel, float duration, Ease ease);
  Task<> ScrollToPosition(float normalizedProgress);

  float CalculateLevelPosition(int level) const;  // up from the middle of the column
  float CalculateBarOffset(int level) const;  // down from its top
  void FillProgressBar(float offset);
  Vec2 CalculateLevelBarPosition(int level, const RectTransform& levelBar) const;
  static void MoveLevelBar(RectTransform& levelBar, Vec2 position);
  float GetNormalizedProgress(int level) const;  // 0 at the first level, 1 at the last
  void StopLoopAnimation();

 private:
  void ShowUnlock(int level);

  Ref<ScrollView> ScrollRect_;
  Ref<Image> ProgressionBarImage_;
  Ref<VerticalLayout> ContentVerticalLayoutGroup_;
  bool UseCursor_ = false;
  Ref<Image> ProgressionBarCursor_;  // at the current level
  bool UseLevelBar_ = false;
  Ref<Image> LevelBar_;
  Vec2 LevelBarOffset_{0};  // canvas units from its level
  bool UseLevels_ = false;
  Ref<SceneObject> LevelsParent_;
  Ref<ParticleSystem> LevelUnlockInstantVfx_;  // bursts where a level unlocks
  Ref<ParticleSystem> CurrentLevelVfxLoop_;  // shines at the current one
  std::string LevelTextFormat_ = "{0}";
  Ref<ProgressScrollLevel> ProgressScrollLevelPrefab_;
  int LevelCount_ = 0;
  std::vector<Ref<RectTransform>> Levels_;  // lowest first
};

}  // namespace Vantor::UI
