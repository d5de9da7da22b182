/*
 * Holds the coin count, its target and a one-time protection flag; changing the target leaves the
 * count as it is, so the filled share shifts.
 */
#pragma once
#include "game/coin_meter.h"

namespace Vantor {

class CoinMeterController final : public ICoinMeter {
 public:
  explicit CoinMeterController(int coinsToFillMeter) : maxFill_(coinsToFillMeter) {}
  void SetCoinsToFillMeter(int coins) { maxFill_ = coins; }
  int MaxFill() const { return maxFill_; }
  int FillAmount() const { return fillAmount_; }  // coins; may exceed MaxFill

  float NormalizedMeterFillAmount() const override;
  void AddFillAmount(int amount) override;
  void SetFillAmountToEmpty(bool fromDamage) override;
  // Does not stack: two calls before the next emptying still protect only once.
  void SetSingleUseProtection() override { protected_ = true; }
  bool IsProtected() const { return protected_; }

 private:
  int maxFill_, fillAmount_ = 0;  // coins
  bool protected_ = false;
};

}  // namespace Vantor
