/*
 * Draws the player's account levels in three parts: a row with the rewards of one level, a page
 * that announces new levels, and a list of all levels. The page fills its bar once for each level
 * between the claimed and the forecasted one, shows what they bring together, and opens the list
 * with IsLevelUp set. The list builds its rows, scrolls to the player's place and claims the
 * waiting rewards, one level after another. Levels are numbered from 1, so level n is at index n -
 * 1 of the service's list.
 */
#include "game/level/account_level_views.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/ads/applovin_initializer.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/reward_previews.h"
#include "game/rewards/rewards_processor.h"
#include "game/rewards/several_rewards.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/look_ready.h"
#include "services/backend/backend_error.h"
#include "services/backend/store_system.h"

namespace Vantor::AccountLevel {

using enum UI::RewardsProgressBarElementState;

static BackendAccountLevelService& Service() { return Services().Resolve<BackendAccountLevelService>(); }

// ---- the rewards of one level ----

using Element = UI_AccountLevelRewardedElement;

void Element::FeatureUnlockIcon::Describe(TypeBuilder<FeatureUnlockIcon>& type) {
  type.Field("unlockKey", &FeatureUnlockIcon::unlockKey)
      .Field("sprite", &FeatureUnlockIcon::sprite)
      .Field("localizationKey", &FeatureUnlockIcon::localizationKey);
}

void Element::Describe(TypeBuilder<Element>& type) {
  type.Field("RewardsContainer", &Element::RewardsContainer_)
      .Field("RewardTemplate", &Element::RewardTemplate_)
      .Field("FeatureUnlockIcons", &Element::FeatureUnlockIcons_)
      .Field("TextAbove", &Element::TextAbove_)
      .Field("ClaimedVersionStyle", &Element::ClaimedVersionStyle_)
      .Field("CurrentVersionStyle", &Element::CurrentVersionStyle_)
      .Field("LockIndicator", &Element::LockIndicator_)
      .Field("CallToActionIndicator", &Element::CallToActionIndicator_)
      .Field("Animator", &Element::Animator_);
}

// The result points into FeatureUnlockIcons_, so it is valid only while that list stays unchanged.
// It is also null if the service names a feature for which no icon is set up.
const Element::FeatureUnlockIcon* Element::OpenedBy(int level) const {
  const FeatureUnlockKey key = Service().GetUnlockedFeature(level);
  const auto icon = std::ranges::find(FeatureUnlockIcons_, key, &FeatureUnlockIcon::unlockKey);
  return icon == FeatureUnlockIcons_.end() ? nullptr : &*icon;
}

// The backend lists the contents of a level's chest among its rewards. What the chest always holds is left out here,
// since the chest is shown, too.
static Amounts BesideChest(const SubAchievement& step) {
  Amounts rest = step.Reward.Always;
  const services::Ware* const chest = Services().Resolve<services::StoreSystem>().Find(step.Property("reward_id"));
  // Without a known chest nothing is shown twice, so nothing is subtracted.
  if (!chest) return rest;
  // With 500 of a currency among the rewards and 200 of it in the chest, 300 stay. With 200 in
  // both, the entry falls to 0 and is dropped by the next line.
  for (auto& [id, amount] : rest) amount -= AmountOf(chest->Reward.Always, id);
  std::erase_if(rest, [](const auto& reward) { return reward.second <= 0; });
  return rest;
}

// Fills the row in a fixed order: the unlocked feature, the rewards beside the chest, then the
// chest itself. The level must be from 1 to the number of levels, because it is used as an index
// without a check.
void Element::Setup(int level, UI::UI_Tooltip& tooltip) {
  RewardsContainer_->DestroyChildren();
  const SubAchievement& step = Service().Levels()[level - 1];
  const auto& catalog = Rewards::RewardsCatalog::Instance();
  if (const FeatureUnlockIcon* const opened = OpenedBy(level))
    ShowFeatureUnlock(*opened, texts->Find(opened->localizationKey), "Level_Opens", tooltip);
  for (const auto& [id, amount] : BesideChest(step)) AddReward(catalog.Get(id, amount), amount, tooltip);
  if (const std::string* const chest = Lookup(step.Properties, "reward_id")) AddReward(catalog.Get(*chest), 1, tooltip);
  if (Animator_) Animator_->SetTrigger("Intro");
}

bool Element::SetupNew(int first, int last, UI::UI_Tooltip& tooltip) {
  RewardsContainer_->DestroyChildren();
  services::AvailableRewards rewards;
  for (int level = first; level <= last; ++level) {
    if (const FeatureUnlockIcon* const opened = OpenedBy(level))
      ShowFeatureUnlock(*opened, Format(texts->Find("Level_NowOpen"), texts->Find(opened->localizationKey)),
                        "Level_Opened", tooltip);
    // Adds the rewards of all new levels into one sum, so that a currency given by several levels
    // appears once with its total.
    Rewards::AddTo(rewards, Service().Levels()[level - 1].Reward);
  }
  // The check covers the sum of all levels, not each level for itself. If it fails, no currency is
  // shown at all, and only unlocked features remain.
  const bool showsGifts = !rewards.Always.empty() && Rewards::ContainsOnlyGuaranteedCurrencies(rewards);
  if (showsGifts)
    for (const auto& [id, amount] : rewards.Always)
      AddReward(Rewards::RewardsCatalog::Instance().Get(id, amount), amount, tooltip);
  Owner().SetActive(RewardsContainer_->ChildCount() > 0);
  // False does not mean that the object is hidden: it stays visible if there are unlocked features
  // but no gifts.
  return showsGifts;
}

// The words are ready to show, while "when" is the key of the text that the tooltip gives as
// description.
void Element::ShowFeatureUnlock(const FeatureUnlockIcon& opened, const std::string& words, std::string_view when,
                                UI::UI_Tooltip& tooltip) {
  SceneObject& shown =
      AddReward({.Name = words, .Description = texts->Find(when), .Picture = opened.sprite}, 1, tooltip);
  // This movement has no end of its own. It is kept in moving_ so that SetState can end it once
  // the level is claimed.
  if (opened.unlockKey == FeatureUnlockKey::Unlocks_BattlePass)
    moving_ = PunchScale(*shown.Child("Icon"), Vec3(0.15f), 1.6f, 2).SetLoops(-1);
}

SceneObject& Element::AddReward(const Rewards::RewardDisplayData& reward, std::int64_t amount,
                                UI::UI_Tooltip& tooltip) {
  SceneObject& shown = Instantiate(*RewardTemplate_, RewardsContainer_.Get());
  PartOf<Rewards::RewardPreviewElement>(shown).Setup(reward, amount);
  // Name and description are copied, because the reward is often a temporary of the caller. The
  // tooltip is held by reference and must outlive the button.
  PartOf<Button>(shown).Clicked.Add(this, [&shown, &tooltip, name = reward.Name, description = reward.Description] {
    tooltip.Show(Vec2(PartOf<engine::RectTransform>(shown).WorldCentre()), name, description);
  });
  return shown;
}

std::string Element::NamesOfRewards(int level) const {
  std::string things, currencies;
  const auto add = [](std::string& to, const std::string& name) { to += (to.empty() ? "" : ", ") + name; };
  if (const FeatureUnlockIcon* const opened = OpenedBy(level)) add(things, texts->Find(opened->localizationKey));
  const SubAchievement& step = Service().Levels()[level - 1];
  if (const std::string* const chest = Lookup(step.Properties, "reward_id"))
    add(things, Rewards::RewardsCatalog::Instance().Get(*chest).Name);
  // Rewards are sorted into two lists, and the currencies are used only if the other list stays
  // empty. A feature and a chest beside some coins give the names of the feature and the chest,
  // without the coins.
  for (const auto& [id, amount] : BesideChest(step)) {
    const Rewards::RewardDisplayData reward = Rewards::RewardsCatalog::Instance().Get(id, amount);
    add(reward.IsCurrency ? currencies : things, reward.Name);
  }
  return things.empty() ? currencies : things;
}

void Element::SetState(UI::RewardsProgressBarElementState state) {
  ClaimedVersionStyle_->SetActive(state == Claimed);
  CurrentVersionStyle_->SetActive(state == Unlocked);
  CallToActionIndicator_->SetActive(state == Unlocked);
  LockIndicator_->SetActive(state == Locked);
  // Rows of reached levels get this trigger whether or not they are claimed. A locked row gets
  // none here and keeps the "Intro" from Setup.
  if (state != Locked && Animator_) Animator_->SetTrigger("ClaimedIdle");
  if (state == Claimed) moving_.Complete();
  PartOf<CanvasGroup>(*RewardsContainer_).SetAlpha(state == Claimed ? 0.5f : 1);
}

void Element::WriteAbove(const std::string& text) {
  constexpr float Line = 40;  // canvas units
  TextAbove_->SetText(text);
  // Room is made only when the text first appears. Without this check, a second call would push
  // the rewards down by another 40 units.
  if (TextAbove_->Owner().ActiveItself()) return;
  TextAbove_->Owner().SetActive(true);
  auto& row = PartOf<engine::HorizontalLayout>(Owner());
  Edges padding = row.Padding();
  padding.Top += Line;
  row.SetPadding(padding);
}

void Element::PlayClaimAnimation() {
  if (Animator_) Animator_->SetTrigger("Claim");
  float delay = 0;
  RewardsContainer_->EachChild([&](SceneObject& reward) {
    PunchScale(reward, Vec3(0.3f), 0.4f, 2).SetDelay(delay);
    // The hops overlap: each lasts 0.4 seconds, but the next starts 0.08 seconds after the one
    // before, so the third reward begins at 0.16.
    delay += 0.08f;
  });
}

// ---- new levels ----

void UI_LevelUp_View::Describe(TypeBuilder<UI_LevelUp_View>& type) {
  type.Base<UIView>()
      .Field("ContinueButton", &UI_LevelUp_View::ContinueButton_)
      .Field("ContinueText", &UI_LevelUp_View::ContinueText_)
      .Field("Title", &UI_LevelUp_View::Title_)
      .Field("PreviousLevelText", &UI_LevelUp_View::PreviousLevelText_)
      .Field("NewLevelText", &UI_LevelUp_View::NewLevelText_)
      .Field("XPCounterText", &UI_LevelUp_View::XPCounterText_)
      .Field("PercentageBarImage", &UI_LevelUp_View::PercentageBarImage_)
      .Field("ScoreMultiplierText", &UI_LevelUp_View::ScoreMultiplierText_)
      .Field("Rewards", &UI_LevelUp_View::Rewards_)
      .Field("Tooltip", &UI_LevelUp_View::Tooltip_);
}

void UI_LevelUp_View::OnCreate() {
  UIView::OnCreate();
  // PlayerLevel counts claimed levels only, so this is still the level from before the new ones.
  // Both labels begin with it, and ShowLevel then raises the second one.
  const std::string former = std::to_string(Service().PlayerLevel());
  Title_->SetActive(false);
  PreviousLevelText_->SetText(former);
  NewLevelText_->SetText(former);
  ScoreMultiplierText_->Owner().SetActive(false);
  Rewards_->Owner().SetActive(false);
  ContinueButton_->Clicked.Add(this, &UI_LevelUp_View::GoOn);
}
void UI_LevelUp_View::OnStart() {
  UIView::OnStart();
  const int next = Service().PlayerLevel() + 1;
  // If no new level is forecasted, no bar starts, and the page stays as OnCreate left it.
  if (next <= Service().ForecastedPlayerLevel()) ReachLevel(next);
}

// ReachLevel and ShowLevel call each other until the forecasted level is shown. From level 3 to a
// forecast of 5, the bar fills for 4, then for 5, and only then do the title and the rewards
// appear.
void UI_LevelUp_View::ReachLevel(int level) {
  // level_ is 0 only before the first bar, which therefore takes longer than those that follow.
  const float seconds = level_ == 0 ? 0.9f : 0.5f;
  level_ = level;
  const std::int64_t needed = Service().Levels()[level - 1].MaxCount;
  // Bar and counter come from the same share, so they cannot disagree. With 200 needed, a share of
  // 0.5 shows "100/200".
  const auto show = [this, needed](float share) {
    PercentageBarImage_->SetFillAmount(share);
    XPCounterText_->SetText(Format("{0}/{1}", FloorToInt(share * static_cast<double>(needed)), needed));
  };
  // Empties the bar at once, since it is still full from the level before.
  show(0);
  filling_ = ValueTo(
                 *this, [] { return 0.f; }, show, 1.f, seconds)
                 .SetEase(Ease::InOutCubic)
                 .OnComplete([this] { ShowLevel(); });
}

void UI_LevelUp_View::ShowLevel() {
  NewLevelText_->SetText(std::to_string(level_));
  PunchScale(NewLevelText_->Owner(), Vec3(0.6f), 0.5f, 3);
  // The number has already changed at this point, so each level on the way is seen, but the title
  // and the rewards wait for the last one.
  if (level_ < Service().ForecastedPlayerLevel()) return ReachLevel(level_ + 1);
  Title_->SetActive(true);
  const int former = Service().PlayerLevel();
  // Compares with the level before all the new ones, so the rise covers them together. From a
  // bonus of 0.2 to one of 0.5, it shows 0.3.
  const float rise = Service().ScoreMultiplierOf(level_) - Service().ScoreMultiplierOf(former);
  ScoreMultiplierText_->Owner().SetActive(rise > 0);
  ScoreMultiplierText_->SetText(Format(texts->Find("Level_ScoreMultiplier"), rise));
  if (Rewards_->SetupNew(former + 1, level_, *Tooltip_)) ContinueText_->SetText(texts->Find("Level_Gifts"));
  Rewards_->PlayClaimAnimation();
}

// While a bar is filling, a press only brings the animation to its end, and the next press leaves
// the page. Completing one bar leads through ShowLevel to the next bar in filling_, so a single
// Complete would not be enough after several new levels.
void UI_LevelUp_View::GoOn() {
  if (!filling_.Playing()) {
    Manager().Load<UI_ViewAccountLevel>(UI::ViewId::AccountLevel,
                                        [](UI_ViewAccountLevel& levels) { levels.IsLevelUp = true; });
    return;
  }
  while (filling_.Playing()) filling_.Complete();  // a hasty press must not skip what the levels bring
}

// ---- all levels ----

void UI_ViewAccountLevel::Describe(TypeBuilder<UI_ViewAccountLevel>& type) {
  type.Base<UIView>()
      .Field("BackButton", &UI_ViewAccountLevel::BackButton_)
      .Field("ContinueButton", &UI_ViewAccountLevel::ContinueButton_)
      .Field("ProgressScroll", &UI_ViewAccountLevel::ProgressScroll_)
      .Field("ElementTemplate", &UI_ViewAccountLevel::ElementTemplate_)
      .Field("NextTemplate", &UI_ViewAccountLevel::NextTemplate_)
      .Field("Tooltip", &UI_ViewAccountLevel::Tooltip_)
      .Field("TalentsButton", &UI_ViewAccountLevel::TalentsButton_)
      .Field("TalentsCallToAction", &UI_ViewAccountLevel::TalentsCallToAction_);
}

void UI_ViewAccountLevel::OnCreate() {
  UIView::OnCreate();
  BackButton_->Clicked.Add(this, &UI_ViewAccountLevel::Close);
  // Decided once, before ClaimAll takes the rewards. The button therefore stays after the claims,
  // and ShowWhetherTalentsWait can tell from it that the view has opened for new rewards.
  ContinueButton_->Owner().SetActive(Service().CanLevelUp());
  ContinueButton_->Clicked.Add(this, [this] { Manager().GoOnBelow(*this); });
  TalentsButton_->Clicked.Add(this, [this] { Manager().LoadView(UI::ViewId::TalentTree); });
  // The rows must exist before OnStart, because BeginIntro gives their number to the scroll view.
  RebuildContent();
}
void UI_ViewAccountLevel::OnStart() {
  UIView::OnStart();
  // The intro is not awaited here and runs on beside the view. It blocks the buttons itself until
  // it is done.
  BeginIntro();
}

// Also called when the player returns from the talents.
void UI_ViewAccountLevel::HandleShowStarted() {
  UIView::HandleShowStarted();
  ShowWhetherTalentsWait();
}
// After new rewards "Continue" is the golden button, so that the way to the next run stays short.
void UI_ViewAccountLevel::ShowWhetherTalentsWait() {
  const bool canLearn = VNTPlayerData::Instance()->CanLearnTalent();
  TalentsCallToAction_->SetActive(canLearn);
  // Only one button is golden at a time: the talents must wait while "Continue" is shown.
  UI::LookGolden(*TalentsButton_, canLearn && !ContinueButton_->Owner().ActiveItself());
}

// BeginIntro turns this off at its start and on at its end, so that the buttons cannot lead away
// while rewards are being claimed.
void UI_ViewAccountLevel::SetCanLeave(bool on) {
  BackButton_->SetInteractable(on);
  ContinueButton_->SetInteractable(on);
  TalentsButton_->SetInteractable(on);
  // Without another button, the frame of the keys would go to a reward and scroll the list.
  PartOf<CanvasGroup>(ProgressScroll_->Owner()).SetBlocksTouches(on);
}

// The lowest level is at the bottom. Level 1 has no row, because it has no rewards.
void UI_ViewAccountLevel::RebuildContent() {
  SceneObject& content = ProgressScroll_->ClearRows();
  // The elements belong to the rows that have just been cleared, so they must go with them.
  Elements_.clear();
  const std::vector<SubAchievement>& levels = Service().Levels();
  const AccountLevelService::Progress way = Service().ProgressToNextLevel();
  // At the highest level this number is one beyond the list. Then no row uses the larger template.
  const int next = way.Level + 1;
  for (int level = 2; level <= std::ssize(levels); ++level) {
    SceneObject& object = Instantiate(level == next ? *NextTemplate_ : *ElementTemplate_, &content);
    // Each higher level moves above the one before it, while Elements_ keeps the rising order:
    // Elements_[0] is level 2, and Elements_[i] is level i + 2.
    object.MoveToFirst();
    auto& element = PartOf<UI_AccountLevelRewardedElement>(object);
    element.Setup(level, *Tooltip_);
    const SubAchievement& step = levels[level - 1];
    element.SetState(step.IsClaimed() ? Claimed : step.IsCompleted() ? Unlocked : Locked);
    Elements_.push_back(&element);
    if (level == next) {
      // Tells how much experience is still missing. With 30 of 100 collected, the line says 70.
      element.WriteAbove(Format(texts->Find("Level_Next"), way.Needs - way.Has, next));
      ProgressScroll_->SetTallRow(level - 2, PartOf<engine::RectTransform>(object));
    } else if (level > next) {
      // Only levels beyond the next one list their rewards in words; rows of reached levels get no
      // line.
      element.WriteAbove(element.NamesOfRewards(level));
    }
  }
}

Task<> UI_ViewAccountLevel::BeginIntro() {
  // Rows begin with level 2, so the forecasted level 5 is row 3. Level 1 has no row and would give
  // -1, hence the lower limit of 0.
  const int current = std::max(0, Service().ForecastedPlayerLevel() - 2);
  // After a level-up the list begins one row earlier and then moves to the new level. With the
  // forecasted level 5 it goes from row 2 to row 3; at row 0 there is nothing to move.
  const int start = IsLevelUp ? std::max(0, current - 1) : current;
  SetCanLeave(false);
  ProgressScroll_->Initialize(static_cast<int>(Elements_.size()), 1, start);
  co_await ProgressScroll_->ShowAt(start);
  if (current > start) co_await ProgressScroll_->TweenProgressTo(current);
  co_await Seconds(0.3);
  std::exception_ptr problem;
  try {
    co_await ClaimAll();
  } catch (const Cancelled&) {
    throw;
  } catch (...) {  // the rewards can be claimed the next time
    // Kept instead of handled here, so that the mark for talents is brought up to date first: some
    // levels may have been claimed before the failure.
    problem = std::current_exception();
  }
  ShowWhetherTalentsWait();  // the rewards may be enough for a talent
  if (problem) {
    UI::ShowProblem(problem, *this);
  } else if (IsLevelUp) {
    // The video waits until this view has the focus, and then one more second, so that it does not
    // cover what was opened above the list.
    co_await Until([this] { return HasFocus(); });
    co_await Seconds(1);
    if (auto* const videos = Ads::Find()) videos->ShowInterstitial("AdPlacement_PostAccountLevelUp");
  }
  // Reached after a failed claim, too, because the error was kept above. Otherwise the buttons
  // would stay blocked.
  SetCanLeave(true);
}

// One level after another, the lowest first.
Task<> UI_ViewAccountLevel::ClaimAll() {
  Tooltip_->Hide();
  auto& rewards = Services().Resolve<Rewards::RewardsProcessor>();
  // Row i shows level i + 2, which is at index i + 1. The number of levels is read again in each
  // round, because an answer may have replaced the list.
  for (std::size_t i = 0; i < Elements_.size() && i + 1 < Service().Levels().size(); ++i) {
    const SubAchievement level = Service().Levels()[i + 1];  // a copy, because the answer replaces the levels
    if (!level.CanBeClaimed()) continue;
    Elements_[i]->PlayClaimAnimation();
    // Only a reward that was taken already is passed over. Another error ends the loop and reaches
    // BeginIntro, which leaves the higher levels for the next time.
    try {
      co_await rewards.Give({.Id = level.Property("reward_id"),
                             .Promised = level.Reward,
                             .Source = Analytics::EconomyTransactionSource::AccountLevel,
                             .From = &Elements_[i]->Owner()},
                            Service().ClaimLevelReward(level.Id));
    } catch (const services::TakenAlready&) {  // by another device; the next levels may still wait
    }
    // Also reached when another device took the reward, since the level is claimed then as well.
    Elements_[i]->SetState(Claimed);
  }
}

}  // namespace Vantor::AccountLevel
