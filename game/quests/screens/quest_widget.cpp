#include "game/quests/screens/quest_widget.h"

#include "framework/objects/part_of.h"
#include "game/quests/quest_properties.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor::Quests {

void QuestWidget::Describe(TypeBuilder<QuestWidget>& type) {
  type.Field("CanvasGroup", &QuestWidget::CanvasGroup_)
      .Field("ClaimButton", &QuestWidget::ClaimButton_)
      .Field("ClaimedIndicator", &QuestWidget::ClaimedIndicator_)
      .Field("ProgressContainer", &QuestWidget::ProgressContainer_)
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

void QuestWidget::Setup(const Achievement& quest, bool isOpen) {
  constexpr float Closed = 0.5f;  // opacity of a quest that is not open yet
  id_ = quest.Id;
  const bool isReady = isOpen && quest.CanBeClaimed();
  CanvasGroup_->SetAlpha(isOpen ? 1 : Closed);
  TitleText_->SetText(GetDescription(quest));
  IconImage_->SetSprite(QuestsData_->GetIconFor(quest));
  ProgressText_->SetText(GetProgressText(quest));
  ProgressFill_->SetFillAmount(quest.GetNormalizedProgress());
  ProgressContainer_->SetActive(!isReady);
  RewardsWidget_->Owner().SetActive(!quest.IsClaimed());
  if (!quest.IsClaimed()) RewardsWidget_->Setup(quest.Reward, quest.Property("reward_id"), quest.Property("icon"));
  ClaimButton_->Owner().SetActive(isReady);
  ClaimedIndicator_->SetActive(quest.IsClaimed());
}

void QuestWidget::SetAsClaimed() {
  ProgressContainer_->SetActive(true);
  RewardsWidget_->Owner().SetActive(false);
  ClaimButton_->Owner().SetActive(false);
  ClaimedIndicator_->SetActive(true);
}

void QuestWidget::WearPlainButton() { UI::LookGolden(*ClaimButton_, false); }

}  // namespace Vantor::Quests
