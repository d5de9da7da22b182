/*
 * Copies the row chosen by ID, or the test projectile, into CurrentProjectile for the pets to
 * read.
 */
#include "game/pets/shots/pet_projectiles_settings.h"

namespace Vantor::Pets {

void PetProjectilesSettings::Describe(TypeBuilder<PetProjectilesSettings>& type) {
  type.Field("ProjectileTable", &PetProjectilesSettings::ProjectileTable)
      .Field("Test", &PetProjectilesSettings::Test)
      .Field("ID", &PetProjectilesSettings::ID)
      .Field("TesttProjectile", &PetProjectilesSettings::TesttProjectile);
}

void PetProjectilesSettings::UpdateCurrentProjectile() {
  const Projectile* const row =
      Test ? &TesttProjectile : ProjectileTable ? ProjectileTable->GetProjectileById(ID) : nullptr;
  // As this is a new copy, a pet that holds the former pointer keeps its values.
  CurrentProjectile = row ? std::make_shared<Projectile>(*row) : nullptr;
}

void PetProjectilesSettings::SetCurrentCompanionProjectile(int newID) {
  ID = newID;
  UpdateCurrentProjectile();
}

// TesttProjectile stays apart from the saved row, so saving twice makes two rows with different
// IDs.
void PetProjectilesSettings::SaveAsNew() { ProjectileTable->AddNewProjectile(TesttProjectile); }

}  // namespace Vantor::Pets
