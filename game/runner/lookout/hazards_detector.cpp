/*
 * Gathers the puddles that enter the trigger and switches them together between coins and hazards
 * in a timed loop. ChangingHazards stores the settings, activates the object and starts TakeTurns.
 * While that routine runs, OnTriggerEnter adds puddles to puddles_, and a puddle stays there until
 * its Disabled event calls Forget. TakeTurns sets currentState_ before it switches the puddles,
 * and OnTriggerEnter reads it to bring a newcomer into step with the rest.
 */
#include "game/runner/lookout/hazards_detector.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

void HazardsDetector::Describe(TypeBuilder<HazardsDetector>& type) {
  type.Field("CoinsAmount", &HazardsDetector::CoinsAmount_)
      .Field("CoinPrefab", &HazardsDetector::CoinPrefab_)
      .Field("ChangingHazardsDuration", &HazardsDetector::ChangingHazardsDuration_)
      .Field("ChangingHazardsCooldown", &HazardsDetector::ChangingHazardsCooldown_)
      .Field("ChangingHazardsWarningPercent", &HazardsDetector::ChangingHazardsWarningPercent_)
      .Field("PrintDebugLogs", &HazardsDetector::PrintDebugLogs_)
      .Field("TimersScriptable", &HazardsDetector::TimersScriptable_);
}

// The template can be defined here rather than in the header because it is private and used only
// by the methods below. Text is formatted only if the flag is on, but the arguments are evaluated
// either way.
template <class... T>
void HazardsDetector::DebugLog(std::string_view text, const T&... values) const {
  if (PrintDebugLogs_) Log(Format(text, values...), this);
}

void HazardsDetector::ChangingHazards(HazardFlags::Hazards hazards, float cooldown, float duration, int coinsAmount) {
  // Kinds of hazard add up over several calls, while the three numbers replace the earlier ones.
  hazards_.AddHazard(hazards);
  ChangingHazardsCooldown_ = cooldown;
  ChangingHazardsDuration_ = duration;
  CoinsAmount_ = coinsAmount;
  DebugLog("<color=lime> Enable ChangingHazards </color> Types: {0} Cooldown: {1} Duration: {2} Couns: {3}", hazards,
           cooldown, duration, coinsAmount);
  Owner().SetActive(true);
  // Puddles still listed from an earlier call get coins by the new amount, before TakeTurns shows
  // them.
  for (const Ref<FX_PoisonCoinsHelper>& puddle : puddles_) SpawnCoins(*puddle);
  StartRoutine(turns_, TakeTurns());
}

void HazardsDetector::ForceChangingHazards() {
  // All is a bit of its own (8) that makes ContainsHazards accept every kind, so the Poison added
  // by the next call changes nothing. The turns are 6 seconds of coins and 4 of hazards.
  hazards_.AddHazard(HazardFlags::All);
  ChangingHazards(HazardFlags::Poison, 4, 6, 3);
}

Routine HazardsDetector::TakeTurns() {
  using Timers = AbilityTimersScriptable;
  using enum Timers::TimerState;
  const auto timer = TimersScriptable_->AddTimer(Timers::AbilityTimerType::ChangingHazards);
  // Worked out once for the whole routine. With 7 seconds and a share of 0.1, the coins show for
  // 6.3 seconds without a warning and for 0.7 seconds with one.
  const float warningShare = ChangingHazardsWarningPercent_, warning = ChangingHazardsDuration_ * warningShare;
  DebugLog("<color=green>Start Changing Hazards Timer</color>");
  for (;;) {
    currentState_ = CurrentState::ChangingHazards;
    ReplaceHazardForCoins(true);
    DebugLog("<color=cyan> - 01 - ChangingHazards Active, Disable Puddle Hazards, will wait: </color> {0}",
             ChangingHazardsDuration_ - warning);
    co_await Timers::RunPhase(timer, Active, ChangingHazardsDuration_ - warning, 1, warningShare);
    currentState_ = CurrentState::Warning;
    WarnPuddleHazardCoins(true);
    DebugLog("<color=cyan> - 02 - Warning Puddles, will wait: </color> {0}", warning);
    // The timer stays Active, and the last two arguments go on where the phase before ended: 1 to
    // 0.1, then 0.1 to 0. The cooldown takes them from 0 back to 1.
    co_await Timers::RunPhase(timer, Active, warning, warningShare, 0);
    currentState_ = CurrentState::CoolDown;
    // The warning is switched off before the hazards return, so that it does not last into the
    // cooldown.
    WarnPuddleHazardCoins(false);
    ReplaceHazardForCoins(false);
    DebugLog("<color=cyan> - 03 - ChangingHazards Disabled, Warn Puddles Disabled, will wait: </color> {0}",
             ChangingHazardsCooldown_);
    co_await Timers::RunPhase(timer, Cooldown, ChangingHazardsCooldown_, 0, 1);
  }
}

void HazardsDetector::WarnPuddleHazardCoins(bool warning) {
  DebugLog("<color=green> Warn Puddle Hazards </color> {0}", warning);
  EachPuddle(&FX_PoisonCoinsHelper::SetCoinsWarningActive, warning);
}

void HazardsDetector::ReplaceHazardForCoins(bool coins) {
  DebugLog("<color=green> Replace Hazard for Coins </color> {0}", coins);
  EachPuddle(&FX_PoisonCoinsHelper::ReplaceHazardForCoins, coins);
}

void HazardsDetector::EachPuddle(void (FX_PoisonCoinsHelper::*call)(bool), bool on) {
  for (const Ref<FX_PoisonCoinsHelper>& puddle : puddles_) ((*puddle).*call)(on);
}

void HazardsDetector::SpawnCoins(FX_PoisonCoinsHelper& puddle) {
  // Without a runner no coins are spawned, though the callers still switch the puddle.
  if (IRunnerPawn* const runner = FindRunner()) puddle.SpawnCoins(*runner, *CoinPrefab_, CoinsAmount_);
}

void HazardsDetector::OnTriggerEnter(Collider& other) {
  auto* const obstacle = other.Owner().FindInChildren<Obstacle>();
  auto* const puddle = other.Owner().FindInChildren<FX_PoisonCoinsHelper>();
  // The count stops a puddle with several colliders, or one that comes back into reach, from being
  // listed and listened to twice.
  if (!turns_.Running() || !obstacle || !puddle || std::ranges::count(puddles_, Ref(puddle))) return;
  DebugLog("<color=green>Obstacle </color> {0}", obstacle->Name());
  const std::optional<Damage>& damage = obstacle->Traits().CollisionDamage;
  const HazardTypes hazard = damage ? ElementalDamageHelper::GetElement(*damage) : HazardTypes::Hearts;
  if (!hazards_.ContainsHazards(HazardFlags::Convert(hazard))) {
    DebugLog("<color=orange> Obstacle doesn't contains Flags </color> {0}", hazard);
    return DebugLog("<color=green>Not Hazard</color>");
  }
  DebugLog("<color=green> Hazard contains Flags </color> {0}", hazard);

  puddles_.emplace_back(puddle);
  puddle->Disabled.Add(this, &HazardsDetector::Forget);
  SpawnCoins(*puddle);
  // Both ChangingHazards and Warning are coin phases, so only a puddle that arrives in the
  // cooldown starts as a hazard. It changes with the others at the next turn.
  const bool showsCoins = currentState_ != CurrentState::CoolDown;
  DebugLog("<color=green>Has Poison Helper, will send: </color> {0}", showsCoins);
  puddle->ReplaceHazardForCoins(showsCoins);
}

void HazardsDetector::Forget(FX_PoisonCoinsHelper& puddle) {
  DebugLog("<color=green>Removing Hazard </color> {0}", puddle.Name());
  // The listener goes together with the list entry. A puddle that is enabled again can then enter
  // anew without calling Forget twice.
  puddle.Disabled.RemoveOwner(this);
  std::erase(puddles_, Ref(&puddle));
}

}  // namespace Vantor
