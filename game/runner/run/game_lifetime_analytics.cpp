#include "game/runner/run/game_lifetime_analytics.h"

#include "engine/text/format.h"

namespace Vantor {

GameLifetimeAnalytics::GameLifetimeAnalytics() {
  EnemyEvents.OnSpawned.Add([this] { ++enemiesSpawned_; });
  EnemyEvents.OnKilled.Add([this] { ++enemiesKilled_; });
  EnemyEvents.OnKilledByPet.Add([this] { ++enemiesKilledByPets_; });
}

std::string GameLifetimeAnalytics::CombatStats(int attacks, int petHits) const {
  constexpr std::size_t Longest = 99;
  return Format(R"({{"Enemies":{0},"Kills":{1},"Atks":{2},"PetHits":{3},"PetKills":{4}}})", enemiesSpawned_,
                enemiesKilled_, attacks, petHits, enemiesKilledByPets_)
      .substr(0, Longest);
}

}  // namespace Vantor
