#pragma once
#include "game/pets/shells/additional_turtle_settings.h"

namespace Vantor::Pets {

// What a run needs for pets.
class PetsInRunSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PetsInRunSettings>& type) {
    type.Field("PetFood", &PetsInRunSettings::PetFood).Field("Shells", &PetsInRunSettings::Shells);
  }

  Ref<SceneObject> PetFood;  // prefab that places berries among the coins
  Ref<AdditionalTurtleSettings> Shells;
};

}  // namespace Vantor::Pets
