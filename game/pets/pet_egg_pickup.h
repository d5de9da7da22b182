#pragma once
#include "engine/objects/scene_object.h"
#include "game/pets/pet_egg_drop_tables.h"

namespace Vantor::Pets {

// An egg on the road: the look of a gift. What it may be is drawn when the runner comes near, for by then it is known
// how far he has come. Until then it looks like any egg.
class PetEggPickup final : public Component {
 public:
  static void Describe(TypeBuilder<PetEggPickup>& type) {
    type.Field("PlaceholderObject", &PetEggPickup::PlaceholderObject_);
  }
  PetEggDropTableCollection::Table ChosenEggTypeTable() const { return table_; }  // null when it has none
  static const PetEggPickup* TouchedBy(const SceneObject& runner);  // null for none

  void OnUpdate() override;
  void OnDisable() override;

 private:
  Task<> RollForEggType();

  Ref<SceneObject> PlaceholderObject_, EggVisual_;
  PetEggDropTableCollection::Table table_;
  bool hasRolled_ = false;
};

}  // namespace Vantor::Pets
