#include "game/run/popups/end_game_view.h"

#include <nlohmann/json.hpp>

#include "engine/animation/animator.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/purse/price_on_button.h"
#include "game/account/records/past_runs.h"
#include "game/account/wallet.h"
#include "game/ads/watch_video.h"
#include "game/analytics/ftue_named_step.h"
#include "game/analytics/progress_events.h"
#include "game/analytics/will_earn_currency_data.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/rewards/currencies_explosion_feedback.h"
#include "game/rewards/currency_tracker_ui.h"
#include "game/rewards/rewards_catalog.h"
#include "game/run/flow/end_of_run_config.h"
#include "game/season/battle_pass_service.h"
#include "game/season/screens/battle_pass_popups.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "services/backend/nakama_system.h"

namespace Vantor::UI {

static constexpr std::string_view CoinsPlacement = "RV_EORCoinMultiplier";

void EndGameView::Describe(TypeBuilder<EndGameView>& type) {
  type.Base<UIView>()
      .Field("Tooltip", &EndGameView::Tooltip_)
      .Field("TitleText", &EndGameView::TitleText_)
      .Field("AdviceText", &EndGameView::AdviceText_)
      .Field("ScoreText", &EndGameView::ScoreText_)
      .Field("BestText", &EndGameView::BestText_)
      .Field("DistanceText", &EndGameView::DistanceText_)
      .Field("EnemiesText", &EndGameView::EnemiesText_)
      .Field("AirTimeText", &EndGameView::AirTimeText_)
      .Field("PerksText", &EndGameView::PerksText_)
      .Field("HighScoreBadge", &EndGameView::HighScoreBadge_)
      .Field("SummaryPanel", &EndGameView::SummaryPanel_)
      .Field("Quests", &EndGameView::Quests_)
      .Field("RewardsGroup", &EndGameView::RewardsGroup_)
      .Field("RewardsContainer", &EndGameView::RewardsContainer_)
      .Field("CoinsRow", &EndGameView::CoinsRow_)
      .Field("ExperienceRow", &EndGameView::ExperienceRow_)
      .Field("NextLevelText", &EndGameView::NextLevelText_)
      .Field("LevelProgression", &EndGameView::LevelProgression_)
      .Field("Ticks", &EndGameView::Ticks_)
      .Field("MenuButton", &EndGameView::MenuButton_)
      .Field("CoinMultiplierButton", &EndGameView::CoinMultiplierButton_)
      .Field("SeasonButton", &EndGameView::SeasonButton_)
      .Field("LeastForOffers", &EndGameView::LeastForOffers_)
      .Field("OnEndGameStart", &EndGameView::OnEndGameStart)
      .Operation("TakeAll", &EndGameView::TakeAll)
      .Operation("FastForwardAnimation", &EndGameView::FastForwardAnimation)
      .Operation("WatchVideoForCoins", &EndGameView::OnCoinMultiplierClicked)
      .Operation("OfferSeason", &EndGameView::OfferSeason);
}

// ---- contents ----

// The result is already loaded while the former screen fades, and must not be seen yet.
void EndGameView::OnCreate() {
  UIView::OnCreate();
  PartOf<CanvasGroup>(Owner()).SetAlpha(0);
}

void EndGameView::Initialize(std::shared_ptr<const RunSummaryData> summary) {
  summary_ = std::move(summary);
  coins_ = summary_->Coins;
  experience_ = summary_->Experience;
  pause_.emplace();
  FillTexts();
  FillRewards();
  HoldPurses("coins", coins_);  // the purses keep their old amount until the coins fly in
  HoldPurses("xp", experience_.Total);
  StartRoutine(ending_, PlayEnding());
  OnEndGameStart();
}

// Null without a running season, or when the player has bought its premium track.
static const BattlePass::Pass* SeasonForSale() {
  const BattlePass::Pass* const pass = Services().Resolve<BattlePass::BattlePassService>().ActiveBattlePass();
  return pass && !pass->PremiumPurchased && BattlePass::BattlePassPurchasePopup::FindWare(*pass) ? pass : nullptr;
}

void EndGameView::FillTexts() {
  const EndOfRunConfig& config = EndOfRunConfig::Current();
  TitleText_->SetText(summary_->Title.empty() ? texts->Find(config.EndOfRunTitle()) : summary_->Title);
  AdviceText_->SetText(summary_->Advice);
  ScoreText_->SetText(Format("{0:N0}", summary_->Score));
  HighScoreBadge_->SetActive(summary_->IsHighScoreRun);
  BestText_->SetText(summary_->IsHighScoreRun ? texts->Find("EndOfRun_Record")
                                              : Format(texts->Find("EndOfRun_Best"), HighScore.Get(summary_->Score)));
  DistanceText_->SetText(Format("{0:N0}\u00a0m", summary_->DistanceRan));
  EnemiesText_->SetText(Format("{0}", summary_->EnemiesKilled));
  AirTimeText_->SetText(Format(texts->Find("EndOfRun_AirTime"), summary_->AirTime));
  PerksText_->SetText(Format("{0}", summary_->PerkAmount));

  CoinMultiplierButton_->SetWanted(config.AdCoinMultiplier() > 1 && summary_->Coins >= LeastForOffers_);
  const bool isVideoOffered = CoinMultiplierButton_->Owner().ActiveItself();
  CoinsRow_->SetValue(Format("{0:N0}", summary_->Coins));
  CoinsRow_->SetMultiplierValue(Format("<size=70%>x</size>{0}", config.AdCoinMultiplier()));
  CoinsRow_->SetTotalValue(summary_->Coins * config.AdCoinMultiplier());
  CoinsRow_->SetMultiplierEnabled(isVideoOffered);
  CoinsRow_->Owner().Child("Name")->SetActive(!isVideoOffered);
  ExperienceRow_->SetValue(Format("{0:N0}", summary_->BaseExperience));
  ShowExperience();
}

// The row shows what the season's premium track brings, also beside the button that sells the track.
void EndGameView::ShowExperience() {
  const RunSummaryData::Earned& more = summary_->ExperienceWithSeason;
  const bool isWorthIt = more.Total > experience_.Total && experience_.Total >= LeastForOffers_;
  const BattlePass::Pass* const season = isWorthIt ? SeasonForSale() : nullptr;
  if (season) SetPrice(*SeasonButton_, BattlePass::BattlePassPurchasePopup::FindWare(*season)->Cost);
  const RunSummaryData::Earned& shown = season ? more : experience_;
  const bool isMultiplied = shown.Total != summary_->BaseExperience;
  ExperienceRow_->SetMultiplierValue(Format("<size=70%>x</size>{0}", shown.Multiplier));
  ExperienceRow_->SetTotalValue(shown.Total);
  ExperienceRow_->SetMultiplierEnabled(isMultiplied);
  ExperienceRow_->Owner().Child("Name")->SetActive(!isMultiplied);
  SeasonButton_->Owner().SetActive(season != nullptr);
  NextLevelText_->SetText(season ? "" : WayToNextLevel());  // the button needs the room
}

void EndGameView::FillLevelBar() {
  const auto& levels = Services().Resolve<AccountLevel::AccountLevelService>();
  const int level = summary_->LevelBefore;
  LevelProgression_->EarnedXP = experience_.Total;
  LevelProgression_->CurrentXP = summary_->ExperienceBefore;
  LevelProgression_->CurrentLevel = level;
  LevelProgression_->PreviousLevelXPNeeded = levels.GetTotalXpNeededForLevel(level);
  LevelProgression_->CurrentLevelXPNeeded = levels.GetTotalXpNeededForLevel(level + 1);
  LevelProgression_->NextLevelXPNeeded = levels.GetTotalXpNeededForLevel(level + 2);
  LevelProgression_->StartAnimation();
}

void EndGameView::FillRewards() {
  SceneObject& sample = *RewardsContainer_->Child(0);
  for (const std::string& egg : summary_->PetEggs) {
    const auto shown = Rewards::RewardsCatalog::Instance().Get(egg);
    auto& icon = PartOf<PowerIconWithTooltip>(Instantiate(sample, RewardsContainer_.Get()));
    icon.Initialize(shown.Name, shown.Description, shown.Picture, Tooltip_.Get());
  }
  const int samples = RewardsContainer_->ChildCount() - static_cast<int>(summary_->PetEggs.size());
  for (int i = samples - 1; i >= 0; --i) Destroy(RewardsContainer_->Child(i));
}

// In three steps: the score, then the run's figures and finds, then coins and experience.
Routine EndGameView::PlayEnding() {
  SummaryPanel_->SetActive(false);
  Quests_->Owner().SetActive(false);
  RewardsGroup_->SetActive(false);
  CoinsRow_->Owner().SetActive(false);
  ExperienceRow_->Owner().SetActive(false);
  LevelProgression_->Owner().SetActive(false);
  co_await Wait(0.6f);
  ShowNext(*SummaryPanel_);
  co_await Wait(0.5f);
  if (Quests_->Show(summary_->OnMap)) {
    ShowNext(Quests_->Owner());
    co_await Wait(0.4f);
  }
  if (!summary_->PetEggs.empty()) co_await PlayRewardsAppearAnimation();
  ShowNext(CoinsRow_->Owner());
  if (experience_.Total == 0) co_return;
  co_await Wait(0.2f);
  ShowNext(ExperienceRow_->Owner());
  LevelProgression_->Owner().SetActive(true);
  FillLevelBar();
}

void EndGameView::ShowNext(SceneObject& line) {
  constexpr float WholeTone = 1.122f;
  line.SetActive(true);
  Ticks_->Play();
  Ticks_->Pitch *= WholeTone;
}

Routine EndGameView::Wait(float seconds) {
  for (float passed = 0; passed < seconds && !isTaken_; passed += speed_ * Time::UnscaledDelta()) co_await NextFrame();
}

Routine EndGameView::PlayRewardsAppearAnimation() {
  ShowNext(*RewardsGroup_);
  SceneObject& title = *RewardsGroup_->Child("Text");
  title.SetLocalScale(Vec3(0));
  ScaleTo(title, 1, 0.5f / speed_).SetEase(Ease::OutCubic).SetUnscaled();
  float delay = 0;
  RewardsContainer_->EachChild([&](SceneObject& egg) {
    egg.SetLocalScale(Vec3(0));
    ScaleTo(egg, 1, 0.3f / speed_).SetEase(Ease::OutQuint).SetDelay(delay / speed_).SetUnscaled();
    delay += 0.05f;
  });
  co_await Wait(delay + 0.3f);
  RewardsContainer_->EachChild([](SceneObject& egg) { KillTweens(egg, true); });  // Wait ends early in haste
}

// ---- a video for more coins ----

Task<> EndGameView::MultiplyCoinsForVideo() {
  if (isTaken_ || coins_ > summary_->Coins) co_return;
  // Its request id is the same for each video of this run, so that the coins are paid once.
  const Change more{.Currencies = {{"coins", summary_->Coins * (EndOfRunConfig::Current().AdCoinMultiplier() - 1)}},
                    .RequestId = "coins for a video " + Analytics::RunIDController::CurrentRunID()};
  // The network may report the video when the player has left the result already.
  const auto reward = [self = Ref(this), more] {
    if (self && !self->isTaken_) self->ShowMultipliedCoins();
    return Services().Resolve<NakamaSystem>().Prepare(more);
  };
  co_await Ads::WatchVideo(std::string(CoinsPlacement), reward);
}

void EndGameView::ShowMultipliedCoins() {
  coins_ = summary_->Coins * EndOfRunConfig::Current().AdCoinMultiplier();
  CoinMultiplierButton_->SetWanted(false);
  CoinsRow_->SetMultiplierEnabled(true);
  CoinsRow_->SetTotalValue(coins_);
  auto& celebration = PartOf<Animator>(CoinsRow_->Owner());
  celebration.Unscaled = true;  // the result pauses the game
  celebration.SetTrigger("UI_PostRun_x2RVvalue_Celebration");
}

// ---- the season's premium track ----

void EndGameView::OfferSeason() {
  const BattlePass::Pass* const pass = isTaken_ ? nullptr : SeasonForSale();
  if (!pass) return;
  using BattlePass::BattlePassPurchasePopup;
  Manager().Load<BattlePassPurchasePopup>(ViewId::BattlePassPurchasePopup,
                                          [self = Ref(this), pass = *pass](BattlePassPurchasePopup& popup) {
                                            popup.Setup(pass, Analytics::EconomyTransactionSource::RunEnd);
                                            if (self)
                                              popup.PremiumPurchased.Add(self.Get(), &EndGameView::OnSeasonPurchased);
                                          });
}

void EndGameView::OnSeasonPurchased() {
  if (isTaken_) return;
  const int before = std::exchange(experience_, summary_->ExperienceWithSeason).Total;
  Services().Resolve<IWallet>().AddCurrency("xp", experience_.Total - before);
  ShowExperience();
  FillLevelBar();
  Analytics::EndOfRunPurchaseEvent event;
  event.RunId = Analytics::RunIDController::CurrentRunID();
  event.LogEvent();
}

// ---- leaving ----

std::string EndGameView::WayToNextLevel() const {
  std::optional<int> left = summary_->ExperienceToNextLevel;
  if (!left) return "";
  *left -= experience_.Total - summary_->Experience.Total;
  return *left > 0 ? Format(texts->Find("EndOfRun_NextLevel"), *left) : texts->Find("EndOfRun_NewLevel");
}

void EndGameView::TakeAll() {
  if (!std::exchange(isTaken_, true)) StartRoutine(ShowFXAndClose());
}

void EndGameView::OnBackPressed() {
  isInHaste_ = true;
  TakeAll();
}

// The result stays as it is, because its last picture covers the hub until that is ready. On a slow device that takes
// seconds.
Routine EndGameView::ShowFXAndClose() {
  PartOf<CanvasGroup>(Owner()).SetInteractable(false);
  MenuButton_->SetInteractable(false);  // also greys it, which the group does not
  // In haste the rows are not there yet, from which coins and experience fly. An ending that fails holds up nobody.
  co_await Until([this] { return ending_.Done(); });
  ExperienceRow_->EndCounting();
  constexpr float ToLookOn = 2;  // seconds
  float delay = 0.5f;  // seconds; longer if coins or experience fly to their counters
  const auto letFly = [&](const char* currency, int amount, const Component& from) {
    if (amount == 0) return;
    LetEarningFly(currency, amount, from.Owner(), Analytics::EconomyTransactionSource::RunEnd);
    delay = ToLookOn;
  };
  letFly("xp", experience_.Total, *ExperienceRow_);
  letFly("coins", coins_, *CoinsRow_);
  do {
    co_await NextFrame();
    delay -= Time::UnscaledDelta();
  } while (delay > 0 && !isInHaste_);
  if (isInHaste_) EndFlight();
  pause_.reset();
  using FTUE::FTUENamedStep, FTUE::FtueStepNames, FTUE::FtueStepSequenceIds;
  const int runs = FinishedRuns();
  if (runs == 1) {
    FTUENamedStep::SendEvent(FtueStepNames::HitContinueEndFirstRun, FtueStepSequenceIds::FirstRunFTUESequence);
  }
  if (runs == 2) {
    FTUENamedStep::SendEvent(FtueStepNames::HitContinueEndSecondRun, FtueStepSequenceIds::SecondRunFTUESequence);
  }
  CloseButtonClicked();
}

// Icons in the air disappear, and the purses show at once what the player has.
void EndGameView::EndFlight() {
  for (auto* const icons : Owner().FindAllInChildren<Rewards::CurrenciesExplosionFeedback>()) icons->SetEnabled(false);
  for (auto* const purse : Owner().FindAllInChildren<Rewards::CurrencyTrackerUI>()) {
    purse->SetEnabled(false);
    purse->SetEnabled(true);
  }
}

}  // namespace Vantor::UI
