/*
 * Pays out coins, or fill for the coin meter, by formulas that are evaluated at activation. Both
 * effects act once and return no state, so nothing is taken back when the power ends. Coins need a
 * runner to receive them; the meter is a service and needs none.
 */
#include "game/runner/powers/coin_effects.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/coin_meter.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {

void GiveCoinsEffect::Describe(TypeBuilder<GiveCoinsEffect>& type) {
  type.Field("CoinsToGiveEquation", &GiveCoinsEffect::CoinsToGiveEquation_).Field("PlayFX", &GiveCoinsEffect::PlayFX_);
}

// Only a source that is a plain number, such as "10", gives a value here.
std::optional<int> GiveCoinsEffect::GetCoinsValue() const { return ParseNumber<int>(CoinsToGiveEquation_.Source()); }

std::shared_ptr<IGameEffectInstanceData> GiveCoinsEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                     const KeywordResolver& parameters) const {
  constexpr int Most = 10000;
  // Rounds down, then caps: 12.7 gives 12 coins, and 25000 gives 10000. Zero and negative results
  // give none.
  const int coins = std::min(FloorToInt(CoinsToGiveEquation_.Evaluate(parameters)), Most);
  if (coins <= 0) return nullptr;
  runner.AddCoinsToInventory(coins, PlayFX_);
  if (auto* const run = IRunnerGameLifetime::ActiveInstance(); run && PlayFX_) run->ShowCoinBonus();
  return nullptr;
}

void GiveCoinMeterFillEffect::Describe(TypeBuilder<GiveCoinMeterFillEffect>& type) {
  type.Field("ChargeToGiveEquation", &GiveCoinMeterFillEffect::ChargeToGiveEquation_);
}

std::shared_ptr<IGameEffectInstanceData> GiveCoinMeterFillEffect::Activate(Power&,
                                                                           const KeywordResolver& parameters) const {
  auto* const meter = ServiceLocator::Find<ICoinMeter>();
  // If no meter is registered, the formula isn't evaluated and nothing happens.
  if (meter) meter->AddFillAmount(FloorToInt(ChargeToGiveEquation_.Evaluate(parameters)));
  return nullptr;
}

}  // namespace Vantor::Powers
