#pragma once
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/quests/quests_data.h"
#include "game/rewards/reward_previews.h"
#include "game/ui/widgets/timer_ui.h"

namespace Vantor::Quests {

// One quest: its description, progress and rewards.
class QuestWidget final : public Component {
 public:
  static void Describe(TypeBuilder<QuestWidget>& type);

  void Setup(const services::Achievement& quest);
  // Shows the time until a locked quest opens, if that is above 0. Claimed quests stay as they are.
  void SetAsLocked(bool locked, std::int64_t secondsUntilOpen);
  void SetAsClaimed();
  bool CanBeClaimed() const { return ClaimButton_->Owner().ActiveItself(); }
  void LookGolden(bool golden);  // the claim button
  CanvasGroup& Opacity() const { return *CanvasGroup_; }
  const services::Achievement& LinkedAchievement() const { return LinkedAchievement_; }
  Event<QuestWidget&> OnClaimClicked;
  Event<const std::string& /*id*/, SceneObject& /*element*/> OnRewardClicked;

  void OnCreate() override;

 private:
  Ref<CanvasGroup> CanvasGroup_;
  Ref<Button> ClaimButton_;
  Ref<SceneObject> ClaimedIndicator_;
  Ref<SceneObject> ProgressContainer_;
  Ref<SceneObject> LockedContent_, UnlockedContent_;  // one of them is shown in ProgressContainer
  Ref<UI::TimerUI> LockedCountdown_;  // in LockedContent
  Ref<engine::Image> ProgressFill_, IconImage_;
  Ref<Label> ProgressText_, TitleText_;
  Ref<Rewards::RewardsPreviewWidget> RewardsWidget_;
  Ref<QuestsData> QuestsData_;
  services::Achievement LinkedAchievement_;
};

}  // namespace Vantor::Quests
