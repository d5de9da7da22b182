#pragma once
#include <vector>

#include "game/coins/fx_poison_coins_helper.h"
#include "game/runner/lookout/hazard_flags.h"
#include "game/runner/powers/ability_timers_scriptable.h"

namespace Vantor {

// Turns the puddles ahead of the runner into coins for a while, then back into hazards, again and again. Moves with the
// runner; its trigger is how far it reaches.
class HazardsDetector final : public Component {
 public:
  static void Describe(TypeBuilder<HazardsDetector>& type);

  // Seconds as puddles, and as coins; the last of these warn.
  void ChangingHazards(HazardFlags::Hazards hazards, float cooldown, float duration, int coinsAmount);

  void ForceChangingHazards();  // of every kind, for developers
  void WarnPuddleHazardCoins(bool warning) { EachPuddle(&FX_PoisonCoinsHelper::SetCoinsWarningActive, warning); }
  void ReplaceHazardForCoins(bool coins) { EachPuddle(&FX_PoisonCoinsHelper::ReplaceHazardForCoins, coins); }

  void OnTriggerEnter(Collider& other) override;

 private:
  Routine TakeTurns();
  void SpawnCoins(FX_PoisonCoinsHelper& puddle);
  void EachPuddle(void (FX_PoisonCoinsHelper::*call)(bool), bool on);
  void Forget(FX_PoisonCoinsHelper& puddle);

  int CoinsAmount_ = 3;  // a puddle
  Ref<CoinPickup> CoinPrefab_;
  float ChangingHazardsDuration_ = 7, ChangingHazardsCooldown_ = 4;  // seconds
  float ChangingHazardsWarningPercent_ = 0.1f;  // 0 to 1 of the duration

  Ref<AbilityTimersScriptable> TimersScriptable_;  // timers for the run's display; may be null

  HazardFlags hazards_;
  bool showsCoins_ = false;
  std::vector<Ref<FX_PoisonCoinsHelper>> puddles_;  // within reach
  RoutineHandle turns_;
};

}  // namespace Vantor
