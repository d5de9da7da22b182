#pragma once
#include <string>

#include "engine/data/event.h"
#include "game/damage/damage.h"
#include "game/names.h"

namespace Vantor {

// Counts the fights of one run, for the summary of its end. Guards tell it what happens to them.
class GameLifetimeAnalytics {
 public:
  GameLifetimeAnalytics();
  GameLifetimeAnalytics(const GameLifetimeAnalytics&) = delete;

  struct EnemyAnalytics {
    Event<> OnSpawned, OnFirstDamaged, OnKilled;
    Event<> OnKilledByPet;  // after that
    Event<const Damage&> OnDamaged;
  };
  EnemyAnalytics EnemyEvents;
  Event<> OnStartChasing, OnStopChasing;

  void PlayerDamaged(const Damage& damage);

  int EnemiesSpawned() const { return enemiesSpawned_; }
  int EnemiesAttacked() const { return enemiesAttacked_; }  // at least once each
  int EnemiesKilled() const { return enemiesKilled_; }
  int EnemiesKilledByPets() const { return enemiesKilledByPets_; }
  int EnemiesChasingPlayer() const { return enemiesChasingPlayer_; }  // times that a chase began
  int PlayerDamageDealt() const { return playerDamageDealt_; }
  // By what hurt the runner.
  int EnemyDamageReceivedCount() const { return enemyDamageReceivedCount_; }
  int PoisonHeartsLossCount() const { return poisonHeartsLossCount_; }
  int ObstaclesDamageReceivedCount() const { return obstaclesDamageReceivedCount_; }

  // {"Enemies":3,"Kills":2,"Atks":4,"PetHits":1,"PetKills":0}; at most 99 characters.
  std::string CombatStats(int attacks, int petHits) const;

  std::string RunID;
  double TimeWhenRunStarts = 0;  // game time

 private:
  int enemiesSpawned_ = 0, enemiesAttacked_ = 0, enemiesKilled_ = 0, enemiesKilledByPets_ = 0,
      enemiesChasingPlayer_ = 0;
  int playerDamageDealt_ = 0;
  int enemyDamageReceivedCount_ = 0, poisonHeartsLossCount_ = 0, obstaclesDamageReceivedCount_ = 0;
};

}  // namespace Vantor
