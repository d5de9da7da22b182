/*
 * Adds coins to the meter up to an optional cap and empties it, with a one-time protection that
 * can absorb damage.
 */
#include "game/coins/coin_meter_controller.h"

#include <algorithm>
#include <utility>

namespace Vantor {

float CoinMeterController::NormalizedMeterFillAmount() const {
  return static_cast<float>(fillAmount_) / static_cast<float>(std::max(maxFill_, 1));
}

void CoinMeterController::AddFillAmount(int amount) {
  // With Limit 0.5, a maximum of 100 and 40 coins held, adding 30 adds only 10. Above the cap the
  // result is negative and the next line drops it.
  if (Limit < 1) amount = std::min(amount, static_cast<int>(Limit * static_cast<float>(maxFill_)) - fillAmount_);
  if (amount <= 0) return;
  fillAmount_ += amount;
  OnFillIncrease();
}

void CoinMeterController::SetFillAmountToEmpty(bool fromDamage) {
  // Any emptying uses up the protection, even one without damage, which still clears the coins.
  const bool wasProtected = std::exchange(protected_, false);
  if (fromDamage && wasProtected) return;
  fillAmount_ = 0;
  if (fromDamage) OnDamageReceived();
}

}  // namespace Vantor
