/*
 * Shows how far a column of rewards is reached, with marks, a filled bar, a cursor and a level
 * bar, and animates them when levels are gained. The level count must be set and the content must
 * have its final height before anything is placed, because CalculateLowerEdge derives the rows
 * from these two, and marks, bar, cursor and level bar all build on it. ShowAt places everything
 * at once. The tween methods move towards a level by the same calculations, and while the bar
 * fills, ShowUnlock switches the marks one level at a time.
 */
#include "game/ui/widgets/progress_scroll.h"

#include <algorithm>
#include <utility>

#include "engine/animation/animator.h"
#include "engine/log/log.h"
#include "engine/rendering/particle_system.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

// ---- marks ----

void ProgressScrollLevel::Describe(TypeBuilder<ProgressScrollLevel>& type) {
  type.Field("LevelText", &ProgressScrollLevel::LevelText_);
}
void ProgressScrollLevel::SetText(const std::string& text) { LevelText_->SetText(text); }

void BattlePassProgressScrollLevel::Describe(TypeBuilder<BattlePassProgressScrollLevel>& type) {
  type.Base<ProgressScrollLevel>()
      .Field("LockedState", &BattlePassProgressScrollLevel::LockedState_)
      .Field("CurrentState", &BattlePassProgressScrollLevel::CurrentState_)
      .Field("UnlockedState", &BattlePassProgressScrollLevel::UnlockedState_)
      .Field("LockedLevelText", &BattlePassProgressScrollLevel::LockedLevelText_)
      .Field("UnLockedLevelText", &BattlePassProgressScrollLevel::UnLockedLevelText_);
}

void BattlePassProgressScrollLevel::SetText(const std::string& text) {
  ProgressScrollLevel::SetText(text);
  // All labels get the text now, because SetState only switches the looks and writes no text.
  LockedLevelText_->SetText(text);
  UnLockedLevelText_->SetText(text);
}

void BattlePassProgressScrollLevel::SetState(RewardsProgressBarElementState state,
                                             ParticleSystem* currentLevelVfxLoop) {
  LockedState_->SetActive(state == RewardsProgressBarElementState::Locked);
  // State and look differ in name: Unlocked is the level the player is at and shows CurrentState_,
  // while Claimed shows UnlockedState_.
  CurrentState_->SetActive(state == RewardsProgressBarElementState::Unlocked);
  UnlockedState_->SetActive(state == RewardsProgressBarElementState::Claimed);
  switch (state) {
    case RewardsProgressBarElementState::Locked:
    case RewardsProgressBarElementState::Claimed: return;
    case RewardsProgressBarElementState::Unlocked:
      if (!currentLevelVfxLoop) return;
      // One loop effect serves all marks, so it moves to the mark that has become the current one.
      currentLevelVfxLoop->Owner().SetParent(CurrentState_.Get(), Keep::LocalPose);
      currentLevelVfxLoop->Owner().MoveToFirst();
      currentLevelVfxLoop->Owner().SetActive(true);
      return currentLevelVfxLoop->Play();
  }
  // Reached only by a value outside the enum's three handled ones; all three looks are then
  // hidden.
  LogWarning(Format("[SetState] Unknown state: {0}", static_cast<int>(state)), this);
}

void AccountProgressScrollLevel::Describe(TypeBuilder<AccountProgressScrollLevel>& type) {
  type.Base<BattlePassProgressScrollLevel>().Field("Animator", &AccountProgressScrollLevel::Animator_);
}

void AccountProgressScrollLevel::SetState(RewardsProgressBarElementState state, ParticleSystem* currentLevelVfxLoop) {
  BattlePassProgressScrollLevel::SetState(state, currentLevelVfxLoop);
  using enum RewardsProgressBarElementState;
  // The trigger fires only on a change, since SetLevelStates sets every mark again at each unlock.
  // state_ is empty at first, so the first call counts as a change.
  if (std::exchange(state_, state) != state && Animator_)
    Animator_->SetTrigger(state == Locked ? "Locked" : state == Unlocked ? "Current" : "Claimed");
}

// ---- the column ----

void ProgressScroll::Describe(TypeBuilder<ProgressScroll>& type) {
  type.Field("ScrollRect", &ProgressScroll::ScrollRect_)
      .Field("ProgressionBarImage", &ProgressScroll::ProgressionBarImage_)
      .Field("ContentVerticalLayoutGroup", &ProgressScroll::ContentVerticalLayoutGroup_)
      .Field("UseCursor", &ProgressScroll::UseCursor_)
      .Field("ProgressionBarCursor", &ProgressScroll::ProgressionBarCursor_)
      .Field("UseLevelBar", &ProgressScroll::UseLevelBar_)
      .Field("LevelBar", &ProgressScroll::LevelBar_)
      .Field("LevelBarOffset", &ProgressScroll::LevelBarOffset_)
      .Field("UseLevels", &ProgressScroll::UseLevels_)
      .Field("LevelsParent", &ProgressScroll::LevelsParent_)
      .Field("LevelUnlockInstantVfx", &ProgressScroll::LevelUnlockInstantVfx_)
      .Field("CurrentLevelVfxLoop", &ProgressScroll::CurrentLevelVfxLoop_)
      .Field("LevelTextFormat", &ProgressScroll::LevelTextFormat_)
      .Field("ProgressScrollLevelPrefab", &ProgressScroll::ProgressScrollLevelPrefab_);
}

// The rail is a child of the content as well, and stays.
SceneObject& ProgressScroll::ClearRows() const {
  SceneObject& content = ScrollRect_->Content()->Owner();
  // Counting down keeps the remaining indexes valid even if a destroyed child leaves the list at
  // once.
  for (int i = content.ChildCount() - 1; i >= 0; --i) {
    if (SceneObject& child = *content.Child(i); child.Name() != "Rail") Destroy(&child);
  }
  return content;
}

void ProgressScroll::Initialize(int levelCount, int levelsNumberOffset, int currentLevelIndex) {
  SetLevelCount(levelCount, levelsNumberOffset);
  SetLevelStates(currentLevelIndex);
}

void ProgressScroll::SetLevelCount(int levelCount, int levelsNumberOffset) {
  // Stored even without marks, because the positions of bar and cursor depend on it.
  LevelCount_ = levelCount;
  if (!UseLevels_) return;
  // The lower bound of 0 ends the loop on an empty list when the count is negative.
  while (static_cast<int>(Levels_.size()) > std::max(levelCount, 0)) {
    Destroy(&Levels_.back()->Owner());
    Levels_.pop_back();
  }
  while (static_cast<int>(Levels_.size()) < levelCount) {
    auto& level = Instantiate(*ProgressScrollLevelPrefab_, LevelsParent_.Get());
    // With an offset of 0 the lowest mark reads 1. Marks that exist already keep their text, so
    // another offset shows only on new ones.
    level.SetText(Format(LevelTextFormat_, levelsNumberOffset + static_cast<int>(Levels_.size()) + 1));
    Levels_.push_back(level.Owner().Find<RectTransform>());
  }
}

void ProgressScroll::SetLevelStates(int currentLevelIndex) {
  for (int i = 0; i < static_cast<int>(Levels_.size()); ++i) {
    using enum RewardsProgressBarElementState;
    // With a current level of 2, marks 0 and 1 are claimed, 2 is unlocked and the rest are locked;
    // -1 locks them all.
    const auto state = i < currentLevelIndex ? Claimed : i == currentLevelIndex ? Unlocked : Locked;
    PartOf<ProgressScrollLevel>(Levels_[i]->Owner()).SetState(state, CurrentLevelVfxLoop_.Get());
  }
}

void ProgressScroll::SetTallRow(int level, const RectTransform& row) {
  tallLevel_ = level;
  tallRow_ = &row;
}

// Takes paddings and gaps off the height and shares the rest among the rows. Without padding, a
// height of 320, spacing 10 and 3 levels leave 300: rows of 100, with edges at 0, 110 and 220. If
// level 1 is a tall row of 160, the others get (300 - 160) / 2 = 70, and the edges are 0, 80 and
// 250. LevelCount_ must match the rows in the content.
float ProgressScroll::CalculateLowerEdge(int level) const {
  const float height = ScrollRect_->Content()->Height(), spacing = ContentVerticalLayoutGroup_->Spacing();
  const Edges& padding = ContentVerticalLayoutGroup_->Padding();
  const auto count = static_cast<float>(std::max(LevelCount_, 1));
  const float rows = height - padding.Bottom - padding.Top - spacing * (count - 1);
  // A single row needs no special case, and count - 1 would divide by zero.
  const bool isUneven = tallRow_ && count > 1;
  const float slot = isUneven ? (rows - tallRow_->Height()) / (count - 1) : rows / count;
  // Only rows above the tall one are pushed up by its extra height.
  const float more = isUneven && level > tallLevel_ ? tallRow_->Height() - slot : 0;
  return padding.Bottom + (spacing + slot) * static_cast<float>(level) + more;
}

float ProgressScroll::CalculateLevelPosition(int level) const {
  // The row's upper edge is the next row's lower edge less the gap, which also holds for the tall
  // row. In the example above, level 1 reaches from 80 to 240, so its middle is (80 + 240 - 320) /
  // 2 = 0.
  const float above = CalculateLowerEdge(level + 1) - ContentVerticalLayoutGroup_->Spacing();
  return (CalculateLowerEdge(level) + above - ScrollRect_->Content()->Height()) / 2;
}

float ProgressScroll::CalculateBarOffset(int level) const {
  return ScrollRect_->Content()->Height() / 2 - CalculateLevelPosition(level);
}

void ProgressScroll::FillProgressBar(float offset) {
  RectTransform& bar = ProgressionBarImage_->Rectangle();
  // The offset is measured down from the top, so a smaller one means a fuller bar.
  bar.SetOffsetMax({bar.OffsetMax().x, -offset});
}

Vec2 ProgressScroll::CalculateLevelBarPosition(int level, const RectTransform& levelBar) const {
  return LevelBarOffset_ + Vec2(0, CalculateLevelPosition(level) + levelBar.Height());
}

void ProgressScroll::MoveLevelBar(RectTransform& levelBar, Vec2 position) { levelBar.SetAnchoredPosition(position); }

float ProgressScroll::GetNormalizedProgress(int level) const {
  // The lowest level gives 0 and the highest 1: of 5 levels, level 2 gives 2 / 4 = 0.5.
  return LevelCount_ > 1 ? static_cast<float>(level) / static_cast<float>(LevelCount_ - 1)
                         : 0;  // a single level needs no scrolling
}

void ProgressScroll::SetProgressBarAndCursor(int levelIndex) {
  for (int i = 0; i < static_cast<int>(Levels_.size()); ++i) {
    Levels_[i]->SetAnchoredPosition({0, CalculateLevelPosition(i)});
    // Among children of one parent the latest call ends up last, so the order of these calls
    // matters: marks, then level bar, then the parent of the bar's image.
    Levels_[i]->Owner().MoveToLast();
  }
  FillProgressBar(CalculateBarOffset(levelIndex));
  if (ProgressionBarCursor_) {
    ProgressionBarCursor_->Owner().SetActive(UseCursor_);
    ProgressionBarCursor_->Rectangle().SetAnchoredPosition({0, CalculateLevelPosition(levelIndex)});
  }
  if (LevelBar_) {
    LevelBar_->Owner().SetActive(UseLevelBar_);
    MoveLevelBar(LevelBar_->Rectangle(), CalculateLevelBarPosition(levelIndex, LevelBar_->Rectangle()));
    LevelBar_->Owner().MoveToLast();
  }
  ProgressionBarImage_->Owner().Parent()->MoveToLast();
}

Tween ProgressScroll::ShowAt(int levelIndex) {
  // Must come before the placing, which reads the heights of the content and of the tall row.
  Owner().FindInParents<Canvas>()->Refresh();  // new rows get their sizes now
  SetProgressBarAndCursor(levelIndex);
  return ScrollToPosition(GetNormalizedProgress(levelIndex), true);
}

// ---- advancing ----

Tween ProgressScroll::ScrollToPosition(float normalizedProgress, bool fromZero) {
  // A scroll still running would go on setting the same position against the new one.
  scrolling_.Kill();
  if (fromZero) ScrollRect_->SetVerticalPosition(0);
  // After fromZero the view is at the lowest level already, so a target of 0 needs no tween.
  if (normalizedProgress <= 0) return {};
  scrolling_ = ValueTo(*ScrollRect_, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition,
                       normalizedProgress, fromZero ? 0.5f : 1.2f);
  return scrolling_.SetEase(fromZero ? Ease::OutExpo : Ease::InOutCubic);
}

Task<> ProgressScroll::TweenProgressTo(int levelIndex) {
  // For level 0 the start is -1, which the position formulas treat as one more row below the
  // column.
  return TweenProgressToFrom(levelIndex, levelIndex - 1, nullptr);
}

Task<> ProgressScroll::TweenProgressToFrom(int endLevel, int startLevel, std::function<void()> onComplete) {
  // Not awaited: the view scrolls while the bar fills. onComplete runs once the bar is full,
  // before the level bar moves.
  ScrollToPosition(GetNormalizedProgress(endLevel), false);
  co_await MakeProgressiveUnlockTween(endLevel, startLevel);
  if (onComplete) onComplete();
  co_await TweenLevelBar(endLevel, 0.4f, Ease::InOutCubic);
}

void ProgressScroll::ShowUnlock(int level) {
  SetLevelStates(level);
  // A level without a mark still updates the states, but has no place for the burst.
  if (!LevelUnlockInstantVfx_ || level < 0 || level >= static_cast<int>(Levels_.size())) return;
  PartOf<RectTransform>(LevelUnlockInstantVfx_->Owner()).SetAnchoredPosition(Levels_[level]->AnchoredPosition());
  LevelUnlockInstantVfx_->Owner().SetActive(true);
  // Clears what is left of the burst at the previous mark, so that it starts afresh at this one.
  LevelUnlockInstantVfx_->Stop(ParticleStop::Clear);
  LevelUnlockInstantVfx_->Play();
}

Task<> ProgressScroll::MakeProgressiveUnlockTween(int endLevel, int startLevel) {
  const float from = CalculateBarOffset(startLevel), to = CalculateBarOffset(endLevel);
  // At least 1, as the shares below are divided by it.
  const int steps = std::max(endLevel - startLevel, 1);
  if (LevelUnlockInstantVfx_) LevelUnlockInstantVfx_->Owner().MoveToLast();
  struct Progress {
    float Value;
    int Done = 0;
  };
  // Both callbacks of the tween work on this one object: the first reads the value that the second
  // writes.
  auto progress = std::make_shared<Progress>(Progress{from});
  Tween filling = ValueTo(
      *this, [progress] { return progress->Value; },
      [=, this](float value) {
        progress->Value = value;
        FillProgressBar(value);
        // Share of the way covered. It rises from 0 to 1 although the offsets fall, as both
        // differences are negative then.
        const float share = from == to ? 0 : std::clamp((value - from) / (to - from), 0.f, 1.f);
        // From level 1 to 3 there are 2 steps: level 2 unlocks at a share of 0.5 and level 3 at 1.
        // Done keeps a level from unlocking twice.
        if (progress->Done < steps && share >= static_cast<float>(progress->Done + 1) / static_cast<float>(steps)) {
          ShowUnlock(startLevel + ++progress->Done);
        }
      },
      to, static_cast<float>(steps) * 0.2f + 0.4f);
  filling.SetEase(Ease::InOutSine);
  co_await filling;
}

Task<> ProgressScroll::TweenLevelBar(int endLevel, float duration, Ease ease) {
  // Without a level bar the task ends at once, so callers can await it in either case.
  if (!LevelBar_) co_return;
  RectTransform& bar = LevelBar_->Rectangle();
  co_await MoveTo(bar, CalculateLevelBarPosition(endLevel, bar), duration).SetEase(ease);
}

void ProgressScroll::StopLoopAnimation() {
  if (CurrentLevelVfxLoop_) CurrentLevelVfxLoop_->Stop();
}

}  // namespace Vantor::UI
