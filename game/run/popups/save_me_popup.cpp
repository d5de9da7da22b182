/*
 * Asks a fallen player whether he wants to be revived, and delivers the answer to whoever waits
 * for it. Initialize pauses the run, fills the popup and starts the countdown. Free, coin and
 * video revivals meet in Revive, while the end button and the spent countdown meet in ExitRun,
 * which may show an interstitial first. Both ways lead to End, which answers, restores the fallen
 * body and closes. isTimerRunning_, isPaying_ and isLeaving_ keep these ways from crossing.
 */
#include "game/run/popups/save_me_popup.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/busy.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
#include "game/analytics/run_events.h"
#include "game/game_state.h"
#include "game/powers/power.h"
#include "game/quests/quest_properties.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/run/popups/runner_on_page.h"
#include "game/runner/body/runner_pawn_body_wrapper.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/runner/score_keeper.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/look_ready.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

static constexpr std::string_view RevivePlacement = "RV_SaveMe", ExitPlacement = "AdPlacement_AfterSaveMe";

// Asked anew at each use instead of being kept, because a runner may be gone after a wait for a
// payment or video; it is null then.
static RunnerPawnExtension* Runner() { return IRunnerGameLifetime::ActiveInstancePawn(); }

void SaveMePopup::Describe(TypeBuilder<SaveMePopup>& type) {
  type.Base<UIView>()
      .Field("Tooltip", &SaveMePopup::Tooltip_)
      .Field("TitleText", &SaveMePopup::TitleText_)
      .Field("DescriptionText", &SaveMePopup::DescriptionText_)
      .Field("ScoreText", &SaveMePopup::ScoreText_)
      .Field("ScoreMultiplierText", &SaveMePopup::ScoreMultiplierText_)
      .Field("ReviveCountText", &SaveMePopup::ReviveCountText_)
      .Field("ReviveCoin", &SaveMePopup::ReviveCoin_)
      .Field("TimerContainer", &SaveMePopup::TimerContainer_)
      .Field("TimerFill", &SaveMePopup::TimerFill_)
      .Field("AdButton", &SaveMePopup::AdButton_)
      .Field("ReviveButton", &SaveMePopup::ReviveButton_)
      .Field("EndRunButton", &SaveMePopup::EndRunButton_)
      .Field("AdText", &SaveMePopup::AdText_)
      .Field("AdPerkReward", &SaveMePopup::AdPerkReward_)
      .Field("ContextualGoal", &SaveMePopup::ContextualGoal_)
      .Field("GoalIcon", &SaveMePopup::GoalIcon_)
      .Field("QuestsData", &SaveMePopup::QuestsData_)
      .Field("GoalTitle", &SaveMePopup::GoalTitle_)
      .Field("GoalProgress", &SaveMePopup::GoalProgress_)
      .Field("GoalFill", &SaveMePopup::GoalFill_)
      .Field("ActivePerks", &SaveMePopup::ActivePerks_)
      .Field("ModelRoot", &SaveMePopup::ModelRoot_)
      .Operation("UseRevive", &SaveMePopup::OnUseRevivePressed)
      .Operation("WatchVideo", &SaveMePopup::ReviveForVideo)
      .Operation("EndRun", &SaveMePopup::ExitRun)
      .Field("OnSaveMeStart", &SaveMePopup::OnSaveMeStart)
      .Field("OnSaveMeCountDownStart", &SaveMePopup::OnSaveMeCountDownStart)
      .Field("OnSaveMeEnds", &SaveMePopup::OnSaveMeEnds);
}

// ---- contents ----

void SaveMePopup::Initialize(Powers activePowers, TaskSource<ReviveAnswer> answer) {
  activePowers_ = std::move(activePowers);
  answer_ = std::move(answer);
  // Held until OnDisable, which also takes it as the sign that Initialize has run.
  pause_.emplace();
  PartOf<CanvasGroup>(Owner()).SetAlpha(0);  // shown views fade from where they are
  // The player has already seen the death animation.
  IRunnerGameLifetime::ActiveInstance()->SkipDeathAnimationWait = true;
  // A failed display has to end the wait as a dismissed one does, because ExitRun gives no answer
  // itself once an interstitial has been started.
  Ads::Find()->OnInterstitialDismissed.Add(this, &SaveMePopup::OnInterstitialOver);
  Ads::Find()->OnInterstitialDisplayFailed.Add(this, &SaveMePopup::OnInterstitialOver);

  const EndOfRunConfig& config = EndOfRunConfig::Current();
  TitleText_->SetText(texts->Find(config.SaveMeTitle()));
  ScoreText_->SetText(Format("{0:N0}", Runner()->GetScore()));
  // Rounds down, so 2.7 is shown as 2.
  const int multiplier = FloorToInt(Runner()->GetScoreMultiplier());  // a whole number, as on the run's display
  ScoreMultiplierText_->SetText(Format("<size=70%>x</size>{0}", multiplier));
  timeRemaining_ = static_cast<float>(config.SaveMeTimerDuration());
  TimerFill_->SetFillAmount(1);
  // A duration of 0 means no countdown: the timer is hidden and the popup waits for the player.
  // OnUpdate then never gets to its division by the duration.
  isTimerRunning_ = timeRemaining_ > 0;
  TimerContainer_->SetActive(isTimerRunning_);
  ShowRunner();
  SetupOffers();
  SetupContextualGoal();
  OnSaveMeStart();
}

// A new body of the chosen runner, because a copy of the fallen one would keep lying. It gets up behind the panel. The
// fallen one would be seen beside it where the Gharrow has caught him.
void SaveMePopup::ShowRunner() {
  SceneObject& body = ShowChosenRunner(*ModelRoot_);
  constexpr float OutOfSight = 900;  // canvas units
  const Vec3 place = body.LocalPosition();
  body.SetLocalPosition(place - Up * OutOfSight);
  // Unscaled, like the other tweens here, so that it runs although the popup holds a pause.
  MoveLocalTo(body, place, 0.35f).SetDelay(0.15f).SetEase(Ease::OutCubic).SetUnscaled();
  fallen_ = &Runner()->BodyWrapper()->Owner();
  // Remembered before the body shrinks, because End has to give it back to a revived runner.
  fallenScale_ = fallen_->LocalScale();
  ScaleTo(*fallen_, 0, 0).SetDelay(0.25f).SetUnscaled();  // once the panel has faded in
}

std::string SaveMePopup::AdviceAfter(std::string_view causeOfDeath) {
  // Freezing goes before the recorded cause. An empty result means that there is no advice, and
  // SetupOffers then adds no second line.
  if (Runner()->DiedFrozen()) return texts->Find("SaveMe_Ice");
  const bool fellIntoHole = causeOfDeath == "Gap" || causeOfDeath == "Spikes";
  return fellIntoHole ? texts->Find("SaveMe_Hole") : "";
}

void SaveMePopup::SetupOffers() {
  // This method runs at the opening and again after a refused coin, so each element has to be set
  // both ways, shown and hidden.
  ways_ = ReviveOffer().WaysAfter(Runner()->TimesRevivedFree, Runner()->TimesRevivedWithAd);
  AdButton_->Owner().SetActive(ways_.ForVideo);
  const bool isReady = ways_.ForVideo && Ads::Find()->IsRewardedAdReady();
  if (!isReady) adPerk_.reset();
  // Draws a perk only if none is held. A second call thus keeps the perk that the player has
  // already seen, as long as a video is ready.
  if (isReady && !adPerk_) adPerk_ = PerkForVideo::Find(EndOfRunConfig::Current().GetRandomAdRevivePerkReward());
  AdPerkReward_->Owner().SetActive(adPerk_.has_value());
  AdText_->SetText(adPerk_ ? Format(texts->Find("SaveMe_With"), texts->Find(adPerk_->Perk->Id()))
                           : texts->Find("SaveMe_Video"));
  if (adPerk_) AdPerkReward_->Initialize(*adPerk_->Perk, Tooltip_.Get());

  // A free revival goes before a paid one: while it is left, the same button shows no price and no
  // coin.
  const bool costsCoin = !ways_.Free && ways_.Coins > 0;
  ReviveButton_->Owner().SetActive(ways_.Free || costsCoin);
  ReviveCountText_->SetText(ways_.Free ? texts->Find("UI_SaveMe_FreeReviveButton") : Format("Use {0}/1", ways_.Coins));
  ReviveCoin_->SetActive(costsCoin);
  // Golden is what costs nothing, and a Second Chance only without that. A run far below the best is not worth one.
  const int score = Services().Resolve<ScoreKeeper>().CurrentScore;
  // With a best of 10,000, a score of 5,000 is worth a coin and 4,999 is not.
  const bool isWorthCoin = costsCoin && score >= HighScore.Get(score) / 2;
  // The first case that holds wins: free, then a ready video, then a coin worth spending. If none
  // holds, no button is golden, and the end button answers to Enter.
  const Ref<Button> best = ways_.Free    ? ReviveButton_
                           : isReady     ? AdButton_
                           : isWorthCoin ? ReviveButton_
                                         : EndRunButton_;
  LookGolden(*ReviveButton_, best == ReviveButton_);
  // The button is also shown while no video is ready; it then looks so, and ReviveForVideo
  // explains it with a tooltip.
  LookReady(*AdButton_, isReady);
  LookGolden(*AdButton_, best == AdButton_);
  PartOf<PressedByEnter>(EndRunButton_->Owner()).SetEnabled(best == EndRunButton_);
  const std::string advice = AdviceAfter(IRunnerGameLifetime::ActiveInstance()->RunnerLastCauseOfDeath());
  const std::string words = costsCoin ? Format(texts->Find(isReady ? "SaveMe_VideoOrCoin" : "SaveMe_Coin"), ways_.Coins)
                                      : texts->Find("SaveMe_Description");
  DescriptionText_->SetText(advice.empty() ? words : words + "<br>" + advice);
  // If the player cannot be revived at all, the advice disappears with the description.
  DescriptionText_->Owner().SetActive(ways_.Any());
}

void SaveMePopup::SetupContextualGoal() {
  const EndOfRunConfig& config = EndOfRunConfig::Current();
  std::optional<Goal> goal;
  // A forced goal replaces the whole list, but still has to pass GoalFor.
  if (config.DebugForceContextualBeg != ContextualBegGoal::Unknown) {
    goal = GoalFor({.goal = config.DebugForceContextualBeg, .priority = 1});
  } else {
    const ContextualBegEntry* otherwise = nullptr;  // the entry with priority 0, used if no other applies
    for (const ContextualBegEntry& entry : config.ContextualBegPriority()) {
      // Entries are tried in the order of the list, and the first that yields a goal wins; their
      // priorities are not compared with each other. The loop runs on after a hit, but then calls
      // GoalFor no more. Of several entries with priority 0 the last one counts.
      if (entry.priority == 0) {
        otherwise = &entry;
      } else if (!goal) {
        goal = GoalFor(entry);
      }
    }
    if (!goal && otherwise) goal = GoalFor(*otherwise);
  }
  const bool isPerks = goal && goal->IsPerks;
  // Perks have a row of their own, so at most one of the two panels is shown, and neither without
  // a goal.
  ContextualGoal_->SetActive(goal && !isPerks);
  ActivePerks_->Owner().SetActive(isPerks);
  if (isPerks) {
    const std::string names = ActivePerks_->Initialize(activePowers_, Tooltip_.Get());
    return PartOf<Label>(*ActivePerks_->Owner().Child("Names"))
        .SetText(texts->Find("UI_ContextualBegTitle_ActivePerks") + " " + names);
  }
  if (!goal) return;
  GoalIcon_->SetSprite(goal->Icon);
  GoalTitle_->SetText(goal->Title);
  GoalProgress_->SetText(goal->Progress);
  GoalFill_->SetFillAmount(goal->Share);
}

// Nothing if the goal is reached, or too far away.
std::optional<SaveMePopup::Goal> SaveMePopup::GoalFor(const ContextualBegEntry& entry) const {
  // Perks have no progress to measure, so they skip the test of the share.
  if (entry.goal == ContextualBegGoal::ActivePerkIcons) return ActivePerksGoal();
  const std::optional<Goal> goal = Find(entry.goal);
  // With a percent of 0.8, a share of 0.79 is too far away, 0.8 and 0.95 are shown, and 1 is
  // reached.
  return goal && goal->Share >= entry.percent && goal->Share < 1 ? goal : std::nullopt;
}

std::optional<SaveMePopup::Goal> SaveMePopup::Find(ContextualBegGoal goal) const {
  // The two flags of QuestGoal are "in one run" and "is a deed"; achievements are the deeds. A
  // goal without a case yields nothing.
  switch (goal) {
    case ContextualBegGoal::HighScore: return HighScoreGoal();
    case ContextualBegGoal::AccountXPTilLevel: return AccountLevelGoal();
    case ContextualBegGoal::SingleRunQuests: return QuestGoal(true, false);
    case ContextualBegGoal::CumulativeQuests: return QuestGoal(false, false);
    case ContextualBegGoal::SingleRunAchievements: return QuestGoal(true, true);
    case ContextualBegGoal::CumulativeAchievements: return QuestGoal(false, true);
    default: return {};
  }
}

std::optional<SaveMePopup::Goal> SaveMePopup::QuestGoal(bool inOneRun, bool isDeed) const {
  // The quests nearest to their goal come first.
  for (const auto& [quest, gained] : Services().Resolve<Quests::DailyQuestsService>().TrackedByRun()) {
    // The first quest that fits is taken, whatever its share. If GoalFor finds it too far away, no
    // later one is tried, which relies on the order of the list.
    if (quest.IsCompleted() || Quests::CriterionOf(quest).SingleRun != inOneRun || Quests::IsDeed(quest) != isDeed)
      continue;
    return Goal{QuestsData_->GetIconFor(quest), Quests::GetDescription(quest), Quests::GetProgressText(quest),
                quest.GetNormalizedProgress()};
  }
  return {};
}

std::optional<SaveMePopup::Goal> SaveMePopup::HighScoreGoal() const {
  const int score = Services().Resolve<ScoreKeeper>().CurrentScore, best = HighScore.Get(score);
  return Goal{assets->Find<Sprite>("icons/crown"), texts->Find("UI_ContextualBegTitle_HighScore"),
              Format("{0:N0}", best), ShareOf(score, best)};
}

// Counts the experience that this run brings so far.
std::optional<SaveMePopup::Goal> SaveMePopup::AccountLevelGoal() {
  const auto& account = Services().Resolve<AccountLevel::AccountLevelService>();
  const auto way = account.ProgressToNextLevel();
  // No experience is needed for a further level, so there is no goal, and no share of zero to work
  // out.
  if (way.Needs <= 0) return {};
  // With 300 on the account and 120 from this run's distance, 420 count towards the level.
  const int has = way.Has + account.GetRunTotalExperienceFromDistance(IRunnerGameLifetime::CurrentRunMeters());
  return Goal{assets->Find<Sprite>("icons/experience"),
              Format(texts->Find("UI_ContextualBegTitle_AccountXPTilLevel"), way.Level + 1),
              Format("{0:N0}/<color=#ffbc00>{1:N0}</color>", has, way.Needs), ShareOf(has, way.Needs)};
}

std::optional<SaveMePopup::Goal> SaveMePopup::ActivePerksGoal() const {
  // Perks are recognised by the prefix of their row's name alone, so a row named otherwise never
  // brings up this goal.
  const bool any = std::ranges::any_of(activePowers_,
                                       [](const auto& power) { return power->Row().Name.starts_with("Power_Perk_"); });
  return any ? std::optional(Goal{.IsPerks = true}) : std::nullopt;
}

// ---- the countdown ----

void SaveMePopup::StopTimer() {
  // Only the countdown ends, and nothing but Initialize starts one; the popup stays open for an
  // answer.
  isTimerRunning_ = false;
  FadeTo(PartOf<CanvasGroup>(*TimerContainer_), 0, 0.2f).SetUnscaled();  // keeps its room, so that no button moves
}

void SaveMePopup::OnUpdate() {
  UIView::OnUpdate();
  // The countdown rests during a payment or a video, so it cannot end the run while the player is
  // paying for its continuation.
  if (!isTimerRunning_ || isPaying_) return;
  // Cut off at 0, which makes the exact comparison below work: 0.01 seconds less a frame of 0.016
  // gives 0, not a negative rest.
  timeRemaining_ = std::max(timeRemaining_ - Time::UnscaledDelta(), 0.f);
  TimerFill_->SetFillAmount(timeRemaining_ / static_cast<float>(EndOfRunConfig::Current().SaveMeTimerDuration()));
  if (timeRemaining_ == 0) ExitRun();
}

// ---- answers ----

void SaveMePopup::OnUseRevivePressed() {
  if (!ways_.Free) {
    ReviveForCoin();
    return;
  }
  // Counted before Revive, because its event reports the total number of revivals. The coin and
  // the video do the same.
  ++Runner()->TimesRevivedFree;
  Revive("Free");
}

Task<> SaveMePopup::ReviveForCoin() {
  // Lives until the coroutine ends, by whichever return, and so covers the whole wait.
  const Busy paying(isPaying_);
  const std::optional<bool> answer = co_await Try(*this, ReviveOffer::SpendReviveCoin(payment_));
  RunnerPawn* const runner = Runner();
  // The answer has three states: true revives, false has the offers drawn up anew, and an empty
  // one leaves them as they are.
  if (!answer.value_or(false) || !runner) {
    if (answer) SetupOffers();  // without an answer the coin may be paid: the button stays, to try again
    co_return;
  }
  ++runner->TimesRevivedWithCurrency;
  Revive("Revive Coins", 1);
}

// Some perks give a heart, which a fallen runner would not get.
static Routine ActivateOnceUp(RunnerPawnExtension& runner, std::shared_ptr<Power> perk) {
  // The perk is a parameter by value, so this routine keeps its own share of it after the popup
  // has gone.
  co_await Until([&runner] { return !runner.Health().IsDead(); });
  runner.ActivatePower(perk);
}

// A video that was closed before its end can be started again.
Task<> SaveMePopup::ReviveForVideo() {
  // No video starts during a payment, or once the player is on his way out.
  if (isPaying_ || isLeaving_) co_return;
  if (!Ads::OffersVideo(RevivePlacement)) {
    const SceneObject& button = AdButton_->Owner();
    co_return Tooltip_->Show(Vec2(button.Position()), texts->Find("UI_SaveMe_NoAdsTooltip"), {});
  }
  const Busy paying(isPaying_);
  const bool isEarned = co_await Ads::WatchVideo(std::string(RevivePlacement));
  RunnerPawnExtension* const runner = Runner();
  if (!isEarned || !runner) co_return;
  ++runner->TimesRevivedWithAd;
  // Started on the runner and not on the popup, which closes before he is up again.
  if (adPerk_) runner->StartRoutine(ActivateOnceUp(*runner, adPerk_->PerkPower));
  Revive("Ad");
}

void SaveMePopup::Revive(const char* paidBy, int reviveCoins) {
  // Logged before End, since whoever waits for the answer may change the runner and his run from
  // then on.
  LogRevive(paidBy, reviveCoins);
  OnSaveMeCountDownStart();
  End(ReviveAnswer::Revived);
}

void SaveMePopup::LogRevive(const char* paidBy, int reviveCoins) {
  Analytics::SaveMeEvent event;
  event.RunId = Analytics::RunIDController::CurrentRunID();
  event.ReviveType = paidBy;
  event.Cost = reviveCoins;
  const RunnerGameLifetime& run = *RunnerGameLifetime::Active();
  event.Map = RunnerGameLifetime::GetSegmentNameFromTrackSegment(run.GetLastTrackSegmentPlayerWasOn().Get());
  event.Distance = Runner()->TotalDistanceRan();
  event.ResurrectCount = Runner()->TotalTimesRevived();
  event.PlayerLevel = VNTPlayerData::Instance()->PlayerLevel;
  event.CharacterId = VNTPlayerData::Instance()->CurrentRunnerId();
  event.DeathReason = run.RunnerLastCauseOfDeath();
  event.LogEvent();
}

void SaveMePopup::ExitRun() {
  // The end button and the countdown can both get here; only the first call goes on, and the flag
  // is never cleared.
  if (std::exchange(isLeaving_, true)) return;
  isTimerRunning_ = false;
  // The popup may stay open behind an interstitial, and no button may revive a runner whose run is
  // being ended.
  PartOf<CanvasGroup>(Owner()).SetInteractable(false);
  // If an interstitial is shown, the answer waits for OnInterstitialOver; otherwise it is given at
  // once.
  if (!Ads::Find()->ShowInterstitial(ExitPlacement)) End(ReviveAnswer::Declined);
}

void SaveMePopup::OnInterstitialOver(std::string_view placement) {
  // The events report other placements, too, and those must not end this run.
  if (placement == ExitPlacement && isLeaving_) End(ReviveAnswer::Declined);
}

void SaveMePopup::End(ReviveAnswer answer) {
  isTimerRunning_ = false;
  answer_->Set(answer);  // only the first answer counts
  ModelRoot_->SetActive(false);  // does not fade with the popup, and would be a second runner on the road
  // An answer within the first 0.25 seconds comes before the delayed shrinking, which would
  // otherwise still make the revived runner vanish.
  KillTweens(*fallen_);
  fallen_->SetLocalScale(fallenScale_);
  Close();
}

void SaveMePopup::OnDisable() {
  // Empty if the popup was never initialized or has been disabled before, so the steps below run
  // once for each Initialize.
  if (!pause_) return;
  // A popup that goes away without a choice still has to answer, or its caller would wait on.
  answer_->Set(ReviveAnswer::Declined);  // ignored if the player has answered
  pause_.reset();
  // The run may already be gone when the popup is disabled.
  if (auto* const run = IRunnerGameLifetime::ActiveInstance()) run->SkipDeathAnimationWait = false;
  OnSaveMeEnds();
}

}  // namespace Vantor::UI
