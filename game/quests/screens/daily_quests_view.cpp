/*
 * Runs the quests' screen: its tabs, the list of quests, the cumulative bar and the button at the
 * foot, all filled from DailyQuestsService. Select changes the category and builds the whole page;
 * ShowProgress renews all but the list. A claim changes the widgets at once, and TakeReward then
 * waits for the reward and for the flight of the quest. The number of open claims in claims_ holds
 * updates and full refreshes back, until the last claim calls ShowProgress.
 */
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
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/quests/quest_properties.h"
#include "game/rewards/rewards_processor.h"
#include "game/rewards/several_rewards.h"
#include "game/server_clock.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/leave_layout.h"
#include "game/ui/widgets/scroll_position.h"

namespace Vantor::Quests {

using services::SubAchievement;

static DailyQuestsService& Service() { return Services().Resolve<DailyQuestsService>(); }

// ---- a tab ----

void QuestCategoryTab::Describe(TypeBuilder<QuestCategoryTab>& type) {
  type.Field("Category", &QuestCategoryTab::Category_)
      .Field("Button", &QuestCategoryTab::Button_)
      .Field("AlphaGroup", &QuestCategoryTab::AlphaGroup_)
      .Field("BackgroundSprite", &QuestCategoryTab::BackgroundSprite_)
      .Field("TabName", &QuestCategoryTab::TabName_)
      .Field("SelectedMaterial", &QuestCategoryTab::SelectedMaterial_)
      .Field("UnSelectedMaterial", &QuestCategoryTab::UnSelectedMaterial_)
      .Field("CallToAction", &QuestCategoryTab::CallToAction_)
      .Field("Lock", &QuestCategoryTab::Lock_);
}
void QuestCategoryTab::OnCreate() {
  Button_->Clicked.Add(this, [this] { OnClicked(Category_); });
}
void QuestCategoryTab::Setup(bool isOpen, bool hasRewards, bool isLocked) {
  // The open tab takes no clicks, so a touch does not build its page again.
  Button_->SetInteractable(!isOpen);
  AlphaGroup_->SetAlpha(isOpen ? 1 : 0.6f);
  BackgroundSprite_->SetActive(isOpen);
  // One picture serves both sides: it is mirrored for all tabs but that of the daily quests.
  BackgroundSprite_->SetLocalScale({Category_ == QuestCategory::Daily ? 1 : -1, 1, 1});
  TabName_->SetStyle(isOpen ? SelectedMaterial_ : UnSelectedMaterial_);
  CallToAction_->SetActive(hasRewards);
  Lock_->SetActive(isLocked);
}

// ---- a group ----

void UI_QuestsGroup::Describe(TypeBuilder<UI_QuestsGroup>& type) {
  type.Field("QuestsContainer", &UI_QuestsGroup::QuestsContainer_)
      .Field("TitleContainer", &UI_QuestsGroup::TitleContainer_)
      .Field("Title", &UI_QuestsGroup::Title_);
}
void UI_QuestsGroup::Setup(int number) {
  // The number 0 stands for a group without a title.
  TitleContainer_->SetActive(number > 0);
  Title_->SetText(Format(texts->Find("Quests_Group"), number));
}

// A placeholder keeps the quest's former place free, and shrinks slowly. If the quest stays visible, the height that
// the placeholder loses is added below the last quest, so that the groups below stay where they are.
Tween UI_QuestsGroup::MoveToEnd(const QuestWidget& quest, bool staysVisible) {
  auto& canvas = *Owner().FindInParents<Canvas>();
  canvas.Refresh();  // an earlier flight may have ended just now
  SceneObject& row = quest.Owner();
  const SceneObject& last = *QuestsContainer_->Child(QuestsContainer_->ChildCount() - 1);
  // The quest is at the end already and stays there, so there is nothing to move. The caller gets
  // an empty tween.
  if (staysVisible && &row == &last) return {};
  auto& rows = PartOf<engine::VerticalLayout>(*QuestsContainer_);
  auto& place = PartOf<RectTransform>(row);
  const engine::Rect room = PartOf<RectTransform>(*QuestsContainer_).Rect();
  // The goal is the place of the last row, measured from the middle of the container's upper edge.
  const Vec2 size = place.Size(), to = Vec2(last.LocalPosition()) - Vec2(room.Centre().x, room.Max.y);

  auto& placeholder = engine::world->Create("Placeholder", QuestsContainer_.Get()).Add<RectTransform>();
  // The index has to be read before the row moves to the front, or the quest's former place would
  // be lost.
  placeholder.Owner().SetSiblingIndex(row.SiblingIndex());
  // Divides the height between placeholder and padding: with a height of 120 and 50 still free,
  // the padding is 70.
  const auto keepFree = [&placeholder, &rows, height = size.y, staysVisible](float free) {
    placeholder.SetMargins({0, free, 0, 0});
    if (staysVisible) rows.SetPadding({0, 0, 0, height - free});
  };
  keepFree(size.y);
  row.MoveToFirst();  // behind the others
  // The layout must not pull the row back to a place in the list while it flies.
  auto& element = UI::LeaveLayout(place);

  engine::Sequence flight = engine::StartSequence(this);
  // The placeholder ends at minus the spacing, because even an element without height would leave
  // a gap between its neighbours. With a height of 120 and a spacing of 20 it goes from 120 to
  // -20. The padding of a quest that stays grows to 140 meanwhile, so the sum is still 120.
  flight.Append(MoveTo(place, to, 0.6f).SetEase(Ease::InOutExpo))
      .Join(ScaleTo(row, 0.7f, 0.3f).SetEase(Ease::InOutCubic))
      .Join(FadeTo(quest.Opacity(), 0, 0.3f).SetEase(Ease::InExpo))
      .Join(ValueTo(
                placeholder, [height = size.y] { return height; }, keepFree, -rows.Spacing(), 0.6f)
                .SetEase(Ease::InOutCubic));
  // A quest that stays is small and transparent halfway, after 0.3 seconds, and grows and appears
  // again on the second half of its way. One that goes stays transparent, and its objects are
  // removed when the list is next built.
  if (staysVisible) {
    flight.Insert(0.3f, ScaleTo(row, 1, 0.3f).SetEase(Ease::InOutCubic))
        .Insert(0.3f, FadeTo(quest.Opacity(), 1, 0.3f).SetEase(Ease::OutExpo))
        .OnComplete([&row, &rows, &element, &placeholder] {
          // Placeholder and padding go in the same moment as the row comes back into the layout,
          // so the height of the group does not jump.
          Destroy(&placeholder.Owner());
          rows.SetPadding({});
          element.SetIgnoreLayout(false);
          row.MoveToLast();
        });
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
      .Field("CumulativeQuestCountdown", &UI_ViewDailyQuests::CumulativeQuestCountdown_)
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

static QuestCategory FirstCategory() {
  return Service().IsCategoryEnabled(QuestCategory::FTUE) ? QuestCategory::FTUE : QuestCategory::Daily;
}

void UI_ViewDailyQuests::OnCreate() {
  UIView::OnCreate();
  Tabs_->EachChild([this](SceneObject& object) {
    auto& tab = PartOf<QuestCategoryTab>(object);
    tab.OnClicked.Add(this, [this, &tab](QuestCategory) { Touch(tab); });
  });
  CumulativeQuest_->OnCheckpointClicked.Add(this, &UI_ViewDailyQuests::ClaimCheckpoint);
  SelectedCategory_ = FirstCategory();
  Service().OnUpdated.Add(this, [this] {
    if (claims_ == 0) ShowProgress();  // else the bar would go back from what PlayPlusOne has shown
  });
  Service().OnFullRefresh.Add(this, &UI_ViewDailyQuests::ShowFirstCategory);
}

// The daily quests open only after the first steps. Until then their tab only says so.
void UI_ViewDailyQuests::Touch(QuestCategoryTab& tab) {
  const QuestCategory category = tab.Category();
  // Only the daily tab refuses to open. Another tab whose category is disabled shows its page,
  // where the heading says why it is locked.
  if (category != QuestCategory::Daily || Service().IsCategoryEnabled(category)) return Select(category);
  Tooltip_->Show(Vec2(PartOf<engine::RectTransform>(tab.Owner()).WorldCentre()), WhyLocked(category), "");
}

void UI_ViewDailyQuests::Select(QuestCategory category) {
  SelectedCategory_ = category;
  // What was taken in another tab is no reason to show the button in this one.
  hasTaken_ = false;
  // A scroll that still runs would move the page away from the position set next.
  scrolling_.Kill();
  Page_->Owner().FindInParents<ScrollView>()->SetVerticalPosition(1);
  ShowCategory();
}

Task<> UI_ViewDailyQuests::ShowFirstCategory() {
  co_await Until([this] { return claims_ == 0; });  // their rewards fly from the list
  // Asked only after the wait: the refresh may mark the end of the first steps, which changes the
  // answer.
  Select(FirstCategory());
}

void UI_ViewDailyQuests::ShowCategory() {
  Service().MarkAsSeen(SelectedCategory_);
  // The list comes before ShowProgress, because the button at the foot depends on whether a quest
  // in the list can be claimed.
  ShowQuests();
  ShowComingQuests();
  ShowProgress();
}

// Leaves the list alone, so it can follow each update without disturbing a quest that is on its
// way.
void UI_ViewDailyQuests::ShowProgress() {
  ShowTabs();
  ShowCumulativeQuest();
  ShowHeading();
  ShowContinueButton();
}

static void CountDownTo(std::int64_t end, UI::TimerUI& countdown) {  // hides the countdown if the time is over
  // The ends are in server time, so the clock of the device must not be used here.
  const std::int64_t left = end - Progression::ServerClock::CurrentTime();
  countdown.Owner().SetActive(left > 0);
  if (left > 0) countdown.Init(TimeSpan::FromSeconds(static_cast<double>(left)));
}

void UI_ViewDailyQuests::ShowCumulativeQuest() {
  const Achievement* const quest = Service().CumulativeQuest(SelectedCategory_);
  CumulativeQuest_->Owner().SetActive(quest);
  if (!quest) return;
  CumulativeQuest_->Setup(*quest);
  CumulativeQuest_->SetAsLocked(!Service().IsCategoryEnabled(SelectedCategory_));
  CountDownTo(quest->Ends, *CumulativeQuestCountdown_);
}

void UI_ViewDailyQuests::ShowTabs() {
  Tabs_->EachChild([this](SceneObject& object) {
    auto& tab = PartOf<QuestCategoryTab>(object);
    const bool isEnabled = Service().IsCategoryEnabled(tab.Category());
    // A locked tab is shown only if its settings say so; Setup then gives it the lock.
    object.SetActive(isEnabled || CategoriesData_->Get(tab.Category()).ShowContentWhenNotAvailable);
    tab.Setup(tab.Category() == SelectedCategory_, Service().ShouldShowCallToAction(tab.Category()), !isEnabled);
  });
}

// Nothing if the season is already unlocked.
static std::optional<int> LevelThatOpensSeason() {
  constexpr auto Season = AccountLevel::FeatureUnlockKey::Unlocks_BattlePass;
  if (AccountLevel::AccountLevelService::IsUnlocked(Season)) return std::nullopt;
  return Services().Resolve<AccountLevel::AccountLevelService>().GetUnlockLevel(Season);
}

std::string UI_ViewDailyQuests::WhyLocked(QuestCategory category) const {
  const auto level = LevelThatOpensSeason();
  // The season can wait for two things. Until the level is reached, the level is the reason; after
  // that it waits for the first quests, as the daily ones do.
  if (category != QuestCategory::Season || !level)
    return Service().HowManyAreTaken(QuestCategory::FTUE, "Quests_DailyLocked");
  return Replace(texts->Find("Misc_UnlockAtLevel"), "<value1>", std::to_string(*level));
}

void UI_ViewDailyQuests::ShowComingQuests() {
  ComingQuests_->SetActive(SelectedCategory_ == QuestCategory::FTUE);
  const auto level = LevelThatOpensSeason();
  // Switches the parent of the text, so that whatever surrounds it goes, too.
  SeasonComesText_->Owner().Parent()->SetActive(level.has_value());
  if (level) SeasonComesText_->SetText(Format(texts->Find("Quests_ThenSeason"), *level));
}

void UI_ViewDailyQuests::ShowHeading() {
  std::int64_t ends = 0;
  // The last group that has quests decides. Empty groups leave the value as it is, and without any
  // quests it stays 0.
  for (const auto& group : Service().Groups(SelectedCategory_))
    if (!group.Quests.empty()) ends = group.Quests.front()->Ends;
  const bool isOpen = Service().IsCategoryEnabled(SelectedCategory_);
  const bool isToday = SelectedCategory_ == QuestCategory::Daily;
  Heading_->SetText(!isOpen   ? WhyLocked(SelectedCategory_)
                    : isToday ? texts->Find("Quests_ForToday")
                              : Service().HowManyAreTaken(SelectedCategory_, "Quests_Taken"));
  // The time 0 is long over, so a locked category shows no countdown.
  CountDownTo(isOpen ? ends : 0, *DailyQuestsCountdown_);
}

// Quests that can be claimed come first, then those nearest to their goal, and last the claimed ones.
static float RankOf(const Achievement* quest) { return quest->IsClaimed() ? 1 : -quest->GetNormalizedProgress(); }

void UI_ViewDailyQuests::ShowQuests() {
  // The flight holds references to a row and its placeholder, which the next line destroys, so it
  // must end before.
  moving_.Kill();
  GroupsContainer_->DestroyChildren();
  // Otherwise a routine that still waits from an earlier call would fill the list a second time.
  listComes_.Stop();
  // During a claim the service may still show claimed quests as ready, and they could be claimed
  // again from the list. It is therefore filled after the claim.
  Service().IsClaiming() ? StartRoutine(listComes_, ShowQuestsAfterClaim()) : FillGroups();
}

Routine UI_ViewDailyQuests::ShowQuestsAfterClaim() {
  co_await Until([] { return !Service().IsClaiming(); });
  FillGroups();
  // ShowProgress has run while the list was still empty. Only now is it known whether a quest can
  // be claimed, which hides the button.
  ShowContinueButton();
  auto& list = PartOf<CanvasGroup>(*GroupsContainer_);
  list.SetAlpha(0);
  FadeTo(list, 1, 0.2f).SetEase(Ease::OutCubic).SetUnscaled();
}

void UI_ViewDailyQuests::FillGroups() {
  const auto groups = Service().Groups(SelectedCategory_);
  const bool isOpen = Service().IsCategoryEnabled(SelectedCategory_);
  const bool keepsClaimed = CategoriesData_->Get(SelectedCategory_).KeepClaimedQuestsVisible;
  const SceneObject* ready = nullptr;  // the first group with a quest to claim
  for (std::size_t i = 0; i < groups.size(); ++i) {
    auto quests = groups[i].Quests;
    // Works on a copy of the group's quests, so the number of groups and their order stay as the
    // service gave them.
    if (!keepsClaimed) std::erase_if(quests, [](const Achievement* quest) { return quest->IsClaimed(); });
    if (quests.empty()) continue;
    // The lowest rank comes first: a ready quest has -1, a half finished one -0.5, an untouched
    // one 0 and a claimed one 1. Quests of equal rank keep the order of the service.
    std::ranges::stable_sort(quests, {}, RankOf);
    auto& group = PartOf<UI_QuestsGroup>(Instantiate(*GroupTemplate_, GroupsContainer_.Get()));
    // The number is the place among all groups, those left out included: if the first of three is
    // empty, the others are still called 2 and 3. A single group needs no title.
    group.Setup(groups.size() > 1 ? static_cast<int>(i) + 1 : 0);
    // A start time of 0 gives a negative wait, so such a group is open.
    const std::int64_t wait = groups[i].StartTimeSec - Progression::ServerClock::CurrentTime();
    for (const Achievement* const quest : quests) {
      auto& widget = PartOf<QuestWidget>(Instantiate(*QuestTemplate_, &group.Container()));
      widget.Setup(*quest);
      widget.SetAsLocked(!isOpen || wait > 0, wait);
      if (!ready && widget.CanBeClaimed()) ready = &group.Owner();
      widget.OnClaimClicked.Add(this, &UI_ViewDailyQuests::ClaimQuest);
      widget.OnRewardClicked.Add(this, &UI_ViewDailyQuests::Explain);
    }
  }
  // A single group needs no scrolling, as its ready quests are sorted to the top.
  if (ready && groups.size() > 1) ScrollTo(*ready);
}

bool UI_ViewDailyQuests::ShowGoldenQuest() {
  bool hasGolden = false;
  // Only the first quest that can be claimed looks golden. The exchange returns false for it and
  // true for those after it, which lose the look they may have had.
  for (QuestWidget* const quest : GroupsContainer_->FindAllInChildren<QuestWidget>())
    if (quest->CanBeClaimed()) quest->LookGolden(!std::exchange(hasGolden, true));
  return hasGolden;
}

void UI_ViewDailyQuests::ScrollTo(const SceneObject& group) {
  auto& list = *Page_->Owner().FindInParents<ScrollView>();
  Owner().FindInParents<Canvas>()->Refresh();  // gives the new groups their places
  scrolling_.Kill();
  scrolling_ = ValueTo(list, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition,
                       UI::PositionOf(PartOf<engine::RectTransform>(group), list), 0.3f)
                   .SetEase(Ease::OutCubic)
                   .SetUnscaled();
}

void UI_ViewDailyQuests::ShowContinueButton() {
  const bool waits = Service().ShouldShowCallToAction(SelectedCategory_);
  const bool hasOtherRewards = FindTabWithReward();
  // ShowGoldenQuest stands first so that it runs each time, as it also renews the look of the
  // quests. While a quest in the list can be claimed, the button stays hidden and leaves the touch
  // to that quest.
  const bool isShown = !ShowGoldenQuest() && (waits || hasTaken_ || hasOtherRewards);
  for (const auto& part : {ContinueButton_, ContinueFoot_, RoomForFoot_}) part->SetActive(isShown);
  // The words follow the order in which Continue decides: rewards here, then those of another tab,
  // then home.
  ContinueText_->SetText(texts->Find(waits ? "Misc_Take" : hasOtherRewards ? "Quests_MoreGifts" : "Tab_Home"));
}

const QuestCategoryTab* UI_ViewDailyQuests::FindTabWithReward() const {
  const QuestCategoryTab* found = nullptr;
  Tabs_->EachChild([&found](SceneObject& object) {
    const auto& tab = PartOf<QuestCategoryTab>(object);
    // The search does not stop at a find, so the last tab with a reward is returned. It may be the
    // selected one; Continue has ruled that out before it asks.
    if (Service().ShouldShowCallToAction(tab.Category())) found = &tab;
  });
  return found;
}

void UI_ViewDailyQuests::Continue() {
  if (Service().ShouldShowCallToAction(SelectedCategory_)) {
    // The button claims only steps of the bar. Quests are claimed at their own widgets.
    if (auto* const step = CumulativeQuest_->NextReady()) ClaimCheckpoint(*step);
    return;
  }
  const QuestCategoryTab* const next = FindTabWithReward();
  // Leads to the home screen only when no tab has a reward left.
  next ? Select(next->Category()) : Manager().GoHome();
}

// ---- rewards ----

Task<> UI_ViewDailyQuests::TakeReward(SubAchievement claimed, Ref<SceneObject> from) {
  // Counted before the first wait, so that updates which arrive during the claim do not set the
  // bar back.
  ++claims_;
  try {
    // The step was passed by value, since the service's pointers lose their validity with the
    // backend's next answer, which can come during this wait.
    co_await Services().Resolve<Rewards::RewardsProcessor>().Give(
        {.Id = claimed.Property("reward_id"),
         .Promised = claimed.Reward,
         .Source = Analytics::EconomyTransactionSource::Quests,
         .From = from},
        Service().Claim(claimed.Id));
    hasTaken_ = true;
  } catch (const Cancelled&) {
    throw;
  } catch (...) {
    // Only kept here, because the count must go down after a failure, too. If several claims fail,
    // the last problem is the one shown.
    problem_ = std::current_exception();
  }
  // The quest should have landed before the page is renewed, even if the reward was given faster.
  co_await moving_;
  // With two open claims the first to end lowers the count to 1 and leaves; the second reaches 0
  // and renews the page.
  if (--claims_ > 0) co_return;  // the last of several claims shows what all have brought
  ShowProgress();
  // The exchange clears the problem, so that a later claim does not show it again.
  if (problem_) UI::ShowProblem(std::exchange(problem_, nullptr), *this);
}

// The next quest can be claimed while this one still flies: the service claims them in their order.
void UI_ViewDailyQuests::ClaimQuest(QuestWidget& widget) {
  // Ends the flight of the quest before at once. Its row is then back in the layout when MoveToEnd
  // measures the places.
  moving_.Complete();
  widget.SetAsClaimed();
  moving_ = widget.Owner().FindInParents<UI_QuestsGroup>()->MoveToEnd(
      widget, CategoriesData_->Get(SelectedCategory_).KeepClaimedQuestsVisible);
  // The bar moves on before the backend has counted the claim. Without a cumulative quest, or with
  // a completed one, nothing is played.
  if (Service().ShouldAdvanceCumulativeQuest(SelectedCategory_)) CumulativeQuest_->PlayPlusOne();
  // Not awaited, so that the player can go on with the next quest. The counter in TakeReward keeps
  // such claims together.
  TakeReward(widget.LinkedAchievement(), &widget.Owner());
  // Passes the golden look on to the next quest that can be claimed, without waiting for the
  // backend.
  ShowGoldenQuest();
}

Task<> UI_ViewDailyQuests::UnwrapStep(SubAchievement step) {
  // Lives until the claim has ended, also if it ends with an error.
  const UI::ViewWaits waits(*this);
  co_await TakeReward(std::move(step), nullptr);
}

void UI_ViewDailyQuests::ClaimCheckpoint(QuestRewardedCheckpoint& checkpoint) {
  // A step that is still to come, or is claimed already, explains the touched reward and says at
  // how many quests it is reached.
  if (!checkpoint.IsReady()) {
    const std::string when = Format(texts->Find("Quests_StepAt"), checkpoint.Quests());
    return Rewards::Explain(checkpoint.TouchedReward(), checkpoint.Owner(), *Tooltip_, when);
  }
  // Marked before the claim starts, so that a second click finds the step no longer ready and only
  // explains it.
  checkpoint.SetAsClaimed();
  const Achievement& day = *Service().CumulativeQuest(SelectedCategory_);
  const auto step = std::ranges::find(day.SubAchievements, checkpoint.Id(), &SubAchievement::Id);
  // A step with an entry of its own is claimed alone. The last checkpoint carries the id of the
  // quest itself, which is not among its steps, and goes on below.
  if (step != day.SubAchievements.end()) return void(UnwrapStep(*step));
  // Keeps the id of the whole quest, and the service claims a quest together with its steps. The
  // promised reward must therefore include theirs: 50 for the quest and open steps of 10 and 20
  // make 80.
  SubAchievement all = day;  // the last step brings what is left of the others, too
  while (auto* const other = CumulativeQuest_->NextReady()) other->SetAsClaimed();
  for (const SubAchievement& one : day.SubAchievements)
    if (one.CanBeClaimed()) Rewards::AddTo(all.Reward, one.Reward);
  UnwrapStep(all);
}

void UI_ViewDailyQuests::Explain(const std::string& reward, SceneObject& at) {
  Rewards::Explain(reward, at, *Tooltip_);
}

}  // namespace Vantor::Quests
