/*
 * Draws the page of the active season and carries out what the player does there. RebuildContent
 * is the common refresh: it reads the active pass from the season service and fills the header,
 * the timer and one row per level. Showing the page runs BeginIntro, which refreshes and then
 * plays the rise since the last visit if one is pending. Claims mark the rows at once and refresh
 * from the service when they end. Two members, isBusy_ and claims_, hold refreshes back meanwhile,
 * so code that sets them has to refresh once they are released.
 */
#include "game/season/screens/battle_pass_hub_view.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/math/share.h"
#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "engine/tweens/tween.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/busy.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ads/watch_video.h"
#include "game/analytics/progress_events.h"
#include "game/rewards/rewards_processor.h"
#include "game/rewards/several_rewards.h"
#include "game/season/screens/battle_pass_popups.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor::BattlePass {

using services::SubAchievement;
using enum Rewards::RewardsProgressBarElementState;

static BackendBattlePassService& Season() { return Services().Resolve<BackendBattlePassService>(); }

// Shows a chest as a chest instead of its possible contents.
static services::AvailableRewards PreviewOf(const SubAchievement& reward) {
  // A reward with a "reward_id" becomes a single guaranteed entry under that id. A "reward_count"
  // of 3 shows three of it, and a count that cannot be parsed shows one.
  const std::string chest = reward.Property("reward_id");
  if (chest.empty()) return reward.Reward;
  return {.Always = {{chest, ParseNumber<std::int64_t>(reward.Property("reward_count")).value_or(1)}}};
}

// ---- a level ----

void BattlePassProgressBarElement::Describe(TypeBuilder<BattlePassProgressBarElement>& type) {
  type.Field("FreeRewardsElement", &BattlePassProgressBarElement::FreeRewardsElement_)
      .Field("PremiumRewardsElement", &BattlePassProgressBarElement::PremiumRewardsElement_)
      .Field("Animator", &BattlePassProgressBarElement::Animator_);
}

void BattlePassProgressBarElement::Setup(const Pass& pass, const Pass::Step& step) {
  const auto stateOf = [&](const SubAchievement& reward, bool isOpen) {
    // Claimed is tested first, so a reward stays claimed whatever the other conditions say. On a
    // reached level without the premium purchase, the free side becomes Unlocked and the premium
    // side Locked.
    if (reward.IsClaimed()) return Claimed;
    return step.IsReached() && isOpen ? Unlocked : Locked;
  };
  // Buying the premium side lifts the video requirement from the free rewards too. OnClaimClicked
  // tests the same condition, so change both together or the row promises something else than a
  // click does.
  const bool needsVideo = step.NeedsVideo() && !pass.PremiumPurchased;
  FreeRewardsElement_->Setup(step.Free.Id, PreviewOf(step.Free), step.Free.Property("reward_id"),
                             step.Free.Property("icon"), needsVideo, false);
  FreeRewardsElement_->SetState(stateOf(step.Free, true));
  PremiumRewardsElement_->Setup(step.Premium.Id, PreviewOf(step.Premium), step.Premium.Property("reward_id"),
                                step.Premium.Property("icon"), false, !pass.PremiumPurchased);
  PremiumRewardsElement_->SetState(stateOf(step.Premium, pass.PremiumPurchased));
}

Task<> BattlePassProgressBarElement::SetAsCurrent(bool animated) {
  if (animated) {
    Animator_->SetTrigger("LevelUp");
    // Gives the animation time to get going before the marks appear. Without `animated` there is
    // no wait here, which lets MarkCurrentRow ignore the returned task.
    co_await engine::RealSeconds(0.3);
  }
  FreeRewardsElement_->SetAsCurrent();
  PremiumRewardsElement_->SetAsCurrent();
}
void BattlePassProgressBarElement::SetAsUnlocked() {
  // Each side gets the state it already has: setting a state takes the mark away, and the reward
  // itself stays as it was.
  FreeRewardsElement_->SetState(FreeRewardsElement_->State());
  PremiumRewardsElement_->SetState(PremiumRewardsElement_->State());
}

// ---- the screen ----

void UI_View_BattlePassHUB::Describe(TypeBuilder<UI_View_BattlePassHUB>& type) {
  using View = UI_View_BattlePassHUB;
  type.Base<UIView>()
      .Field("BackButton", &View::BackButton_)
      .Field("PremiumButton", &View::PremiumButton_)
      .Field("PremiumButtonEffect", &View::PremiumButtonEffect_)
      .Field("ArchivedPassesButton", &View::ArchivedPassesButton_)
      .Field("ArchivedPassesCallToAction", &View::ArchivedPassesCallToAction_)
      .Field("ClaimAllButton", &View::ClaimAllButton_)
      .Field("Foot", &View::Foot_)
      .Field("NameText", &View::NameText_)
      .Field("LevelText", &View::LevelText_)
      .Field("ProgressText", &View::ProgressText_)
      .Field("Price", &View::Price_)
      .Field("Timer", &View::Timer_)
      .Field("ProgressFill", &View::ProgressFill_)
      .Field("BannerBackground", &View::BannerBackground_)
      .Field("FeaturedCharacter", &View::FeaturedCharacter_)
      .Field("HeaderAnimator", &View::HeaderAnimator_)
      .Field("ProgressScroll", &View::ProgressScroll_)
      .Field("ElementTemplate", &View::ElementTemplate_)
      .Field("Tooltip", &View::Tooltip_)
      .Field("SeasonAssets", &View::SeasonAssets_);
}

void UI_View_BattlePassHUB::OnCreate() {
  UIView::OnCreate();
  PremiumButton_->Clicked.Add(this, &UI_View_BattlePassHUB::OnPremiumButtonClicked);
  ArchivedPassesButton_->Clicked.Add(this, [this] { Manager().LoadView(UI::ViewId::BattlePassArchivedPasses); });
  // The empty id means "claim everything", and there is no single reward element the gifts could
  // come from.
  ClaimAllButton_->Clicked.Add(this, [this] { OnClaimClicked("", nullptr); });
}
void UI_View_BattlePassHUB::OnEnable() {
  // Paired with RemoveOwner in OnDisable, so a disabled page gets no updates and repeated enabling
  // does not subscribe twice.
  Season().OnUpdated.Add(this, &UI_View_BattlePassHUB::RebuildContent);
  Analytics::BattlePassEvent seen;
  seen.EventType = "view_pass";
  if (const Pass* const pass = Season().ActiveBattlePass()) seen.BpVersion = pass->Id;
  seen.LogEvent();
}
void UI_View_BattlePassHUB::OnDisable() {
  // Looks the service up with a null check instead of Season(), so the page can also be disabled
  // when the service is no longer registered.
  if (auto* const seasons = ServiceLocator::Find<BackendBattlePassService>()) seasons->OnUpdated.RemoveOwner(this);
}

// Also called when the player returns from a page above this one; the level may have risen since.
void UI_View_BattlePassHUB::HandleShowStarted() {
  UIView::HandleShowStarted();
  BeginIntro();
}

void UI_View_BattlePassHUB::RebuildContent() {
  const Pass* const pass = Season().ActiveBattlePass();
  // Rows must not be overwritten during an animation or a claim, because the season may not yet
  // know what the page already shows. An update that arrives then is dropped, not queued; the
  // animation and the claim refresh at their own end.
  if (isBusy_ || claims_ > 0 || !pass) return;
  ShowHeader(pass->Level, pass->ProgressToNextLevel());
  // Stores the new id and compares the former one in a single step, so a season counts as new just
  // once.
  const bool isNew = std::exchange(shown_, pass->Id) != pass->Id;
  ShowRows(pass->Level);
  // Levels count from 1 and rows from 0: level 5 is row 4. Level 0 also uses row 0.
  const int now = std::max(0, pass->Level - 1);
  if (isNew) {
    // Scrolling to the current level is left to a new season; otherwise the list stays where the
    // player has moved it.
    ProgressScroll_->ShowAt(now);
  } else {
    ProgressScroll_->SetProgressBarAndCursor(now);
  }
}

void UI_View_BattlePassHUB::ShowHeader(int level, Pass::Progress progress) {
  // Callers must have checked that there is an active pass. During a level-up, `level` and
  // `progress` are the former values, while the rest of the header already comes from the current
  // pass.
  const Pass& pass = *Season().ActiveBattlePass();
  NameText_->SetText(texts->Find(pass.Name));
  LevelText_->SetText(std::to_string(level));
  ProgressText_->SetText(progress.Written());
  ProgressFill_->SetFillAmount(ShareOf(progress.Has, progress.Needs));
  if (const BattlePassSeasonAssets* const look = SeasonAssets_->Find(pass.Id)) {
    BannerBackground_->SetSprite(look->Background);
    FeaturedCharacter_->SetSprite(look->FeaturedCharacter);
  }
  const services::Ware* const ware = BattlePassPurchasePopup::FindWare(pass);
  // Without a ware there is nothing to sell, so the button disappears and the price below is left
  // untouched.
  PremiumButton_->Owner().SetActive(ware && !pass.PremiumPurchased);
  ShowPart(PremiumButtonEffect_, PremiumButton_->Owner().ActiveItself());
  if (ware) Price_->Show(ware->Cost);
  // A single claimable reward is left to the button in its own row; two or more bring up this one.
  ClaimAllButton_->Owner().SetActive(pass.ClaimableRewards().size() > 1);
  // Reads back the state of both buttons, so it has to come after they are set.
  Foot_->SetActive(PremiumButton_->Owner().ActiveItself() || ClaimAllButton_->Owner().ActiveItself());
  ArchivedPassesButton_->Owner().SetActive(Season().AreTherePastSeasons());
  ArchivedPassesCallToAction_->SetActive(Season().DoOthersHaveClaims());
  ProgressScroll_->Initialize(static_cast<int>(pass.Steps.size()), 0, level - 1);
  ShowTimer();
}

void UI_View_BattlePassHUB::ShowTimer() {
  const Pass* const pass = Season().ActiveBattlePass();
  const std::int64_t left = Season().SecondsLeft();
  if (pass && pass->State == BattlePassState::Current && left > 0) {
    // Hands itself over as the callback, so the season is examined anew then and can fall into the
    // other branch. The placeholder is cut from the text: "Ends in {0}" would leave "Ends in ".
    Timer_->CountDown(left, this, &UI_View_BattlePassHUB::ShowTimer,
                      Replace(texts->Find("BattlePass_EndsIn"), "{0}", ""));
  } else {
    Timer_->Stop();
    Timer_->SetText(texts->Find("BattlePass_Ended"));
  }
}

// The lowest level is at the bottom. Rows are only replaced when the season changes, so that the list does not jump
// while the player looks at it.
void UI_View_BattlePassHUB::ShowRows(int level) {
  const Pass& pass = *Season().ActiveBattlePass();
  // Compares the number of rows, not the season. Seasons of equal length share the rows, and the
  // Setup loop below refills them.
  if (Elements_.size() != pass.Steps.size()) {
    SceneObject& content = ProgressScroll_->ClearRows();
    Elements_.clear();
    for (std::size_t i = 0; i < pass.Steps.size(); ++i) {
      SceneObject& row = Instantiate(*ElementTemplate_, &content);
      // Puts each new row above the earlier ones. Three levels appear as 3, 2, 1 from top to
      // bottom, while Elements_ keeps the order 1, 2, 3 that the index arithmetic needs.
      row.MoveToFirst();
      Elements_.push_back(&PartOf<BattlePassProgressBarElement>(row));
      for (auto* const side : {&Elements_.back()->FreeRewards(), &Elements_.back()->PremiumRewards()}) {
        // Subscribed when the row is created and not in Setup, which runs on each refresh and
        // would add the handler again.
        side->OnClaimClicked.Add(this, [this](const std::string& id, Rewards::RewardsProgressBarElement& element) {
          OnClaimClicked(id, &element.Owner());
        });
        side->OnRewardElementClicked.Add(this, &UI_View_BattlePassHUB::Explain);
      }
    }
  }
  for (std::size_t i = 0; i < pass.Steps.size(); ++i) Elements_[i]->Setup(pass, pass.Steps[i]);
  // Must follow the loop, since Setup removes the mark.
  MarkCurrentRow(level);
}
// During a claim the rows may still be those of a former season, which may have fewer levels.
void UI_View_BattlePassHUB::MarkCurrentRow(int level) {
  if (level > 0 && level <= std::ssize(Elements_)) Elements_[level - 1]->SetAsCurrent(false);
}

// ---- level-up ----

Task<> UI_View_BattlePassHUB::BeginIntro() {
  const auto risen = Season().PendingLevelUp();
  // Comes before the animation so that the rows exist and the season counts as shown; the refresh
  // at the end then does not scroll again.
  RebuildContent();
  if (risen && Season().ActiveBattlePass()) co_await LevelUpAnimation(*risen);
}

// Shows the former progress first, then the animation to the current one.
Task<> UI_View_BattlePassHUB::LevelUpAnimation(BackendBattlePassService::Risen from) {
  Season().FinishedLevelUpAnimation();  // at the start: a game that is killed meanwhile does not repeat the animation
  // A copy, because the service may change its pass during the waits below.
  const Pass pass = *Season().ActiveBattlePass();
  if (pass.Level == from.Level) {  // the player may claim rewards meanwhile
    ProgressFill_->SetFillAmount(ShareOf(from.Progress.Has, from.Progress.Needs));
    const Pass::Progress now = pass.ProgressToNextLevel();
    co_await FillBar(ShareOf(now.Has, now.Needs)).SetDelay(0.4f);  // the page must be there first
  } else if (pass.Level > from.Level) {
    const Busy busy(isBusy_);
    const UI::ViewWaits playsToTheEnd(*this, false);
    // A rise from level 3 to 5 goes from row 2 to row 4. From level 0 to 1, both are row 0.
    const int before = std::max(0, from.Level - 1), now = pass.Level - 1;
    // Only the header and the mark go back to the former level. ShowRows reads the current pass,
    // so newly reached rewards are already unlocked.
    ShowHeader(from.Level, from.Progress);
    ShowRows(from.Level);
    ProgressScroll_->ShowAt(before);
    co_await engine::RealSeconds(1);
    ProgressScroll_->StopLoopAnimation();
    Elements_[before]->SetAsUnlocked();
    co_await engine::RealSeconds(0.5);
    co_await ProgressScroll_->TweenProgressToFrom(now, before, nullptr);
    co_await engine::RealSeconds(0.2);
    co_await Elements_[now]->SetAsCurrent(true);
    co_await AnimateHeader(pass.Level, pass.ProgressToNextLevel());
  }
  // The Busy of the branch above has ended with its block; inside it this refresh would return at
  // once. If the level is lower than the former one, neither branch runs and this is all that
  // happens.
  RebuildContent();
}

// The bar fills, shows the new level, and starts again from empty.
Task<> UI_View_BattlePassHUB::AnimateHeader(int level, Pass::Progress progress) {
  HeaderAnimator_->Play("LevelUp");
  // The bar fills once however many levels were gained: from 3 to 5 the label changes directly to
  // 5.
  co_await FillBar(1);
  LevelText_->SetText(std::to_string(level));
  ProgressFill_->SetFillAmount(0);
  co_await engine::RealSeconds(0.5);
  ProgressText_->SetText(progress.Written());
  co_await FillBar(ShareOf(progress.Has, progress.Needs));
}
Tween UI_View_BattlePassHUB::FillBar(float share) {
  // Continues from the present fill, so a caller that needs another start sets it first. Returning
  // the tween lets callers add a delay or wait for it.
  return ValueTo(*ProgressFill_, &engine::Image::FillAmount, &engine::Image::SetFillAmount, share, 0.5f)
      .SetEase(Ease::OutCubic)
      .SetUnscaled();
}

// ---- rewards ----

// An empty `id` claims everything that needs no video.
Task<> UI_View_BattlePassHUB::OnClaimClicked(std::string id, Ref<SceneObject> from) {
  // Running claims do not block another one; the row states below keep a reward from being claimed
  // twice.
  if (isBusy_ || !Season().ActiveBattlePass()) co_return;
  const Pass pass = *Season().ActiveBattlePass();
  // A single reward gets the same request id each time, so a repeated click can be recognised as
  // the earlier request. Claiming everything gets a new id, as its contents differ from one time
  // to the next.
  const std::string request = id.empty() ? Guid::Random().ToString() : "season " + id;
  // Searches the free ids, since a video is asked for on that side alone. For "claim all" the
  // later list comes from ClaimableRewards instead.
  const auto step = std::ranges::find(pass.Steps, id, [](const Pass::Step& one) { return one.Free.Id; });
  const bool isEarned = Services().Resolve<NakamaSystem>().Outbox().Knows(request);  // the answer is missing
  if (step != pass.Steps.end() && step->NeedsVideo() && !pass.PremiumPurchased && !isEarned) {
    const Busy busy(isBusy_);
    // Uses the same request id as the claim further down, which ties the video to that claim.
    const auto claim = [id, request] { return Services().Resolve<AchievementsSystem>().PrepareClaim(id, request); };
    // No row has been marked yet, so giving up here leaves no state to restore.
    if (!co_await Ads::WatchVideo(VideoPlace, claim)) co_return;
  }
  const std::vector<std::string> ready = id.empty() ? pass.ClaimableRewards() : std::vector{id};
  std::vector<std::string> wanted;  // without those whose claim is under way
  for (const Ref<BattlePassProgressBarElement>& row : Elements_) {
    for (auto* const side : {&row->FreeRewards(), &row->PremiumRewards()}) {
      // The state in the row decides. If a, b and c are ready but b is already marked by a running
      // claim, just a and c are wanted. A second click on the same reward finds nothing and ends
      // below.
      if (side->State() != Unlocked || !std::ranges::count(ready, side->Id())) continue;
      side->SetState(Claimed);
      wanted.push_back(side->Id());
    }
  }
  if (wanted.empty()) co_return;
  // Setting a state has removed the mark if a claimed reward was in the current row.
  MarkCurrentRow(pass.Level);
  Rewards::RewardsProcessor::Parcel parcel{.Source = Analytics::EconomyTransactionSource::BattlePass, .From = from};
  for (const Pass::Step& one : pass.Steps) {
    for (const SubAchievement* const reward : {&one.Free, &one.Premium}) {
      if (!std::ranges::count(wanted, reward->Id)) continue;
      // A parcel has an id when it holds one reward; a mixed one has none, and Promised lists the
      // contents in both cases.
      parcel.Id = wanted.size() == 1 ? reward->Property("reward_id") : "";
      Rewards::AddTo(parcel.Promised, reward->Reward);
    }
  }
  // Raised before the claim starts, so an update during it cannot reset the rows marked above.
  ++claims_;
  auto& rewards = Services().Resolve<Rewards::RewardsProcessor>();
  const Task<> given = rewards.Give(std::move(parcel), Season().Claim(std::move(wanted), request));
  co_await Until([given] { return given.Done(); });  // unlike UI::Try, lets the player claim more meanwhile
  // A failure is shown here and not passed on, so claims_ goes down in both cases.
  if (given.Failed()) UI::ShowProblem(given.Error(), *this);
  --claims_;
  // After a failure this gives the rows their state from the season again. With two claims under
  // way, the first to end changes claims_ from 2 to 1 and this does nothing; the second reaches 0
  // and refreshes.
  RebuildContent();
}

void UI_View_BattlePassHUB::Explain(const std::string& reward, SceneObject& at) {
  Rewards::Explain(reward, at, *Tooltip_);
}

void UI_View_BattlePassHUB::OnPremiumButtonClicked() {
  if (!Season().ActiveBattlePass()) return;
  // Copied into the callback, which may run after the service has replaced its pass.
  const Pass pass = *Season().ActiveBattlePass();
  if (!BattlePassPurchasePopup::FindWare(pass)) return;
  Manager().Load<BattlePassPurchasePopup>(UI::ViewId::BattlePassPurchasePopup, [pass](BattlePassPurchasePopup& popup) {
    popup.Setup(pass, Analytics::EconomyTransactionSource::BattlePass);
  });
}

}  // namespace Vantor::BattlePass
