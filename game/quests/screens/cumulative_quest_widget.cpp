/*
 * Shows a cumulative quest as a bar with one checkpoint for each step. Setup adds up the counts of
 * the steps and of the quest itself, and creates the checkpoints at their shares of the bar. A
 * click goes from the checkpoint through the bar to whoever listens to OnCheckpointClicked, who
 * decides whether to claim or to explain. Until the backend answers, SetAsClaimed and PlayPlusOne
 * show the expected result; the next Setup replaces it with the real counts.
 */
#include "game/quests/screens/cumulative_quest_widget.h"

#include <algorithm>

#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "game/ui/effects/grayscale_controller.h"

namespace Vantor::Quests {

using services::Achievement;

// ---- a step ----

void QuestRewardedCheckpoint::Describe(TypeBuilder<QuestRewardedCheckpoint>& type) {
  type.Field("Rewards", &QuestRewardedCheckpoint::Rewards_)
      .Field("ClaimButton", &QuestRewardedCheckpoint::ClaimButton_)
      .Field("CallToAction", &QuestRewardedCheckpoint::CallToAction_)
      .Field("ClaimedIndicator", &QuestRewardedCheckpoint::ClaimedIndicator_)
      .Field("ContainerImage", &QuestRewardedCheckpoint::ContainerImage_)
      .Field("ClaimedContainerSprite", &QuestRewardedCheckpoint::ClaimedContainerSprite_)
      .Field("NonClaimedContainerSprite", &QuestRewardedCheckpoint::NonClaimedContainerSprite_)
      .Field("QuestsText", &QuestRewardedCheckpoint::QuestsText_);
}
void QuestRewardedCheckpoint::OnCreate() {
  ClaimButton_->Clicked.Add(this, [this] { OnClicked(*this); });
  for (const auto& reward : Rewards_) {
    reward->OnClicked.Add(this, [this](const Rewards::RewardPreviewElement& touched) {
      // Stored before the event is raised, because the listener asks TouchedReward which reward to
      // explain.
      touchedReward_ = touched.ElementId();
      OnClicked(*this);
    });
  }
}
void QuestRewardedCheckpoint::Setup(const services::SubAchievement& step, std::int64_t quests) {
  id_ = step.Id;
  quests_ = quests;
  QuestsText_->SetText(std::to_string(quests));
  isReady_ = step.CanBeClaimed();
  const std::string* const bundle = Lookup(step.Properties, "reward_id");
  // A step with a reward_id shows that bundle as one reward with the amount 1, in place of its
  // single parts.
  const Amounts rewards = bundle ? Amounts{{*bundle, 1}} : step.Reward.Always;
  // The elements are fixed and used again: with three elements and two rewards the third is
  // switched off.
  for (std::size_t i = 0; i < Rewards_.size(); ++i) {
    Rewards_[i]->Owner().SetActive(i < rewards.size());
    PartOf<UI::GrayscaleController>(Rewards_[i]->Owner()).SetGrayscaleEffect(step.IsClaimed());
    if (i < rewards.size()) Rewards_[i]->Setup(rewards[i].first, rewards[i].second);
  }
  ClaimButton_->Owner().SetActive(isReady_);
  CallToAction_->SetActive(isReady_);
  ContainerImage_->SetSprite(step.IsClaimed() ? NonClaimedContainerSprite_ : ClaimedContainerSprite_);
  ClaimedIndicator_->SetActive(step.IsClaimed());
}
void QuestRewardedCheckpoint::SetAsClaimed() {
  // NextReady passes over this step from now on. The screen relies on that when it marks all ready
  // steps in a loop, which would not end otherwise.
  isReady_ = false;
  ClaimButton_->Owner().SetActive(false);
  CallToAction_->SetActive(false);
  for (const auto& reward : Rewards_) PartOf<UI::GrayscaleController>(reward->Owner()).SetGrayscaleEffect(true);
}

// ---- the bar ----

void CumulativeQuestWidget::Describe(TypeBuilder<CumulativeQuestWidget>& type) {
  type.Field("CheckpointRewardsContainer", &CumulativeQuestWidget::CheckpointRewardsContainer_)
      .Field("CheckpointTemplate", &CumulativeQuestWidget::CheckpointTemplate_)
      .Field("ProgressFill", &CumulativeQuestWidget::ProgressFill_)
      .Field("ProgressText", &CumulativeQuestWidget::ProgressText_)
      .Field("LockedContent", &CumulativeQuestWidget::LockedContent_)
      .Field("UnlockedContent", &CumulativeQuestWidget::UnlockedContent_);
}

// The achievement itself is the last step. It starts to count after its sub-achievements are complete.
void CumulativeQuestWidget::Setup(const Achievement& quest) {
  // Each count is limited to its own maximum, so that a surplus in one step does not fill the
  // next. Steps at 3 of 3 and 1 of 2 with the quest at 0 of 5 show 4/10.
  count_ = std::min(quest.Count, quest.MaxCount);
  target_ = quest.MaxCount;
  for (const services::SubAchievement& step : quest.SubAchievements) {
    count_ += std::min(step.Count, step.MaxCount);
    target_ += step.MaxCount;
  }
  // The new counts are taken as they are, so the guess is dropped. A filling that still runs would
  // overwrite the amount set below.
  OptimisticDelta_ = 0;
  filling_.Kill();
  ProgressFill_->SetFillAmount(ShowCount());

  // Goes backwards, so that removing a child does not move those still to be visited.
  for (int i = CheckpointRewardsContainer_->ChildCount() - 1; i > 0; --i)  // child 0 is the bar
    Destroy(CheckpointRewardsContainer_->Child(i));
  std::int64_t reached = 0;
  const auto add = [&](const services::SubAchievement& step) {
    // Each step stands at the sum of all maxima up to it: maxima of 3, 2 and 5 give checkpoints at
    // 3, 5 and 10.
    reached += step.MaxCount;
    Add(step, reached);
  };
  for (const services::SubAchievement& step : quest.SubAchievements) add(step);
  // The quest closes the sum, so its checkpoint stands at the right end of the bar.
  add(quest);
}

float CumulativeQuestWidget::ShowCount() {
  // Several claims in a row could lead past the goal before the backend has counted them.
  const std::int64_t count = std::min(count_ + OptimisticDelta_, target_);
  ProgressText_->SetText(Format("{0}/{1}", count, target_));
  return ShareOf(count, target_);
}

void CumulativeQuestWidget::PlayPlusOne() {
  ++OptimisticDelta_;
  // Brings an earlier filling to its end first, so that quick claims do not pile up. The text
  // jumps to the new number at once, while the bar follows in half a second.
  filling_.Complete();
  filling_ = ValueTo(*ProgressFill_, &engine::Image::FillAmount, &engine::Image::SetFillAmount, ShowCount(), 0.5f)
                 .SetEase(Ease::OutCubic);
}

void CumulativeQuestWidget::SetAsLocked(bool locked) {
  LockedContent_->SetActive(locked);
  UnlockedContent_->SetActive(!locked);
}

QuestRewardedCheckpoint* CumulativeQuestWidget::NextReady() const {
  const auto steps = CheckpointRewardsContainer_->FindAllInChildren<QuestRewardedCheckpoint>();
  const auto next = std::ranges::find_if(steps, &QuestRewardedCheckpoint::IsReady);
  return next == steps.end() ? nullptr : *next;
}

void CumulativeQuestWidget::Add(const services::SubAchievement& step, std::int64_t quests) {
  SceneObject& object = Instantiate(*CheckpointTemplate_, CheckpointRewardsContainer_.Get());
  // Both anchors are the same point, so the checkpoint keeps its own size and its place follows
  // the width of the bar: 5 of 10 is at 0.5.
  const Vec2 at(ShareOf(quests, target_), 0.5f);
  PartOf<RectTransform>(object).SetAnchors({.Min = at, .Max = at});
  auto& checkpoint = PartOf<QuestRewardedCheckpoint>(object);
  checkpoint.Setup(step, quests);
  checkpoint.OnClicked.Add(this, [this](QuestRewardedCheckpoint& clicked) { OnCheckpointClicked(clicked); });
}

}  // namespace Vantor::Quests
