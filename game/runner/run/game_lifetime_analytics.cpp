#include "game/runner/run/game_lifetime_analytics.h"

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

GameLifetimeAnalytics::GameLifetimeAnalytics() {
  Count(EnemyEvents, enemies_);
  Count(PoisonGruntEvents, poisonGrunts_);
  OnStartChasing.Add([this] { ++enemiesChasingPlayer_; });
}

void GameLifetimeAnalytics::Count(EnemyAnalytics& events, Guards& guards) {
  events.OnSpawned.Add([&guards] { ++guards.Spawned; });
  events.OnKilled.Add([&guards] { ++guards.Killed; });
  events.OnFirstDamaged.Add([&guards] { ++guards.Attacked; });
  events.OnKilledByPet.Add([this] { ++enemiesKilledByPets_; });
  events.OnDamaged.Add([this](const Damage& damage) { playerDamageDealt_ += FloorToInt(damage.ModifiedValue); });
}

void GameLifetimeAnalytics::CountMovesOf(RunnerPawnExtension& runner, Object& run) {
  runner.OnSlideDetected.Add(&run, [this] { ++PlayerKickAttackPerformed; });
  runner.OnWhipAttackStarted.Add(&run, [this] { ++PlayerWhipAttackPerformed; });
  runner.PawnHealth().DamageApplied.Add(&run, [this](const Damage& damage) { PlayerDamaged(damage); });
}

void GameLifetimeAnalytics::PlayerDamaged(const Damage& damage) {
  const std::string& source = damage.DamageSource();
  if (source == "Enemy") {
    ++enemyDamageReceivedCount_;
  } else if (source == "PoisonHeartLoss") {
    ++poisonHeartsLossCount_;
  } else {
    ++obstaclesDamageReceivedCount_;
  }
}

std::string GameLifetimeAnalytics::CombatStats(int attacks, int petHits) const {
  constexpr std::size_t Longest = 99;
  return Format(R"({{"Enemies":{0},"Kills":{1},"Atks":{2},"PetHits":{3},"PetKills":{4}}})", enemies_.Spawned,
                enemies_.Killed, attacks, petHits, enemiesKilledByPets_)
      .substr(0, Longest);
}

}  // namespace Vantor
