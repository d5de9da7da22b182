#pragma once
#include "engine/objects/scene_object.h"
#include "game/pets/pet_egg_drop_tables.h"

namespace Vantor::Pets {

// The look of an egg on the road. Its table is the one that the egg's power names, or else it is drawn when the runner
// comes near, because the criteria depend on how far he has run. Until then a placeholder is shown.
class PetEggPickup final : public Component {
 public:
  static void Describe(TypeBuilder<PetEggPickup>& type) {
    type.Field("PlaceholderObject", &PetEggPickup::PlaceholderObject_);
  }
  // The table of this egg, for one grant. Null before the draw, or if no table's criteria are met.
  PetEggDropTableCollection::Table TakeTable() {
    isTaken_ = true;
    return table_;
  }
  static PetEggPickup* TouchedBy(const SceneObject& runner);  // null without an egg near the runner that is not taken

  void OnUpdate() override;
  void OnDisable() override;

 private:
  Task<> RollForEggType();

  Ref<SceneObject> PlaceholderObject_, EggVisual_;
  PetEggDropTableCollection::Table table_;
  bool hasRolled_ = false, isTaken_ = false;
};

}  // namespace Vantor::Pets
