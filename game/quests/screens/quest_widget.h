#pragma once
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/quests/quests_data.h"
#include "game/rewards/reward_previews.h"

namespace Vantor::Quests {

// One quest: its description, progress and rewards.
class QuestWidget final : public Component {
 public:
  static void Describe(TypeBuilder<QuestWidget>& type);

  void Setup(const services::Achievement& quest, bool isOpen);
  void WearPlainButton();  // used while another quest has the golden button
  void SetAsClaimed();
  CanvasGroup& Opacity() const { return *CanvasGroup_; }
  const std::string& Id() const { return id_; }
  Event<QuestWidget&> OnClaimClicked;
  Event<const std::string& /*id*/, SceneObject& /*element*/> OnRewardClicked;

  void OnCreate() override;

 private:
  Ref<CanvasGroup> CanvasGroup_;
  Ref<Button> ClaimButton_;
  Ref<SceneObject> ClaimedIndicator_;
  Ref<SceneObject> ProgressContainer_;
  Ref<engine::Image> ProgressFill_, IconImage_;
  Ref<Label> ProgressText_, TitleText_;
  Ref<Rewards::RewardsPreviewWidget> RewardsWidget_;
  Ref<QuestsData> QuestsData_;
  std::string id_;
};

}  // namespace Vantor::Quests
