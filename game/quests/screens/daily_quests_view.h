#pragma once
#include <exception>

#include "engine/tweens/tween.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text/text_style.h"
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
  Ref<CanvasGroup> AlphaGroup_;  // all but CallToAction
  Ref<SceneObject> BackgroundSprite_;  // shown while the tab is open
  Ref<Label> TabName_;
  Ref<engine::TextStyle> SelectedMaterial_, UnSelectedMaterial_;  // face and size of the name
  Ref<SceneObject> CallToAction_, Lock_;
};

// A group of quests that open at the same time.
class UI_QuestsGroup final : public Component {
 public:
  static void Describe(TypeBuilder<UI_QuestsGroup>& type);

  void Setup(int number);  // 0: the only group, which has no title
  // Lets a quest shrink and fly to the group's end, where it grows again if it stays visible. Empty if it is there.
  engine::Tween MoveToEnd(const QuestWidget& quest, bool staysVisible);
  SceneObject& Container() const { return *QuestsContainer_; }

 private:
  Ref<SceneObject> QuestsContainer_, TitleContainer_;
  Ref<Label> Title_;
};

// The screen of quests, one category at a time, with their rewards.
class UI_ViewDailyQuests final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewDailyQuests>& type);

  void OnCreate() override;
  void OnEnable() override { ShowCategory(); }

 private:
  void Touch(QuestCategoryTab& tab);
  void Select(QuestCategory category);
  Task<> ShowFirstCategory();
  void ShowCategory();
  void ShowProgress();  // all but the list of quests
  void ShowTabs();
  void ShowCumulativeQuest();
  void ShowHeading();
  void ShowQuests();
  Routine ShowQuestsAfterClaim();
  void FillGroups();
  bool ShowGoldenQuest();  // only the first quest that can be claimed has a golden button; false if there is none
  void ScrollTo(const SceneObject& group);
  void ShowContinueButton();
  void Continue();
  const QuestCategoryTab* FindTabWithReward() const;  // null if there is none
  void ShowComingQuests();
  std::string WhyLocked(QuestCategory category) const;
  // Currencies fly from the object `from`; without one all is unwrapped.
  Task<> TakeReward(services::SubAchievement claimed, Ref<SceneObject> from);
  void ClaimQuest(QuestWidget& widget);
  Task<> UnwrapStep(services::SubAchievement step);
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
  Ref<UI::TimerUI> CumulativeQuestCountdown_, DailyQuestsCountdown_;
  Ref<SceneObject> Tabs_, GroupsContainer_, GroupTemplate_, QuestTemplate_;
  Ref<QuestCategoriesData> CategoriesData_;
  QuestCategory SelectedCategory_ = QuestCategory::Daily;
  engine::RoutineHandle listComes_;
  engine::Tween scrolling_;
  engine::Tween moving_;  // the claimed quest, on its way to the end of its group
  bool hasTaken_ = false;  // a reward, since the category was opened
  int claims_ = 0;  // rewards whose claims or animations have not ended yet
  std::exception_ptr problem_;  // why one of these claims has failed
};

}  // namespace Vantor::Quests
