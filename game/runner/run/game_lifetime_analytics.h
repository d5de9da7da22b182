#pragma once
#include <string>

#include "engine/data/event.h"
#include "game/damage/damage.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Counts the fights of one run, some of them for the report of its end. Guards raise these events.
class GameLifetimeAnalytics {
 public:
  GameLifetimeAnalytics();
  GameLifetimeAnalytics(const GameLifetimeAnalytics&) = delete;

  struct EnemyAnalytics {
    Event<> OnSpawned, OnKilled;
    Event<> OnFirstDamaged;
    Event<> OnKilledByPet;  // raised after OnKilled
    Event<const Damage&> OnDamaged;
  };
  EnemyAnalytics EnemyEvents;
  EnemyAnalytics PoisonGruntEvents;  // for a kind of guard that is counted apart; no guard raises them yet
  Event<> OnStartChasing, OnStopChasing;  // raised when the chaser starts and stops chasing

  void CountMovesOf(RunnerPawnExtension& runner, Object& run);  // until `run` ends
  void PlayerDamaged(const Damage& damage);

  struct Guards {
    int Spawned = 0, Killed = 0;
    int Attacked = 0;  // damaged at least once
  };
  const Guards& EnemyCounts() const { return enemies_; }
  const Guards& PoisonGruntCounts() const { return poisonGrunts_; }
  int EnemiesKilled() const { return enemies_.Killed; }
  int EnemiesKilledByPets() const { return enemiesKilledByPets_; }
  int EnemiesChasingPlayer() const { return enemiesChasingPlayer_; }  // number of chases
  int PlayerDamageDealt() const { return playerDamageDealt_; }
  // Hits that the runner took, by their source.
  int EnemyDamageReceivedCount() const { return enemyDamageReceivedCount_; }
  int PoisonHeartsLossCount() const { return poisonHeartsLossCount_; }
  int ObstaclesDamageReceivedCount() const { return obstaclesDamageReceivedCount_; }
  // {"Enemies":3,"Kills":2,"Atks":4,"PetHits":1,"PetKills":0}; at most 99 characters.
  std::string CombatStats(int attacks, int petHits) const;

  std::string RunID;
  double TimeWhenRunStarts = 0;  // game time
  int PlayerKickAttackPerformed = 0, PlayerWhipAttackPerformed = 0;  // also those that hit nothing

 private:
  void Count(EnemyAnalytics& events, Guards& guards);

  Guards enemies_, poisonGrunts_;
  int enemiesKilledByPets_ = 0, enemiesChasingPlayer_ = 0, playerDamageDealt_ = 0;
  int enemyDamageReceivedCount_ = 0, poisonHeartsLossCount_ = 0, obstaclesDamageReceivedCount_ = 0;
};

}  // namespace Vantor
