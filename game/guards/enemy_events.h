#pragma once
#include <string>

#include "framework/events/game_event_data.h"
#include "game/damage/damage.h"
#include "game/guards/enemy_config.h"

namespace Vantor::Enemies {

// Reports damage to a guard as GameEvents::EnemyDamaged; values are hit points.
struct EnemyDamagedEventData final : IGameEventData, IGameEventData::IValueProvider {
  EnemyDamagedEventData(Ref<const EnemyConfig> enemyType, Damage damage);
  int EventID() const override;
  float ValueChange() const override { return DamageInstance.ModifiedValue; }
  float Total() const override { return total_; }

  Ref<const EnemyConfig> EnemyType;
  Damage DamageInstance;

 private:
  float total_;
};

// Reports a guard defeated by the runner (EnemyKilled) or a pet (EnemyKilledByPet).
struct EnemyKilledEventData final : IGameEventData, IGameEventData::IValueProvider {
  EnemyKilledEventData(int eventId, Ref<const EnemyConfig> enemyType, Damage damage);
  int EventID() const override { return id_; }
  float ValueChange() const override { return 1; }
  float Total() const override { return static_cast<float>(total_); }
  bool ByPet() const { return DamageInstance.HasTag(DamageTags::PetTag); }

  Ref<const EnemyConfig> EnemyType;
  Damage DamageInstance;
  std::string PetID;  // kind of the pet that has toppled the guard; empty if no pet did

 private:
  int id_, total_;
};

}  // namespace Vantor::Enemies
