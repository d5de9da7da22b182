#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::GearSystem {

// The pet of older gear of the types BackpackPet and CompanionPet.
struct GearPet {
  using Options = std::vector<std::pair<std::string, int>>;  // names and ids, for lists in tools
  struct RarityProgression {
    GearRarities Rarity = GearRarities::Common;
    int ProjectileId = 0;
    Ref<Pets::ProjectileTableScriptable> ProjectileTable;

    static void Describe(TypeBuilder<RarityProgression>& type);
    Options GetProjectileOptionsList() const;  // empty without a table
  };
  Ref<SceneObject> ControllerTemplate;
  bool IsFlyingPet = false, IsShooter = false;
  Ref<Pets::ProjectileTableScriptable> ProjectileTable;
  std::vector<RarityProgression> RarityUpgrades;
  int ObstacleProjectileID = 0, IceShotProjectileID = 0, GoldTouchProjectileID = 0;
  bool IsActivePet = false;  // helps once enough coins are collected, not all the time
  int CoinsToActivate = 0;
  bool AllowRechargingWhileActive = false;
  float ActiveDuration = 0;  // seconds
  int GearLevel = 1;
  GearRarities GearRarity = GearRarities::Common;

  static void Describe(TypeBuilder<GearPet>& type);
  int GetProjectile(GearRarities rarity) const;  // id of a projectile; 0 if there is none
  Options GetProjectileOptionsList() const;  // empty without a table
};

}  // namespace Vantor::GearSystem
