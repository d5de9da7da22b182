#include "game/quests/screens/daily_quests_view.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/busy.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/quests/quest_properties.h"
#include "game/rewards/rewards_processor.h"
#include "game/server_clock.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/scroll_position.h"

namespace Vantor::Quests {

using services::AvailableRewards;
using services::SubAchievement;

static DailyQuestsService& Service() { return Services().Resolve<DailyQuestsService>(); }

// ---- a tab ----

void QuestCategoryTab::Describe(TypeBuilder<QuestCategoryTab>& type) {
  type.Field("Category", &QuestCategoryTab::Category_)
      .Field("Button", &QuestCategoryTab::Button_)
      .Field("BackgroundSprite", &QuestCategoryTab::BackgroundSprite_)
      .Field("CallToAction", &QuestCategoryTab::CallToAction_)
      .Field("Lock", &QuestCategoryTab::Lock_);
}
void QuestCategoryTab::OnCreate() {
  Button_->Clicked.Add(this, [this] { OnClicked(Category_); });
}
void QuestCategoryTab::Setup(bool isOpen, bool hasRewards, bool isLocked) {
  Button_->SetInteractable(!isOpen);
  BackgroundSprite_->SetActive(isOpen);
  CallToAction_->SetActive(hasRewards);
  Lock_->SetActive(isLocked);
}

// ---- a group ----

void UI_QuestsGroup::Describe(TypeBuilder<UI_QuestsGroup>& type) {
  type.Field("QuestsContainer", &UI_QuestsGroup::QuestsContainer_)
      .Field("TitleContainer", &UI_QuestsGroup::TitleContainer_)
      .Field("Title", &UI_QuestsGroup::Title_)
      .Field("LockedCountdown", &UI_QuestsGroup::LockedCountdown_);
}
void UI_QuestsGroup::Setup(int number, std::int64_t secondsUntilOpen) {
  TitleContainer_->SetActive(number > 0);
  Title_->SetText(Format(texts->Find("Quests_Group"), number));
  LockedCountdown_->Owner().SetActive(secondsUntilOpen > 0);
  if (secondsUntilOpen <= 0) return;
  LockedCountdown_->Init(TimeSpan::FromSeconds(static_cast<double>(secondsUntilOpen)),
                         texts->Find("Quests_UnlocksIn") + ": ");
}

// A placeholder keeps the quest's former place free, and shrinks slowly. The height that it loses is added below the
// last quest, so that the groups below stay where they are. ShowQuests then builds the list anew.
Tween UI_QuestsGroup::MoveToEnd(const QuestWidget& quest, bool staysVisible) {
  SceneObject& row = quest.Owner();
  const SceneObject& last = *QuestsContainer_->Child(QuestsContainer_->ChildCount() - 1);
  if (staysVisible && &row == &last) return {};
  auto& rows = PartOf<engine::VerticalLayout>(*QuestsContainer_);
  auto& place = PartOf<RectTransform>(row);
  const engine::Rect room = PartOf<RectTransform>(*QuestsContainer_).Rect();
  const Vec2 top(room.Centre().x, room.Max.y), size = place.Size();
  const Vec2 from = Vec2(row.LocalPosition()) - top, to = Vec2(last.LocalPosition()) - top;

  auto& placeholder = engine::world->Create("Placeholder", QuestsContainer_.Get()).Add<RectTransform>();
  placeholder.Owner().SetSiblingIndex(row.SiblingIndex());
  const auto keepFree = [&placeholder, &rows, height = size.y, staysVisible](float free) {
    placeholder.SetMargins({0, free, 0, 0});
    if (staysVisible) rows.SetPadding({0, 0, 0, height - free});
  };
  keepFree(size.y);
  row.MoveToFirst();  // behind the others
  row.Add<engine::LayoutElement>().SetIgnoreLayout(true);
  Owner().FindInParents<Canvas>()->Refresh();  // a place set before the list lets the row go would be lost
  place.SetAnchors({.Min = {0.5f, 1}, .Max = {0.5f, 1}});
  place.SetSize(size);
  place.SetAnchoredPosition(from);

  engine::Sequence flight = engine::StartSequence(this);
  flight.Append(MoveTo(place, to, 0.6f).SetEase(Ease::InOutExpo))
      .Join(ScaleTo(row, 0.7f, 0.3f).SetEase(Ease::InOutCubic))
      .Join(FadeTo(quest.Opacity(), 0, 0.3f).SetEase(Ease::InExpo))
      .Join(ValueTo(
                placeholder, [height = size.y] { return height; }, keepFree, -rows.Spacing(), 0.6f)
                .SetEase(Ease::InOutCubic));
  if (staysVisible) {
    flight.Insert(0.3f, ScaleTo(row, 1, 0.3f).SetEase(Ease::InOutCubic))
        .Insert(0.3f, FadeTo(quest.Opacity(), 1, 0.3f).SetEase(Ease::OutExpo));
  }
  return flight.SetUnscaled();
}

// ---- the screen ----

void UI_ViewDailyQuests::Describe(TypeBuilder<UI_ViewDailyQuests>& type) {
  type.Base<UIView>()
      .Field("Tooltip", &UI_ViewDailyQuests::Tooltip_)
      .Field("ContinueFoot", &UI_ViewDailyQuests::ContinueFoot_)
      .Field("RoomForFoot", &UI_ViewDailyQuests::RoomForFoot_)
      .Field("ContinueButton", &UI_ViewDailyQuests::ContinueButton_)
      .Field("ContinueText", &UI_ViewDailyQuests::ContinueText_)
      .Field("Page", &UI_ViewDailyQuests::Page_)
      .Operation("Continue", &UI_ViewDailyQuests::Continue)
      .Field("CumulativeQuest", &UI_ViewDailyQuests::CumulativeQuest_)
      .Field("Heading", &UI_ViewDailyQuests::Heading_)
      .Field("DailyQuestsCountdown", &UI_ViewDailyQuests::DailyQuestsCountdown_)
      .Field("Tabs", &UI_ViewDailyQuests::Tabs_)
      .Field("ComingQuests", &UI_ViewDailyQuests::ComingQuests_)
      .Field("SeasonComesText", &UI_ViewDailyQuests::SeasonComesText_)
      .Field("GroupsContainer", &UI_ViewDailyQuests::GroupsContainer_)
      .Field("GroupTemplate", &UI_ViewDailyQuests::GroupTemplate_)
      .Field("QuestTemplate", &UI_ViewDailyQuests::QuestTemplate_)
      .Field("CategoriesData", &UI_ViewDailyQuests::CategoriesData_);
}

void UI_ViewDailyQuests::OnCreate() {
  UIView::OnCreate();
  Tabs_->EachChild([this](SceneObject& object) {
    auto& tab = PartOf<QuestCategoryTab>(object);
    tab.OnClicked.Add(this, [this, &tab](QuestCategory) { Touch(tab); });
  });
  CumulativeQuest_->OnCheckpointClicked.Add(this, &UI_ViewDailyQuests::ClaimCheckpoint);
  const bool isNew = Service().IsCategoryEnabled(QuestCategory::FTUE);
  SelectedCategory_ = isNew ? QuestCategory::FTUE : QuestCategory::Daily;
}
void UI_ViewDailyQuests::OnEnable() {
  Service().OnUpdated.Add(this, &UI_ViewDailyQuests::ShowCategory);
  ShowCategory();
}
void UI_ViewDailyQuests::OnDisable() {
  if (auto* const service = ServiceLocator::Find<DailyQuestsService>()) service->OnUpdated.RemoveOwner(this);
}

// The daily quests open only after the first steps. Until then their tab only says so.
void UI_ViewDailyQuests::Touch(QuestCategoryTab& tab) {
  const QuestCategory category = tab.Category();
  if (category != QuestCategory::Daily || Service().IsCategoryEnabled(category)) return Select(category);
  Tooltip_->Show(Vec2(PartOf<engine::RectTransform>(tab.Owner()).WorldCentre()), WhyLocked(category), "");
}

void UI_ViewDailyQuests::Select(QuestCategory category) {
  SelectedCategory_ = category;
  hasTaken_ = false;
  scrolling_.Kill();
  if (auto* const list = Page_->Owner().FindInParents<ScrollView>()) list->SetVerticalPosition(1);
  ShowCategory();
}

void UI_ViewDailyQuests::ShowCategory() {
  if (isTaking_) return;
  // After the last of the first steps, the screen switches to the daily quests.
  if (SelectedCategory_ == QuestCategory::FTUE && !Service().IsCategoryEnabled(SelectedCategory_))
    SelectedCategory_ = QuestCategory::Daily;
  Service().MarkAsSeen(SelectedCategory_);
  ShowTabs();
  const Achievement* const steps = Service().CumulativeQuest(SelectedCategory_);
  CumulativeQuest_->Owner().SetActive(steps && Service().IsCategoryEnabled(SelectedCategory_));
  if (steps) CumulativeQuest_->Setup(*steps);
  ShowHeading();
  ShowContinueButton(ShowQuests());
  ShowComingQuests();
}

void UI_ViewDailyQuests::ShowTabs() {
  Tabs_->EachChild([this](SceneObject& object) {
    auto& tab = PartOf<QuestCategoryTab>(object);
    const bool isEnabled = Service().IsCategoryEnabled(tab.Category());
    object.SetActive(isEnabled || CategoriesData_->Get(tab.Category()).ShowContentWhenNotAvailable);
    tab.Setup(tab.Category() == SelectedCategory_, Service().ShouldShowCallToAction(tab.Category()), !isEnabled);
  });
}

// Nothing if the season is already unlocked.
static std::optional<int> LevelThatOpensSeason() {
  constexpr auto Season = AccountLevel::FeatureUnlockKey::Unlocks_BattlePass;
  const auto* const levels = ServiceLocator::Find<AccountLevel::AccountLevelService>();
  if (!levels || levels->IsFeatureUnlocked(Season)) return std::nullopt;
  return levels->GetUnlockLevel(Season);
}

std::string UI_ViewDailyQuests::WhyLocked(QuestCategory category) const {
  const auto level = LevelThatOpensSeason();
  if (category != QuestCategory::Season || !level)
    return Service().HowManyAreTaken(QuestCategory::FTUE, "Quests_DailyLocked");
  return Replace(texts->Find("Misc_UnlockAtLevel"), "<value1>", std::to_string(*level));
}

void UI_ViewDailyQuests::ShowComingQuests() {
  ComingQuests_->SetActive(SelectedCategory_ == QuestCategory::FTUE);
  const auto level = LevelThatOpensSeason();
  SeasonComesText_->Owner().Parent()->SetActive(level.has_value());
  if (level) SeasonComesText_->SetText(Format(texts->Find("Quests_ThenSeason"), *level));
}

void UI_ViewDailyQuests::ShowHeading() {
  std::int64_t ends = 0;
  for (const auto& group : Service().Groups(SelectedCategory_))
    if (!group.Quests.empty()) ends = group.Quests.front()->Ends;
  const std::int64_t left = ends - Progression::ServerClock::CurrentTime();
  const bool isOpen = Service().IsCategoryEnabled(SelectedCategory_);
  const bool isToday = SelectedCategory_ == QuestCategory::Daily;
  Heading_->SetText(!isOpen   ? WhyLocked(SelectedCategory_)
                    : isToday ? texts->Find("Quests_ForToday")
                              : Service().HowManyAreTaken(SelectedCategory_, "Quests_Taken"));
  DailyQuestsCountdown_->Owner().SetActive(isOpen && left > 0);
  if (left > 0) DailyQuestsCountdown_->Init(TimeSpan::FromSeconds(static_cast<double>(left)));
}

// Quests that can be claimed come first, then those nearest to their goal. Claimed ones are last, in the order in which
// they flew there.
static std::pair<float, std::int64_t> RankOf(const Achievement* quest) {
  if (quest->IsClaimed()) return {1, quest->ClaimTime};
  return {quest->CanBeClaimed() ? -2 : -quest->GetNormalizedProgress(), 0};
}

bool UI_ViewDailyQuests::ShowQuests() {
  GroupsContainer_->DestroyChildren();
  const auto groups = Service().Groups(SelectedCategory_);
  const bool isOpen = Service().IsCategoryEnabled(SelectedCategory_);
  const bool keepsClaimed = CategoriesData_->Get(SelectedCategory_).KeepClaimedQuestsVisible;
  const SceneObject* ready = nullptr;  // the first group with a quest to claim
  bool hasGolden = false;  // only one claim button is golden
  for (std::size_t i = 0; i < groups.size(); ++i) {
    auto quests = groups[i].Quests;
    if (!keepsClaimed) std::erase_if(quests, [](const Achievement* quest) { return quest->IsClaimed(); });
    if (quests.empty()) continue;
    std::ranges::stable_sort(quests, {}, RankOf);
    auto& group = PartOf<UI_QuestsGroup>(Instantiate(*GroupTemplate_, GroupsContainer_.Get()));
    const std::int64_t opens = groups[i].StartTimeSec;
    group.Setup(groups.size() > 1 ? static_cast<int>(i) + 1 : 0, opens - Progression::ServerClock::CurrentTime());
    for (const Achievement* const quest : quests) {
      auto& widget = PartOf<QuestWidget>(Instantiate(*QuestTemplate_, &group.Container()));
      const bool canBeTaken = isOpen && opens == 0;
      widget.Setup(*quest, canBeTaken);
      if (canBeTaken && quest->CanBeClaimed()) {
        if (!ready) ready = &group.Owner();
        if (std::exchange(hasGolden, true)) widget.WearPlainButton();
      }
      widget.OnClaimClicked.Add(this, &UI_ViewDailyQuests::ClaimQuest);
      widget.OnRewardClicked.Add(this, &UI_ViewDailyQuests::Explain);
    }
  }
  if (ready && groups.size() > 1) ScrollTo(*ready);
  return hasGolden;
}

void UI_ViewDailyQuests::ScrollTo(const SceneObject& group) {
  auto* const list = Page_->Owner().FindInParents<ScrollView>();
  if (!list) return;
  if (auto* const canvas = Owner().FindInParents<Canvas>()) canvas->Refresh();  // gives the new groups their places
  scrolling_.Kill();
  scrolling_ = ValueTo(*list, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition,
                       UI::PositionOf(PartOf<engine::RectTransform>(group), *list), 0.3f)
                   .SetEase(Ease::OutCubic)
                   .SetUnscaled();
}

void UI_ViewDailyQuests::ShowContinueButton(bool hasGoldenQuest) {
  const bool waits = Service().ShouldShowCallToAction(SelectedCategory_);
  const bool hasOtherRewards = FindTabWithReward();
  const bool isShown = waits ? !hasGoldenQuest : hasTaken_ || hasOtherRewards;
  for (const auto& part : {ContinueButton_, ContinueFoot_, RoomForFoot_}) part->SetActive(isShown);
  ContinueText_->SetText(texts->Find(waits ? "Misc_Take" : hasOtherRewards ? "Quests_MoreGifts" : "Tab_Home"));
}

const QuestCategoryTab* UI_ViewDailyQuests::FindTabWithReward() const {
  const QuestCategoryTab* found = nullptr;
  Tabs_->EachChild([&found](SceneObject& object) {
    const auto& tab = PartOf<QuestCategoryTab>(object);
    if (Service().ShouldShowCallToAction(tab.Category())) found = &tab;
  });
  return found;
}

void UI_ViewDailyQuests::Continue() {
  if (Service().ShouldShowCallToAction(SelectedCategory_)) {
    if (auto* const step = CumulativeQuest_->NextReady()) ClaimCheckpoint(*step);
    return;
  }
  const QuestCategoryTab* const next = FindTabWithReward();
  next ? Select(next->Category()) : Manager().GoHome();
}

// ---- rewards ----

Task<> UI_ViewDailyQuests::TakeReward(std::string id, AvailableRewards promised, std::string rewardId,
                                      Ref<SceneObject> from) {
  auto& rewards = Services().Resolve<Rewards::RewardsProcessor>();
  {
    const Busy busy(isTaking_);
    const UI::ViewWaits waits(*this);  // until the quest has flown away, so that no frame of the keys goes there
    auto reward = rewards.Give({.Id = std::move(rewardId),
                                .Promised = std::move(promised),
                                .Source = Analytics::EconomyTransactionSource::Quests,
                                .From = from},
                               Service().Claim(id));
    if (co_await UI::Try(*this, std::move(reward))) hasTaken_ = true;
    co_await moving_;
  }
  ShowCategory();
}

void UI_ViewDailyQuests::ClaimQuest(QuestWidget& widget) {
  if (isTaking_) return;
  for (const auto& group : Service().Groups(SelectedCategory_)) {
    const auto found = std::ranges::find(group.Quests, widget.Id(), [](const Achievement* quest) { return quest->Id; });
    if (found == group.Quests.end()) continue;
    const Achievement quest = **found;
    widget.SetAsClaimed();
    moving_ = widget.Owner().FindInParents<UI_QuestsGroup>()->MoveToEnd(
        widget, CategoriesData_->Get(SelectedCategory_).KeepClaimedQuestsVisible);
    TakeReward(quest.Id, quest.Reward, quest.Property("reward_id"), &widget.Owner());
    return;
  }
}

void UI_ViewDailyQuests::ClaimCheckpoint(QuestRewardedCheckpoint& checkpoint) {
  if (!checkpoint.IsReady()) {
    const std::string when = Format(texts->Find("Quests_StepAt"), checkpoint.Quests());
    return Rewards::Explain(checkpoint.TouchedReward(), checkpoint.Owner(), *Tooltip_, when);
  }
  const Achievement& day = *Service().CumulativeQuest(SelectedCategory_);
  const auto step = std::ranges::find(day.SubAchievements, checkpoint.Id(), &SubAchievement::Id);
  const SubAchievement claimed = step == day.SubAchievements.end() ? day : *step;
  TakeReward(claimed.Id, claimed.Reward, claimed.Property("reward_id"), &checkpoint.Owner());
}

void UI_ViewDailyQuests::Explain(const std::string& reward, SceneObject& at) {
  Rewards::Explain(reward, at, *Tooltip_);
}

}  // namespace Vantor::Quests
