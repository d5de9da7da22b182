/*
 * Ties the settings of pets in a run to the names of their fields, and looks up a kind of pet by
 * its name.
 */
#include "game/pets/pets_in_run_settings.h"

#include <algorithm>

namespace Vantor::Pets {

void PetsInRunSettings::Kind::Describe(TypeBuilder<Kind>& type) {
  type.Field("Name", &Kind::Name)
      .Field("Place", &Kind::Place)
      .Field("ProjectileId", &Kind::ProjectileId)
      .Field("SpecialActivateAnimationDuration", &Kind::SpecialActivateAnimationDuration)
      .Field("PlayExitAnimWhenBanishedByDamage", &Kind::PlayExitAnimWhenBanishedByDamage);
}

void PetsInRunSettings::Describe(TypeBuilder<PetsInRunSettings>& type) {
  type.Field("PetFood", &PetsInRunSettings::PetFood)
      .Field("ReadyFX", &PetsInRunSettings::ReadyFX)
      .Field("AbilityFX", &PetsInRunSettings::AbilityFX)
      .Field("HidesFX", &PetsInRunSettings::HidesFX)
      .Field("Shells", &PetsInRunSettings::Shells)
      .Field("Projectiles", &PetsInRunSettings::Projectiles)
      .Field("Kinds", &PetsInRunSettings::Kinds_);
}

// The name must match exactly, including case, and the first of two equal names wins. The result
// is null for an unknown name and otherwise points into Kinds_, so it is valid only while that
// list stays unchanged.
const PetsInRunSettings::Kind* PetsInRunSettings::Find(std::string_view name) const {
  const auto found = std::ranges::find(Kinds_, name, &Kind::Name);
  return found == Kinds_.end() ? nullptr : &*found;
}

}  // namespace Vantor::Pets
