#pragma once
#include <string>
#include <vector>

#include "framework/effects/fx.h"
#include "game/pets/shells/additional_turtle_settings.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

// What a run needs for its pet: where each kind keeps beside the runner, how it helps, and what one sees of that.
class PetsInRunSettings final : public DataAsset {
 public:
  struct Kind {
    std::string Name;  // that of its items
    Vec3 Place{0};  // of its body: metres to the right of the runner, above and before him
    int ProjectileId = 0;  // of those that shoot: a row of the table

    static void Describe(TypeBuilder<Kind>& type);
  };
  static void Describe(TypeBuilder<PetsInRunSettings>& type);
  const Kind* Find(std::string_view name) const;  // null for none: it keeps where all do

  Ref<SceneObject> PetFood;  // a template: lays berries among the coins
  Ref<FX> ReadyFX, AbilityFX, HidesFX;  // around it: while it may be called, as it begins to help, as it goes home
  Ref<AdditionalTurtleSettings> Shells;
  Ref<ProjectileTableScriptable> Projectiles;

 private:
  std::vector<Kind> Kinds_;
};

}  // namespace Vantor::Pets
