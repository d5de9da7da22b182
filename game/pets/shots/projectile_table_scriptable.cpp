#include "game/pets/shots/projectile_table_scriptable.h"

#include <algorithm>

#include "engine/log/log.h"
#include "game/pets/shots/pet_shot_bullet.h"

namespace Vantor::Pets {

void Projectile::UpgradeProjectileData::Describe(TypeBuilder<UpgradeProjectileData>& type) {
  type.Field("GearRarity", &UpgradeProjectileData::GearRarity)
      .Field("DamageStat", &UpgradeProjectileData::DamageStat)
      .Field("RateStat", &UpgradeProjectileData::RateStat);
}

void Projectile::Describe(TypeBuilder<Projectile>& type) {
  type.Field("ID", &Projectile::ID)
      .Field("Name", &Projectile::Name)
      .Field("BulletCapacity", &Projectile::BulletCapacity)
      .Field("ReloadTime", &Projectile::ReloadTime)
      .Field("BulletSpeed", &Projectile::BulletSpeed)
      .Field("BulletLifetime", &Projectile::BulletLifetime)
      .Field("MinTargetDistance", &Projectile::MinTargetDistance)
      .Field("DelayBeforeShooting", &Projectile::DelayBeforeShooting)
      .Field("Bullet", &Projectile::Bullet)
      .Field("UpgradesData", &Projectile::UpgradesData);
}

const Projectile::UpgradeProjectileData* Projectile::StatsFor(GearSystem::GearRarities rarity) const {
  const auto found = std::ranges::find(UpgradesData, rarity, &UpgradeProjectileData::GearRarity);
  if (found != UpgradesData.end()) return &*found;
  LogError("The projectile " + Name + " has no stats for " + std::string(NameOfEnum(rarity)));
  return nullptr;
}

void ProjectileTableScriptable::Describe(TypeBuilder<ProjectileTableScriptable>& type) {
  type.Field("Projectiles", &ProjectileTableScriptable::Projectiles_);
}

const Projectile* ProjectileTableScriptable::GetProjectileById(int id) const {
  const auto found = std::ranges::find(Projectiles_, id, &Projectile::ID);
  return found == Projectiles_.end() ? nullptr : &*found;
}

}  // namespace Vantor::Pets
