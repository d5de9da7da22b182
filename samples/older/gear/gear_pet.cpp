/*
 * Registers the settings of a pet and answers two questions about its projectiles: which ones can
 * be chosen, and which one belongs to a rarity. The choices come from a projectile table, either
 * the pet's own or that of a single rarity entry, and both go through OptionsOf.
 */
#include "samples/older/gear/gear_pet.h"

#include <algorithm>

namespace Vantor::GearSystem {

void GearPet::RarityProgression::Describe(TypeBuilder<RarityProgression>& type) {
  type.Field("Rarity", &RarityProgression::Rarity)
      .Field("ProjectileId", &RarityProgression::ProjectileId)
      .Field("ProjectileTable", &RarityProgression::ProjectileTable);
}

void GearPet::Describe(TypeBuilder<GearPet>& type) {
  type.Field("ControllerTemplate", &GearPet::ControllerTemplate)
      .Field("IsFlyingPet", &GearPet::IsFlyingPet)
      .Field("IsShooter", &GearPet::IsShooter)
      .Field("ProjectileTable", &GearPet::ProjectileTable)
      .Field("RarityUpgrades", &GearPet::RarityUpgrades)
      .Field("ObstacleProjectileID", &GearPet::ObstacleProjectileID)
      .Field("IceShotProjectileID", &GearPet::IceShotProjectileID)
      .Field("GoldTouchProjectileID", &GearPet::GoldTouchProjectileID)
      .Field("IsActivePet", &GearPet::IsActivePet)
      .Field("CoinsToActivate", &GearPet::CoinsToActivate)
      .Field("AllowRechargingWhileActive", &GearPet::AllowRechargingWhileActive)
      .Field("ActiveDuration", &GearPet::ActiveDuration)
      .Field("GearLevel", &GearPet::GearLevel)
      .Field("GearRarity", &GearPet::GearRarity);
}

// Pairs each projectile's display name with its ID, in table order. Without a table the list is
// empty, so callers needn't check for one first.
static GearPet::Options OptionsOf(const Ref<Pets::ProjectileTableScriptable>& table) {
  GearPet::Options options;
  if (!table) return options;
  for (const Pets::Projectile& projectile : table->Projectiles)
    options.emplace_back(projectile.GetDisplayName(), projectile.ID);
  return options;
}
// Uses the table of this rarity entry, which is separate from the pet's table used below.
GearPet::Options GearPet::RarityProgression::GetProjectileOptionsList() const { return OptionsOf(ProjectileTable); }
GearPet::Options GearPet::GetProjectileOptionsList() const { return OptionsOf(ProjectileTable); }

// The first entry for the rarity wins, so a second one for the same rarity has no effect. A rarity
// without an entry gives 0, which callers must expect as a result.
int GearPet::GetProjectile(GearRarities rarity) const {
  const auto found = std::ranges::find(RarityUpgrades, rarity, &RarityProgression::Rarity);
  return found == RarityUpgrades.end() ? 0 : found->ProjectileId;
}

}  // namespace Vantor::GearSystem
