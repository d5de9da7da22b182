#pragma once
#include <string>

#include "engine/data/event.h"
#include "game/damage/damage.h"
#include "game/names.h"

namespace Vantor {

// Counts the fights of one run for the report of its end. Guards raise these events.
class GameLifetimeAnalytics {
 public:
  GameLifetimeAnalytics();
  GameLifetimeAnalytics(const GameLifetimeAnalytics&) = delete;

  struct EnemyAnalytics {
    Event<> OnSpawned, OnKilled;
    Event<> OnFirstDamaged;  // not counted yet
    Event<> OnKilledByPet;  // raised after OnKilled
    Event<const Damage&> OnDamaged;
  };
  EnemyAnalytics EnemyEvents;
  Event<> OnStartChasing, OnStopChasing;  // raised when the chaser starts and stops chasing; not counted yet

  int EnemiesKilled() const { return enemiesKilled_; }
  // {"Enemies":3,"Kills":2,"Atks":4,"PetHits":1,"PetKills":0}; at most 99 characters.
  std::string CombatStats(int attacks, int petHits) const;

  std::string RunID;
  double TimeWhenRunStarts = 0;  // game time

 private:
  int enemiesSpawned_ = 0, enemiesKilled_ = 0, enemiesKilledByPets_ = 0;
};

}  // namespace Vantor
