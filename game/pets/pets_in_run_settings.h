#pragma once
#include <string>
#include <vector>

#include "framework/effects/fx.h"
#include "game/pets/shells/additional_turtle_settings.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

// Settings for pets during runs: position beside the runner, projectiles and effects.
class PetsInRunSettings final : public DataAsset {
 public:
  struct Kind {
    std::string Name;  // name of the pet's items
    Vec3 Place{0};  // metres to the right of the runner, above and ahead of him
    int ProjectileId = 0;  // row in the projectile table, for pets that shoot
    // Seconds in which the pet sinks into the road when it is activated; 0: it stays beside the runner.
    float SpecialActivateAnimationDuration = 0;
    bool PlayExitAnimWhenBanishedByDamage = false;  // after a hit the pet flies off; false: it vanishes at once

    static void Describe(TypeBuilder<Kind>& type);
  };
  static void Describe(TypeBuilder<PetsInRunSettings>& type);
  // Null if missing; such pets use PetsSystemSettings::GameplayPetOffset.
  const Kind* Find(std::string_view name) const;

  Ref<SceneObject> PetFood;  // prefab that places berries among the coins
  // Around the pet: while it can be activated, when it is activated, and when it leaves.
  Ref<FX> ReadyFX, AbilityFX, HidesFX;
  Ref<AdditionalTurtleSettings> Shells;
  Ref<ProjectileTableScriptable> Projectiles;

 private:
  std::vector<Kind> Kinds_;
};

}  // namespace Vantor::Pets
