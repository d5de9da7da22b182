/*
 * Offers the player a perk choice each time enough coins have filled a meter. OnStart creates the
 * meter and shares it through the service locator; Initialize then swaps in live settings, if
 * there are any, and waits for the runner. Every increase of the meter leads to
 * TryShowPerkChoiceMoment, and perkChoiceMomentQueued_ keeps further coins from starting a second
 * choice. When the choice is over, the next coin goal is set, the meter is emptied and the
 * configured powers are activated. Losing a heart spills the coins of a meter that isn't full.
 */
#include "game/perks/coin_meter_perk_choice_planner.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/perks_deck.h"
#include "game/powers/powers_table.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Perks {

void PerkMeterConfig::Describe(TypeBuilder<PerkMeterConfig>& type) {
  type.Field("CoinsRequired", &PerkMeterConfig::CoinsRequired)
      .Field("LimitedOccurence", &PerkMeterConfig::LimitedOccurence)
      .Field("OccurenceCount", &PerkMeterConfig::OccurenceCount)
      .Field("Powers", &PerkMeterConfig::Powers);
}

void CoinMeterPerkChoicePlanner::Describe(TypeBuilder<CoinMeterPerkChoicePlanner>& type) {
  type.Field("RelicEnemyPrefab", &CoinMeterPerkChoicePlanner::RelicEnemyPrefab_)
      .Field("Conductor", &CoinMeterPerkChoicePlanner::Conductor_)
      .Field("SpilledCoinsFX", &CoinMeterPerkChoicePlanner::SpilledCoinsFX_)
      .Field("Config", &CoinMeterPerkChoicePlanner::Config_);
}

void CoinMeterPerkChoicePlanner::OnStart() {
  // The settings and the reset count must be in place before the meter is created, because its
  // first goal is computed from both.
  current_ = Config_;
  auto& run = *IRunnerGameLifetime::ActiveInstance();
  run.PerkChoicesShown = 0;
  run.PerkChoiceMomentOver.Add(this, &CoinMeterPerkChoicePlanner::HandlePerkChoiceMomentCompleted);
  Conductor_->NothingToChoose.Add(this, [this] { perkChoiceMomentQueued_ = false; });  // the next coin tries again

  coinMeter_ = std::make_shared<CoinMeterController>(GetCoinsForNextPerkChoiceMoment());
  coinMeter_->OnFillIncrease.Add(this, &CoinMeterPerkChoicePlanner::TryShowPerkChoiceMoment);
  ServiceLocator& services = Services();
  // A meter left by an earlier planner makes way for this one.
  if (services.Contains<ICoinMeter>()) services.Unregister<ICoinMeter>();
  services.Register<ICoinMeter>(coinMeter_);
  StartRoutine(Initialize());
}

// Removes the meter only if it is still this planner's own; a later planner may have registered
// another in the meantime.
void CoinMeterPerkChoicePlanner::OnDestroy() {
  const auto* const meter = ServiceLocator::Find<ICoinMeter>();
  if (meter && meter == coinMeter_.get()) Services().Unregister<ICoinMeter>();
}

Routine CoinMeterPerkChoicePlanner::Initialize() {
  if (auto config = co_await FetchFlag<PerkMeterConfig>("RavAdod-PerkMeterConfig")) SetupConfig(std::move(*config));
  // Sets the goal again, since the one from OnStart was computed from the built-in settings.
  coinMeter_->SetCoinsToFillMeter(GetCoinsForNextPerkChoiceMoment());
  co_await Until([] { return IRunnerGameLifetime::ActiveInstancePawn() != nullptr; });
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  spilledCoins_ = &Instantiate(*SpilledCoinsFX_, &runner.Owner());
  // Subscribed last, because the handler uses spilledCoins_.
  runner.OnHeartLose.Add(this, &CoinMeterPerkChoicePlanner::HandlePawnLoseHeart);
}

// Only a missing list of coin goals is filled in from the built-in settings. The other fields
// count as they come, so an empty list of powers means that none are activated.
void CoinMeterPerkChoicePlanner::SetupConfig(PerkMeterConfig config) {
  if (config.CoinsRequired.empty()) config.CoinsRequired = Config_.CoinsRequired;
  current_ = std::move(config);
}

int CoinMeterPerkChoicePlanner::GetCoinsForNextPerkChoiceMoment() const {
  constexpr int Usual = 100;
  const std::vector<int>& coins = current_.CoinsRequired;
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const int shown = run ? run->PerkChoicesShown : 0;  // live data may come after the run
  // The last goal repeats once the list is used up: with {50, 80, 120}, the first choice costs 50
  // coins, the third 120 and the sixth 120 as well.
  return coins.empty() ? Usual : coins[std::clamp(shown, 0, static_cast<int>(coins.size()) - 1)];
}

bool CoinMeterPerkChoicePlanner::CanShowPerkChoiceMoment() const {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run || perkChoiceMomentQueued_ || run->InPerkChoiceMoment() || !coinMeter_->IsFull()) return false;
  if (current_.LimitedOccurence && run->PerkChoicesShown > current_.OccurenceCount) return false;
  return !run->ActivePawn()->Health().IsDead() && run->CurrentPerksDeck()->CanDraw();
}

void CoinMeterPerkChoicePlanner::TryShowPerkChoiceMoment() {
  if (!CanShowPerkChoiceMoment()) return;
  // Set before anything is shown, so that coins collected while the relic is on its way don't
  // start another choice. It is cleared when the moment is over or when there was nothing to
  // choose.
  perkChoiceMomentQueued_ = true;
  GameEventSystem::Report(GameEvents::CoinMeterFilled);
  if (RelicEnemyPrefab_) {
    Enemies::RelicPseudoEnemyBehaviour::SpawnRelicBehindPawn(*RelicEnemyPrefab_);
  } else {
    IRunnerGameLifetime::ShowPerkChoicePopup();
  }
}

void CoinMeterPerkChoicePlanner::HandlePerkChoiceMomentCompleted() {
  perkChoiceMomentQueued_ = false;
  // Counted before the goal is computed, which uses the count as its index: after the first choice
  // with {50, 80}, the count is 1 and the next goal 80.
  ++IRunnerGameLifetime::ActiveInstance()->PerkChoicesShown;
  coinMeter_->SetCoinsToFillMeter(GetCoinsForNextPerkChoiceMoment());
  coinMeter_->SetFillAmountToEmpty(false);
  StartRoutine(ActivatePowers());
}

Routine CoinMeterPerkChoicePlanner::ActivatePowers() {
  co_await EndOfFrame();  // the chosen perks come first: one may cost a heart, from which these powers may protect
  // Looked up after the wait, so that the pointers are current when they are used.
  const PowersTable* const table = PowersTable::Current();
  ActivePowers* const powers = IRunnerGameLifetime::ActivePowers();
  if (!table || !powers) co_return;
  for (const std::string& name : current_.Powers) {
    if (const PowersTableEntry* const row = table->GetEntryByName(name)) {
      Log(Format("got entry : {0}, {1}", row->Name, row->ID));
      powers->ActivatePower(Power::CreateFrom(*row));
    } else {
      // An unknown name is skipped, and the powers after it are still activated.
      LogError("The perk meter's settings name an unknown power '" + name + "'");
    }
  }
}

void CoinMeterPerkChoicePlanner::HandlePawnLoseHeart() {
  // A full meter has earned its choice, so a lost heart doesn't take it away.
  if (coinMeter_->IsFull()) return;
  // Kept to compare with the amount after emptying: only a real loss, say from 0.4 to 0, plays the
  // effect.
  const float had = coinMeter_->NormalizedMeterFillAmount();
  if (!coinMeter_->IsProtected()) IRunnerGameLifetime::ActiveInstancePawn()->Shields.ProtectCoins();
  coinMeter_->SetFillAmountToEmpty(true);
  if (coinMeter_->NormalizedMeterFillAmount() == had) return;  // the meter was empty or protected
  if (spilledCoins_->ReadyToPlay()) spilledCoins_->Play();
}

}  // namespace Vantor::Perks
