/*
 * Shows one quest as open, locked, claimable or claimed by switching parts of the widget on and
 * off. Setup comes first, since it stores the quest and sets the basic look; SetAsLocked and
 * SetAsClaimed then override parts of it. Clicks only go out as events, so claiming is up to the
 * listeners.
 */
#include "game/quests/screens/quest_widget.h"

#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/quests/quest_properties.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor::Quests {

void QuestWidget::Describe(TypeBuilder<QuestWidget>& type) {
  type.Field("CanvasGroup", &QuestWidget::CanvasGroup_)
      .Field("ClaimButton", &QuestWidget::ClaimButton_)
      .Field("ClaimedIndicator", &QuestWidget::ClaimedIndicator_)
      .Field("ProgressContainer", &QuestWidget::ProgressContainer_)
      .Field("LockedContent", &QuestWidget::LockedContent_)
      .Field("UnlockedContent", &QuestWidget::UnlockedContent_)
      .Field("LockedCountdown", &QuestWidget::LockedCountdown_)
      .Field("ProgressFill", &QuestWidget::ProgressFill_)
      .Field("ProgressText", &QuestWidget::ProgressText_)
      .Field("TitleText", &QuestWidget::TitleText_)
      .Field("RewardsWidget", &QuestWidget::RewardsWidget_)
      .Field("IconImage", &QuestWidget::IconImage_)
      .Field("QuestsData", &QuestWidget::QuestsData_);
}

void QuestWidget::OnCreate() {
  ClaimButton_->Clicked.Add(this, [this] { OnClaimClicked(*this); });
  RewardsWidget_->OnElementClicked.Add(
      this, [this](const std::string& reward, SceneObject& element) { OnRewardClicked(reward, element); });
}

// Leaves LockedContent and UnlockedContent as they are; SetAsLocked chooses between them.
void QuestWidget::Setup(const Achievement& quest) {
  LinkedAchievement_ = quest;
  TitleText_->SetText(GetDescription(quest));
  IconImage_->SetSprite(QuestsData_->GetIconFor(quest));
  ProgressText_->SetText(GetProgressText(quest));
  ProgressFill_->SetFillAmount(quest.GetNormalizedProgress());
  ProgressContainer_->SetActive(!quest.CanBeClaimed());
  RewardsWidget_->Owner().SetActive(!quest.IsClaimed());
  RewardsWidget_->Setup(quest.Reward, quest.Property("reward_id"), quest.Property("icon"));
  // CanBeClaimed() reads this active state and not the quest, so hiding the button also makes the
  // widget count as not claimable.
  ClaimButton_->Owner().SetActive(quest.CanBeClaimed());
  ClaimedIndicator_->SetActive(quest.IsClaimed());
}

void QuestWidget::SetAsLocked(bool locked, std::int64_t secondsUntilOpen) {
  if (LinkedAchievement_.IsClaimed()) return;
  LockedContent_->SetActive(locked);
  UnlockedContent_->SetActive(!locked);
  // With 90 seconds left the countdown starts at 90; with 0 or less the quest looks locked but has
  // no countdown.
  const bool counts = locked && secondsUntilOpen > 0;
  LockedCountdown_->Owner().SetActive(counts);
  if (counts)
    LockedCountdown_->Init(TimeSpan::FromSeconds(static_cast<double>(secondsUntilOpen)),
                           texts->Find("Quests_UnlocksIn") + ": ");
  // Unlocking doesn't bring back a claim button that a lock has hidden. That takes another Setup,
  // followed by this call.
  if (!locked) return;
  ProgressContainer_->SetActive(true);  // the quest may be complete before its category opens
  ClaimButton_->Owner().SetActive(false);
}

// Changes the look only: LinkedAchievement_ keeps its old state until the next Setup. The progress
// has to be switched on here because Setup hides it while a quest can be claimed.
void QuestWidget::SetAsClaimed() {
  ProgressContainer_->SetActive(true);
  RewardsWidget_->Owner().SetActive(false);
  ClaimButton_->Owner().SetActive(false);
  ClaimedIndicator_->SetActive(true);
}

void QuestWidget::LookGolden(bool golden) { UI::LookGolden(*ClaimButton_, golden); }

}  // namespace Vantor::Quests
