/*
 * Adds coins to the run's total from three sources: coins picked up, a timed payment, and a
 * payment per number of beaten enemies. Picked-up coins are paid at once and extend a chain, which
 * pays its bonus when its meter runs out. The other two go through Give, which gathers them in
 * owed_ until PayOwed moves them to the total. OnUpdate drives the chain and the timer, and
 * OnDisable settles what is still open.
 */
#include "game/run/coins/get_runner_pawn_collected_coins.h"

#include <algorithm>
#include <utility>

#include "engine/loop/time.h"
#include "framework/objects/part_of.h"
#include "game/game_state.h"
#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/events/runner_pawn_states_handler.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

static void Pay(int coins) {
  // Without a game state the coins are dropped.
  if (GameState* const run = GameState::Instance()) {
    run->SetCurrentRunCollectedCoins(run->CurrentRunCollectedCoins() + coins);
  }
}

void CollectCoinsSettings::Describe(TypeBuilder<CollectCoinsSettings>& type) {
  type.Base<ModifiableOperationsProvider>()
      .Field("WindowOfOpportunity", &CollectCoinsSettings::WindowOfOpportunity)
      .Field("TimeInterval", &CollectCoinsSettings::TimeInterval)
      .Field("CoinAmount", &CollectCoinsSettings::CoinAmount);
}

void GetRunnerPawnCollectedCoins::Describe(TypeBuilder<GetRunnerPawnCollectedCoins>& type) {
  type.Field("CoinsSettings", &GetRunnerPawnCollectedCoins::CoinsSettings_);
}

void GetRunnerPawnCollectedCoins::OnCreate() {
  if (!CoinsSettings_) return;
  window_ = CoinsSettings_->WindowOfOpportunity;
  AddCoinsPerTimeByGear(CoinsSettings_->TimeInterval.BaseValue, CoinsSettings_->CoinAmount.BaseValue);
}

void GetRunnerPawnCollectedCoins::SubscribeToPowerModifications(ActivePowers& powers) {
  if (!CoinsSettings_) return;
  operations_.emplace(*CoinsSettings_);
  const auto follow = [this](const ModifiableAttributeConfiguration& start, float& value) {
    const auto number = operations_->GenerateOperationTarget(start);
    // The listener writes straight into the member, so a change counts from the next CountTime on
    // and replaces what AddCoinsPerTimeByGear set.
    number->ValueUpdated.Add(this, [&value, &now = number->Value()] { value = now; });
  };
  follow(CoinsSettings_->TimeInterval, interval_);
  follow(CoinsSettings_->CoinAmount, amount_);
  powers.ForwardExternalModifiers(this, *operations_);
}

// ---- chains ----

void GetRunnerPawnCollectedCoins::AddToCollectedCoins(int coinValue) {
  Pay(coinValue);
  // Counts coins, not their value: a coin worth 5 still lengthens the chain by 1.
  ++coinsInChain_;
  meter_ = window_;
}

void GetRunnerPawnCollectedCoins::OnUpdate() {
  CountChain();
  CountTime();
}

void GetRunnerPawnCollectedCoins::OnDisable() {
  EndChain();
  PayOwed();
}

void GetRunnerPawnCollectedCoins::CountChain() {
  // Also keeps the division below away from a meter that has run out.
  if (coinsInChain_ == 0) return;
  meter_ -= Time::Delta() / meter_;  // falls faster as it nears 0
  if (meter_ <= 0) EndChain();
}

void GetRunnerPawnCollectedCoins::EndChain() {
  // Reset before the bonus is checked, so that the chain ends even if it pays nothing.
  const int coins = std::exchange(coinsInChain_, 0);
  if (coins == 0 || CoinsIncreasePercentage <= 0) return;
  // Rounds down but pays at least 1: at 10 percent, 35 coins give 3 and 7 coins give 1.
  Pay(std::max(coins * CoinsIncreasePercentage / 100, 1));
}

// ---- coins from gear ----

void GetRunnerPawnCollectedCoins::AddCoinsPerTimeByGear(float timeInterval, float coinsAmount) {
  interval_ = timeInterval;
  amount_ = coinsAmount;
}

void GetRunnerPawnCollectedCoins::AddCoinsPerEnemyKilledByGear(int enemiesKilled, int coinsAmount) {
  enemiesInterval_ = enemiesKilled;
  coinsForEnemies_ = coinsAmount;
  enemies_ = 0;
}

void GetRunnerPawnCollectedCoins::CountTime() {
  constexpr float PetIsEarlier = 2;  // seconds between the pet's move and the payment
  const auto* const runner = Owner().Find<RunnerPawnExtension>();
  if (interval_ <= 0 || !runner || !runner->RunStarted()) return;
  passed_ += Time::Delta();
  // With an interval of 10 the pet moves at 8 seconds and the coins come at 10; the flag keeps it
  // from moving again in between.
  if (passed_ >= interval_ - PetIsEarlier && !std::exchange(petHasMoved_, true)) MovePet();
  if (passed_ < interval_) return;
  passed_ = 0;
  petHasMoved_ = false;
  Give(static_cast<int>(amount_));
}

void GetRunnerPawnCollectedCoins::EnemyKilled() {
  // With an interval of 3, each third kill pays and the count starts over.
  if (enemiesInterval_ <= 0 || ++enemies_ < enemiesInterval_) return;
  enemies_ = 0;
  Give(coinsForEnemies_);
  MovePet();
}

void GetRunnerPawnCollectedCoins::Give(int coins) {
  auto& runner = PartOf<RunnerPawnExtension>(Owner());
  runner.OnGrantExtraCoins();
  runner.FXPack->PlayExtraCoins(coins);
  IRunnerGameLifetime::ActiveInstance()->ShowCoinBonus();
  owed_ += coins;
  if (GameState::Instance()->IsFirstRun) return PayOwed();
  StartRoutine(PayOwedSoon());
}

Routine GetRunnerPawnCollectedCoins::PayOwedSoon() {
  co_await Seconds(0.6);
  PayOwed();
}

// Grants within the delay add up, and the first routine to wake pays them all; a later one finds 0
// and does nothing.
void GetRunnerPawnCollectedCoins::PayOwed() {
  if (owed_ > 0) Pay(std::exchange(owed_, 0));
}

void GetRunnerPawnCollectedCoins::MovePet() {
  if (auto* const moves = Owner().Find<RunnerPawnStatesHandler>()) moves->TryPlayActionAnimBackPackPet();
}

}  // namespace Vantor
