#pragma once
#include "game/pets/pet_controller.h"
#include "game/pets/pet_controller_extension.h"

namespace Vantor::Pets {

// Lets a pet with shells sink into the road when it is activated. Only its shells are seen from then on.
class TurtlePetControllerExtension final : public PetControllerExtension,
                                           public IPetControllerMovementOverride,
                                           public IPetControllerToggleVisibilityOverride {
 public:
  static void Describe(TypeBuilder<TurtlePetControllerExtension>& type);
  void Initialize(const Pet&, PetController& controller) override { PetController_ = &controller; }
  bool OverrideMovement(PetController& controller) override;
  bool OverrideToggleActiveVisibility(bool on) override;

 private:
  Routine Sink();

  float SpecialActivateAnimationDuration_ = 1.3f;  // seconds until the pet is out of sight

  Ref<PetController> PetController_;
  RoutineHandle sinking_;
};

}  // namespace Vantor::Pets
