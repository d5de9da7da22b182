#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/layout_group.h"
#include "game/quests/quests_data.h"
#include "game/quests/screens/cumulative_quest_widget.h"
#include "game/quests/screens/quest_widget.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Quests {

class QuestCategoryTab final : public Component {
 public:
  static void Describe(TypeBuilder<QuestCategoryTab>& type);

  void Setup(bool isOpen, bool hasRewards, bool isLocked);
  QuestCategory Category() const { return Category_; }
  Event<QuestCategory> OnClicked;

  void OnCreate() override;

 private:
  QuestCategory Category_ = QuestCategory::Daily;
  Ref<Button> Button_;
  Ref<SceneObject> BackgroundSprite_;  // shown while the tab is open
  Ref<SceneObject> CallToAction_, Lock_;
};

// A group of quests that open at the same time.
class UI_QuestsGroup final : public Component {
 public:
  static void Describe(TypeBuilder<UI_QuestsGroup>& type);

  void Setup(int number, std::int64_t secondsUntilOpen);  // number 0: the only group, which has no title
  // Lets a quest shrink and fly to the group's end, where it grows again if it stays visible. Empty if it is there.
  engine::Tween MoveToEnd(const QuestWidget& quest, bool staysVisible);
  SceneObject& Container() const { return *QuestsContainer_; }

 private:
  Ref<SceneObject> QuestsContainer_, TitleContainer_;
  Ref<Label> Title_;
  Ref<UI::TimerUI> LockedCountdown_;
};

// The screen of quests, one category at a time, with their rewards.
class UI_ViewDailyQuests final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewDailyQuests>& type);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Touch(QuestCategoryTab& tab);
  void Select(QuestCategory category);
  void ShowCategory();
  void ShowTabs();
  void ShowHeading();
  bool ShowQuests();  // whether one of them can be claimed
  void ScrollTo(const SceneObject& group);
  void ShowContinueButton(bool hasGoldenQuest);
  void Continue();
  const QuestCategoryTab* FindTabWithReward() const;  // null if there is none
  void ShowComingQuests();
  std::string WhyLocked(QuestCategory category) const;
  Task<> TakeReward(std::string id, services::AvailableRewards promised, std::string rewardId, Ref<SceneObject> from);
  void ClaimQuest(QuestWidget& widget);
  void ClaimCheckpoint(QuestRewardedCheckpoint& checkpoint);
  void Explain(const std::string& reward, SceneObject& at);

  Ref<UI::UI_Tooltip> Tooltip_;
  // A golden button. It takes the rewards of the day's steps once no quest can be claimed, and leads home after the
  // last one.
  Ref<SceneObject> ContinueButton_;
  // The foot of the page behind that button, and the room that it covers at the end of the list. In a docked page the
  // button stands on the navigation bar, and OnlyBesideScene hides both.
  Ref<SceneObject> ContinueFoot_, RoomForFoot_;
  Ref<Label> ContinueText_;
  Ref<engine::LayoutGroup> Page_;
  Ref<CumulativeQuestWidget> CumulativeQuest_;
  Ref<Label> Heading_;
  Ref<SceneObject> ComingQuests_;  // shown below the first steps
  Ref<Label> SeasonComesText_;  // child of ComingQuests
  Ref<UI::TimerUI> DailyQuestsCountdown_;
  Ref<SceneObject> Tabs_, GroupsContainer_, GroupTemplate_, QuestTemplate_;
  Ref<QuestCategoriesData> CategoriesData_;
  QuestCategory SelectedCategory_ = QuestCategory::Daily;
  engine::Tween scrolling_;
  engine::Tween moving_;  // the claimed quest, on its way to the end of its group
  bool hasTaken_ = false;  // a reward, since the category was opened
  bool isTaking_ = false;  // true until the animations of a reward end; the list must not change meanwhile
};

}  // namespace Vantor::Quests
