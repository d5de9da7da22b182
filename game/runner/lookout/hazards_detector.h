#pragma once
#include <vector>

#include "game/coins/fx_poison_coins_helper.h"
#include "game/runner/lookout/hazard_flags.h"
#include "game/runner/powers/ability_timers_scriptable.h"

namespace Vantor {

// Turns the puddles ahead of the runner into coins for some seconds and back into hazards, again and again. On an
// object that moves with the runner; its trigger collider is the reach.
class HazardsDetector final : public Component {
 public:
  static void Describe(TypeBuilder<HazardsDetector>& type);

  enum class CurrentState { Disabled, ChangingHazards, Warning, CoolDown };  // coins, coins that blink, hazards
  CurrentState State() const { return currentState_; }

  // Alternates between `duration` seconds with coins, which end with a warning, and `cooldown` seconds with hazards.
  void ChangingHazards(HazardFlags::Hazards hazards, float cooldown, float duration, int coinsAmount);

  void ForceChangingHazards();  // for tests: all hazards at once
  void WarnPuddleHazardCoins(bool warning);
  void ReplaceHazardForCoins(bool coins);

  void OnTriggerEnter(Collider& other) override;

 private:
  Routine TakeTurns();
  void SpawnCoins(FX_PoisonCoinsHelper& puddle);
  void EachPuddle(void (FX_PoisonCoinsHelper::*call)(bool), bool on);
  void Forget(FX_PoisonCoinsHelper& puddle);
  template <class... T>
  void DebugLog(std::string_view text, const T&... values) const;

  int CoinsAmount_ = 3;  // coins for each puddle
  Ref<CoinPickup> CoinPrefab_;
  float ChangingHazardsDuration_ = 7, ChangingHazardsCooldown_ = 4;  // seconds
  float ChangingHazardsWarningPercent_ = 0.1f;  // share of the duration in which the puddles warn, from 0 to 1
  bool PrintDebugLogs_ = false;  // for developers: logs each step
  Ref<AbilityTimersScriptable> TimersScriptable_;  // the run's display shows them

  HazardFlags hazards_;
  CurrentState currentState_ = CurrentState::Disabled;
  std::vector<Ref<FX_PoisonCoinsHelper>> puddles_;  // puddles that touch the trigger now
  RoutineHandle turns_;
};

}  // namespace Vantor
