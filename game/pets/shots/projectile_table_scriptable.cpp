/*
 * Stores the projectiles by which pets shoot and keeps their IDs and upgrades in order. The name
 * lists and Describe functions register values and fields by name. A Projectile has a list of
 * upgrades, one for each rarity it was built for, in which the stat getters search. The table
 * hands out rows by ID and numbers new ones. Its Update methods fit existing rows to changed
 * rarities or level counts; they aren't called from the other methods that add rows, so whoever
 * changes the settings has to call them.
 */
#include "game/pets/shots/projectile_table_scriptable.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/random/random_utilities.h"
#include "game/pets/shots/pet_shot_bullet.h"

namespace Vantor::Pets {

// The value of the parameter is unused, as its type alone selects the overload. The constructor of
// Projectile can therefore pass a default value to list all named rarities.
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
  // A row with ID 7 and no name is shown as "7 - New Projectile".
  return Format("{0} - {1}", ID, Name.empty() ? "New Projectile" : Name);
}

Projectile::UpgradeProjectileData::UpgradeProjectileData(GearSystem::GearRarities rarity, int maxLevel)
    : GearRarity(rarity) {
  // Damage and rate get the same number of levels, so that both can be raised in step.
  DamageStat.AdjustMaxLevel(maxLevel);
  RateStat.AdjustMaxLevel(maxLevel);
}

Projectile::Projectile(int id, int maxLevel, RaritySet currentGearRarities)
    : ID(id), CurrentGearRarities(currentGearRarities) {
  // Goes through the named rarities and adds an upgrade for those in the set, so UpgradesData
  // follows the order of the names and not an order given by the caller. The set holds flags,
  // hence the conversion of each rarity before the test.
  for (const auto& [name, rarity] : NamesOf(GearSystem::GearRarities())) {
    if (HasAll(currentGearRarities, GearSystem::GearSettings::RarityToCustomTariry(rarity)))
      UpgradesData.emplace_back(rarity, maxLevel);
  }
}

// The result points into UpgradesData and is valid until that list changes. Null means that the
// row has no upgrade for this rarity.
Projectile::UpgradeProjectileData* Projectile::FindUpgrade(GearSystem::GearRarities rarity) {
  const auto found = std::ranges::find(UpgradesData, rarity, &UpgradeProjectileData::GearRarity);
  return found == UpgradesData.end() ? nullptr : &*found;
}

const GearSystem::Stat* Projectile::GetDamageStat(GearSystem::GearRarities rarity) const {
  // Here the rarity must match exactly; there is no fallback as in GetRateStat.
  return FindStat(rarity, &UpgradeProjectileData::DamageStat, "DamageStat");
}

const GearSystem::Stat* Projectile::GetRateStat(GearSystem::GearRarities rarity) const {
  using enum GearSystem::GearRarities;
  // Uncommon pets shoot at the Common rate but with their own damage. A row for them thus needs
  // both a Common and an Uncommon upgrade; if either is missing, PetsShooting::Initialize gets a
  // null stat and sets no projectile.
  return FindStat(rarity == Uncommon ? Common : rarity, &UpgradeProjectileData::RateStat, "RateStat");
}

// The pointer to a member lets one search serve both stats, and `name` tells in the log which of
// them was wanted. For the rate of an Uncommon pet the log names Common, as the rarity was
// replaced before the call.
const GearSystem::Stat* Projectile::FindStat(GearSystem::GearRarities rarity,
                                             GearSystem::Stat UpgradeProjectileData::*stat, const char* name) const {
  for (const UpgradeProjectileData& upgrade : UpgradesData) {
    if (upgrade.GearRarity == rarity) return &(upgrade.*stat);
  }
  LogError(Format("ProjectileTableScriptable.GetDamageStat: stat.{0} not found for {1}", name, NameOfEnum(rarity)));
  return nullptr;
}

void ProjectileTableScriptable::Describe(TypeBuilder<ProjectileTableScriptable>& type) {
  type.Field("GearSettings", &ProjectileTableScriptable::GearSettings)
      .Field("Projectiles", &ProjectileTableScriptable::Projectiles);
}

// Points into Projectiles, so adding a row may invalidate the result. PetProjectilesSettings
// copies the row at once for its pets. An unknown ID gives null.
const Projectile* ProjectileTableScriptable::GetProjectileById(int id) const {
  const auto found = std::ranges::find(Projectiles, id, &Projectile::ID);
  return found == Projectiles.end() ? nullptr : &*found;
}

const Projectile* ProjectileTableScriptable::GetRandomElement() const {
  // The test for an empty table comes first because there would be no element to refer to.
  return Projectiles.empty() ? nullptr : &RandomUtilities::GetRandomItem(Projectiles);
}

int ProjectileTableScriptable::GetNextListId() const {
  // Counts from the highest ID and not from the number of rows: IDs 1, 2 and 5 give 6, and the gap
  // is not filled. An empty table gives 1. If the row with the highest ID is removed, its ID is
  // given out again.
  int highest = 0;
  for (const Projectile& row : Projectiles) highest = std::max(highest, row.ID);
  return highest + 1;
}

void ProjectileTableScriptable::AddNewProjectile(Projectile& newProjectile) {
  // Must precede the copy in the next line, so that the stored row has the new ID. The caller's
  // object gets it, too.
  newProjectile.ID = GetNextListId();
  Projectiles.push_back(newProjectile);
}

void ProjectileTableScriptable::CreateNewProjectile() {
  // All rarities of a new row start with the level count for Common; UpdateAllLevelAmount can set
  // others afterwards.
  Projectiles.emplace_back(GetNextListId(), GearSettings->MaxLevelForCommon(), GearSettings->CustomGearRarities());
}

void ProjectileTableScriptable::UpdateValuesBasedOnCustomRarity() {
  for (Projectile& row : Projectiles) UpdateRarityOfProjectile(row);
}

void ProjectileTableScriptable::UpdateRarityOfProjectile(Projectile& projectileToUpdate) const {
  // Builds the upgrades that a new row would have today and then puts the present ones over them.
  // If the settings list Common and Rare and the row has Common and Epic, Common keeps its stats,
  // Rare is added with fresh ones and Epic is dropped. Kept upgrades also keep their own number of
  // levels. The ID 0 goes no further than this temporary row.
  auto all = Projectile(0, GearSettings->MaxLevelForCommon(), GearSettings->CustomGearRarities()).UpgradesData;
  for (Projectile::UpgradeProjectileData& upgrade : all) {
    if (const auto* const present = projectileToUpdate.FindUpgrade(upgrade.GearRarity)) upgrade = *present;
  }
  projectileToUpdate.UpgradesData = std::move(all);
}

// Gives the same number of levels to all rarities, whereas the overload with three numbers treats
// them one by one.
void ProjectileTableScriptable::UpdateAllLevelAmount(int maxLevel) {
  for (Projectile& row : Projectiles) {
    for (Projectile::UpgradeProjectileData& upgrade : row.UpgradesData) {
      upgrade.DamageStat.AdjustMaxLevel(maxLevel);
      upgrade.RateStat.AdjustMaxLevel(maxLevel);
    }
  }
}

void ProjectileTableScriptable::UpdateAllLevelAmount(int maxLevelForCommon, int maxLevelForRare, int maxLevelForEpic) {
  using enum GearSystem::GearRarities;
  // The order matters, as each step hands its stats on to the next. Rarities that aren't listed
  // here, such as Uncommon, stay as they are.
  const std::pair<GearSystem::GearRarities, int> steps[] = {
      {Common, maxLevelForCommon}, {Rare, maxLevelForRare}, {Epic, maxLevelForEpic}};
  for (Projectile& row : Projectiles) {
    // Declared inside the loop so that no stats pass from one row to the next. Common is the first
    // step and therefore gets an empty list.
    Projectile::UpgradeProjectileData below;  // stats of the rarity below; without levels if the row lacks it
    for (const auto& [rarity, maxLevel] : steps) {
      auto* const upgrade = row.FindUpgrade(rarity);
      if (upgrade) {
        upgrade->DamageStat.AdjustMaxLevel(below.DamageStat.LevelValues, maxLevel);
        upgrade->RateStat.AdjustMaxLevel(below.RateStat.LevelValues, maxLevel);
      }
      // Copied after the adjustment, so Rare builds on the levels Common has just received. If a
      // row lacks Rare, Epic gets an empty list and not the values of Common.
      below = upgrade ? *upgrade : Projectile::UpgradeProjectileData();
    }
  }
}

}  // namespace Vantor::Pets
