#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/rewards/reward_previews.h"
#include "services/backend/achievements_system.h"

namespace Vantor::Quests {

// One step of the day's progress bar, with its rewards.
class QuestRewardedCheckpoint final : public Component {
 public:
  static void Describe(TypeBuilder<QuestRewardedCheckpoint>& type);

  void Setup(const services::SubAchievement& step, std::int64_t quests);
  void SetAsClaimed();
  const std::string& Id() const { return id_; }
  const std::string& TouchedReward() const { return touchedReward_; }  // id of the reward that was clicked last
  bool IsReady() const { return isReady_; }
  std::int64_t Quests() const { return quests_; }  // the number of claimed quests that completes the step
  Event<QuestRewardedCheckpoint&> OnClicked;

  void OnCreate() override;

 private:
  std::vector<Ref<Rewards::RewardPreviewElement>> Rewards_;  // as many as a step can have
  Ref<Button> ClaimButton_;  // behind the rewards, which take the touches: for lessons
  Ref<SceneObject> CallToAction_, ClaimedIndicator_;
  Ref<engine::Image> ContainerImage_;  // behind the rewards
  Ref<Sprite> ClaimedContainerSprite_;  // of a step that can be claimed or is to come
  Ref<Sprite> NonClaimedContainerSprite_;  // of a claimed step
  Ref<Label> QuestsText_;
  std::string id_, touchedReward_;
  bool isReady_ = false;
  std::int64_t quests_ = 0;
};

// The day's progress bar: the number of claimed quests, and the rewards of the steps.
class CumulativeQuestWidget final : public Component {
 public:
  static void Describe(TypeBuilder<CumulativeQuestWidget>& type);

  void Setup(const services::Achievement& quest);
  void SetAsLocked(bool locked);
  void PlayPlusOne();  // shows one more claimed quest, before the backend has counted it
  QuestRewardedCheckpoint* NextReady() const;  // the first step whose rewards can be claimed, or null
  Event<QuestRewardedCheckpoint&> OnCheckpointClicked;

 private:
  void Add(const services::SubAchievement& step, std::int64_t quests);
  float ShowCount();  // returns the share of the bar to be filled

  Ref<SceneObject> CheckpointRewardsContainer_, CheckpointTemplate_;
  Ref<engine::Image> ProgressFill_;
  Ref<Label> ProgressText_;
  Ref<SceneObject> LockedContent_, UnlockedContent_;  // one of them is shown
  std::int64_t count_ = 0, target_ = 0;  // of the quest and all of its steps
  int OptimisticDelta_ = 0;  // claimed quests that the backend has not counted yet
  Tween filling_;
};

}  // namespace Vantor::Quests
