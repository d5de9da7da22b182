#include "game/pets/shots/projectile_table_scriptable.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/random/random_utilities.h"
#include "game/pets/shots/pet_shot_bullet.h"

namespace Vantor::Pets {

EnumNames<Projectile::Type> NamesOf(Projectile::Type) {
  using enum Projectile::Type;
  static constexpr std::pair<std::string_view, Projectile::Type> Names[] = {
      {"Linear", Linear}, {"Parabolic", Parabolic}, {"Mortar", Mortar}, {"Turret", Turret}, {"Manual", Manual}};
  return Names;
}
EnumNames<Projectile::Lane> NamesOf(Projectile::Lane) {
  using enum Projectile::Lane;
  static constexpr std::pair<std::string_view, Projectile::Lane> Names[] = {{"All", All}, {"CenterLane", CenterLane}};
  return Names;
}
EnumNames<Projectile::LaneDirectionsTurret> NamesOf(Projectile::LaneDirectionsTurret) {
  using enum Projectile::LaneDirectionsTurret;
  static constexpr std::pair<std::string_view, Projectile::LaneDirectionsTurret> Names[] = {
      {"None", None}, {"Left", Left}, {"Center", Center}, {"Right", Right}};
  return Names;
}
EnumNames<Projectile::Target> NamesOf(Projectile::Target) {
  using enum Projectile::Target;
  static constexpr std::pair<std::string_view, Projectile::Target> Names[] = {
      {"All", All}, {"Obstacles", Obstacles}, {"Enemies", Enemies}, {"Spitters", Spitters}, {"Climber", Climber}};
  return Names;
}

void Projectile::UpgradeProjectileData::Describe(TypeBuilder<UpgradeProjectileData>& type) {
  type.Field("GearRarity", &UpgradeProjectileData::GearRarity)
      .Field("DamageStat", &UpgradeProjectileData::DamageStat)
      .Field("RateStat", &UpgradeProjectileData::RateStat);
}

void Projectile::Describe(TypeBuilder<Projectile>& type) {
  type.Field("ID", &Projectile::ID)
      .Field("Name", &Projectile::Name)
      .Field("ShotType", &Projectile::ShotType)
      .Field("LaneTarget", &Projectile::LaneTarget)
      .Field("Targets", &Projectile::Targets)
      .Field("BulletCapacity", &Projectile::BulletCapacity)
      .Field("ReloadTime", &Projectile::ReloadTime)
      .Field("BulletSpeed", &Projectile::BulletSpeed)
      .Field("AlwaysShooting", &Projectile::AlwaysShooting)
      .Field("MinTargetDistance", &Projectile::MinTargetDistance)
      .Field("DelayBeforeShooting", &Projectile::DelayBeforeShooting)
      .Field("ReticleDuration", &Projectile::ReticleDuration)
      .Field("CanShootWithoutTarget", &Projectile::CanShootWithoutTarget)
      .Field("ShootWithoutTargetRange", &Projectile::ShootWithoutTargetRange)
      .Field("BombsAmount", &Projectile::BombsAmount)
      .Field("TimeBetweenBombs", &Projectile::TimeBetweenBombs)
      .Field("DistanceToMortarShot", &Projectile::DistanceToMortarShot)
      .Field("DistanceBetweenMortarShot", &Projectile::DistanceBetweenMortarShot)
      .Field("TimeToReachDestinationMortar", &Projectile::TimeToReachDestinationMortar)
      .Field("TotalBulletsTurret", &Projectile::TotalBulletsTurret)
      .Field("DelayBetweenShotsTurret", &Projectile::DelayBetweenShotsTurret)
      .Field("Bullet", &Projectile::Bullet)
      .Field("DamageMetaTags", &Projectile::DamageMetaTags)
      .Field("DamagePayload", &Projectile::DamagePayload)
      .Field("UpgradesData", &Projectile::UpgradesData)
      .Field("DirectionsToShoot", &Projectile::DirectionsToShoot)
      .Field("CanSplashRange", &Projectile::CanSplashRange)
      .Field("SplashRange", &Projectile::SplashRange)
      .Field("SplashDamageAmount", &Projectile::SplashDamageAmount)
      .Field("TimeToWaitForStartFeedbackMortar", &Projectile::TimeToWaitForStartFeedbackMortar)
      .Field("TimeToWaitBeforeDropMortar", &Projectile::TimeToWaitBeforeDropMortar)
      .Field("DelayBetweenTurnAndShootTurret", &Projectile::DelayBetweenTurnAndShootTurret)
      .Field("BulletLifetime", &Projectile::BulletLifetime)
      .Field("ScanDuration", &Projectile::ScanDuration)
      .Field("DestroyBulletAfterValidCollision", &Projectile::DestroyBulletAfterValidCollision)
      .Field("CurrentGearRarities", &Projectile::CurrentGearRarities);
}

std::string Projectile::GetDisplayName() const {
  return Format("{0} - {1}", ID, Name.empty() ? "New Projectile" : Name);
}

const Projectile::UpgradeProjectileData* Projectile::Find(GearSystem::GearRarities rarity, const char* stat) const {
  const auto found = std::ranges::find(UpgradesData, rarity, &UpgradeProjectileData::GearRarity);
  if (found != UpgradesData.end()) return &*found;
  LogError(Format("ProjectileTableScriptable.GetDamageStat: stat.{0} not found for {1}", stat, NameOfEnum(rarity)));
  return nullptr;
}

std::optional<float> Projectile::GetDamageStat(GearSystem::GearRarities rarity) const {
  const UpgradeProjectileData* const stats = Find(rarity, "DamageStat");
  return stats ? std::optional(stats->DamageStat) : std::nullopt;
}

std::optional<float> Projectile::GetRateStat(GearSystem::GearRarities rarity) const {
  using enum GearSystem::GearRarities;
  const UpgradeProjectileData* const stats = Find(rarity == Uncommon ? Common : rarity, "RateStat");
  return stats ? std::optional(stats->RateStat) : std::nullopt;
}

void ProjectileTableScriptable::Describe(TypeBuilder<ProjectileTableScriptable>& type) {
  type.Field("Projectiles", &ProjectileTableScriptable::Projectiles);
}

const Projectile* ProjectileTableScriptable::GetProjectileById(int id) const {
  const auto found = std::ranges::find(Projectiles, id, &Projectile::ID);
  return found == Projectiles.end() ? nullptr : &*found;
}

const Projectile* ProjectileTableScriptable::GetRandomElement() const {
  return Projectiles.empty() ? nullptr : &RandomUtilities::GetRandomItem(Projectiles);
}

int ProjectileTableScriptable::GetNextListId() const {
  int highest = 0;
  for (const Projectile& row : Projectiles) highest = std::max(highest, row.ID);
  return highest + 1;
}

void ProjectileTableScriptable::AddNewProjectile(Projectile& newProjectile) {
  newProjectile.ID = GetNextListId();
  Projectiles.push_back(newProjectile);
}

}  // namespace Vantor::Pets
