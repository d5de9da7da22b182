#include "game/run/coins/get_runner_pawn_collected_coins.h"

#include <algorithm>
#include <utility>

#include "engine/loop/time.h"
#include "game/run/flow/game_state.h"

namespace Vantor {

static void Pay(int coins) {
  if (GameState* const run = GameState::Instance()) {
    run->SetCurrentRunCollectedCoins(run->CurrentRunCollectedCoins() + coins);
  }
}

void GetRunnerPawnCollectedCoins::Describe(TypeBuilder<GetRunnerPawnCollectedCoins>& type) {
  type.Field("WindowOfOpportunity", &GetRunnerPawnCollectedCoins::WindowOfOpportunity_);
}

void GetRunnerPawnCollectedCoins::AddToCollectedCoins(int coinValue) {
  Pay(coinValue);
  ++coinsInChain_;
  meter_ = WindowOfOpportunity_;
}

void GetRunnerPawnCollectedCoins::OnUpdate() {
  if (coinsInChain_ == 0) return;
  meter_ -= Time::Delta() / meter_;  // the emptier, the faster
  if (meter_ <= 0) EndChain();
}

void GetRunnerPawnCollectedCoins::EndChain() {
  const int coins = std::exchange(coinsInChain_, 0);
  if (coins > 0 && CoinsIncreasePercentage > 0) Pay(std::max(coins * CoinsIncreasePercentage / 100, 1));
}

}  // namespace Vantor
