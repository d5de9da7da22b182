/*
 * Lets a power change the runner's speed, the score and the danger level by a formula. Each effect
 * acts once, on activation: it evaluates its formula, mostly with the current value as input, and
 * passes the result on. Each returns null in place of instance data, so nothing here undoes the
 * change when the power ends.
 */
#include "game/runner/powers/run_effects.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor::Powers {

std::shared_ptr<IGameEffectInstanceData> SetRunSpeedEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                       const KeywordResolver& parameters) const {
  RunnerMotor& motor = runner.Motor();
  // Reads and writes the same natural speed, so repeated activations compound: with a factor of
  // 0.85, 10 becomes 8.5 and then 7.225.
  motor.SetNaturalRunnerSpeed(Formula_.Evaluate(parameters, motor.GetNaturalRunnerSpeed()));
  return nullptr;
}

std::shared_ptr<IGameEffectInstanceData> AddScoreEffect::Activate(Power&, const KeywordResolver& parameters) const {
  auto& keeper = Services().Resolve<ScoreKeeper>();
  const auto score = static_cast<float>(keeper.CurrentScore);
  keeper.UpdateScore(MetricType::Points, ToInt32(Formula_.Evaluate(parameters, score)));
  return nullptr;
}

// ---- danger ----

constexpr int MostStars = 5;

std::shared_ptr<IGameEffectInstanceData> RaiseCombatDangerStarLevelEffect::Activate(
    Power&, const KeywordResolver& parameters) const {
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  if (!guards) return nullptr;
  const int level = guards->DangerLevel(), change = RoundToInt(Formula_.Evaluate(parameters));
  // The clamp keeps the level between 0 and MostStars: at level 3, a change of 4 is cut to 2 and
  // one of -4 to -3.
  Enemies::EnemyGameplayManager::RaiseDangerLevel(
      static_cast<float>(std::clamp(change, -level, std::max(MostStars - level, -level))));
  return nullptr;
}

std::shared_ptr<IGameEffectInstanceData> SetCombatDangerStarLevelEffect::Activate(
    Power&, const KeywordResolver& parameters) const {
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  if (!guards) return nullptr;
  // Rounding comes before the comparison, so 4.6 counts as 5, while 4.4 leads to level 0.
  const int level = RoundToInt(Formula_.Evaluate(parameters, static_cast<float>(guards->DangerLevel())));
  Enemies::EnemyGameplayManager::SetDangerLevelTo(level >= MostStars ? MostStars : 0);
  return nullptr;
}

}  // namespace Vantor::Powers
