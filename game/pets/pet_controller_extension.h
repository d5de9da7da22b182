#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Pets {

class Pet;
class PetController;

// Adds an ability to a pet. Sits in the pet's template, and does nothing before Initialize.
class PetControllerExtension : public Component {
 public:
  virtual void Initialize(const Pet& pet, PetController& controller) = 0;
};

// For extensions that move their pet during a run.
class IPetControllerMovementOverride {
 public:
  virtual ~IPetControllerMovementOverride() = default;
  // Called each frame. True: the extension has moved the pet; false: the pet follows the runner.
  virtual bool OverrideMovement(PetController& controller) = 0;
};

// For extensions that show or hide their pet when it is activated or deactivated.
class IPetControllerToggleVisibilityOverride {
 public:
  virtual ~IPetControllerToggleVisibilityOverride() = default;
  virtual bool OverrideToggleActiveVisibility(bool on) = 0;  // false: the pet appears or leaves as usual
};

}  // namespace Vantor::Pets
