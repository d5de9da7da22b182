#include "game/runner/run/game_lifetime_analytics.h"

#include "engine/text/format.h"
#include "engine/text/numbers.h"

namespace Vantor {

GameLifetimeAnalytics::GameLifetimeAnalytics() {
  EnemyEvents.OnSpawned.Add([this] { ++enemiesSpawned_; });
  EnemyEvents.OnFirstDamaged.Add([this] { ++enemiesAttacked_; });
  EnemyEvents.OnKilled.Add([this] { ++enemiesKilled_; });
  EnemyEvents.OnKilledByPet.Add([this] { ++enemiesKilledByPets_; });
  EnemyEvents.OnDamaged.Add([this](const Damage& damage) { playerDamageDealt_ += FloorToInt(damage.ModifiedValue); });
  OnStartChasing.Add([this] { ++enemiesChasingPlayer_; });
}

void GameLifetimeAnalytics::PlayerDamaged(const Damage& damage) {
  const std::string& source = damage.DamageSource();
  ++(source == "Enemy"             ? enemyDamageReceivedCount_
     : source == "PoisonHeartLoss" ? poisonHeartsLossCount_
                                   : obstaclesDamageReceivedCount_);
}

std::string GameLifetimeAnalytics::CombatStats(int attacks, int petHits) const {
  constexpr std::size_t Longest = 99;
  return Format(R"({{"Enemies":{0},"Kills":{1},"Atks":{2},"PetHits":{3},"PetKills":{4}}})", enemiesSpawned_,
                enemiesKilled_, attacks, petHits, enemiesKilledByPets_)
      .substr(0, Longest);
}

}  // namespace Vantor
