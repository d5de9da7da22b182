/*
 * Holds the names of a pet's animator parameters as data with defaults, and a component that adds
 * three events to them. PetAnimationBridge takes over the described fields through Base, so the
 * names are listed for the type system in one place. Nothing here sets a parameter or fires an
 * event by itself.
 */
#pragma once
#include <string>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Pets {

// Parameters of a pet's animator.
struct PetAnimationNames {
  static void Describe(TypeBuilder<PetAnimationNames>& type) {
    using Self = PetAnimationNames;
    type.Field("GameplayEntryAnimationTriggerName", &Self::GameplayEntryAnimationTriggerName)
        .Field("GameplayExitAnimationTriggerName", &Self::GameplayExitAnimationTriggerName)
        .Field("HubEntryAnimationTriggerName", &Self::HubEntryAnimationTriggerName)
        .Field("ActivateAbilityAnimationTriggerName", &Self::ActivateAbilityAnimationTriggerName)
        .Field("HubIdleBreakAnimationTriggerName", &Self::HubIdleBreakAnimationTriggerName)
        .Field("GameplayIdleBreakAnimationTriggerName", &Self::GameplayIdleBreakAnimationTriggerName)
        .Field("IdleNumberParamName", &Self::IdleNumberParamName);
  }

  // These texts have to match the parameters of the animator exactly, because it is addressed by
  // name.
  std::string GameplayEntryAnimationTriggerName = "ReadyAbility";  // the meter is full
  std::string GameplayExitAnimationTriggerName = "Exit";  // the pet leaves
  // PetController sets it in Initialize, as a pet starts out in the hub.
  std::string HubEntryAnimationTriggerName = "HubIdle";
  // PetController leaves it out when a visibility override handles the activation.
  std::string ActivateAbilityAnimationTriggerName = "ActivateAbility";
  // Cleared again when idle breaks in the hub are paused.
  std::string HubIdleBreakAnimationTriggerName = "HubIdleBreak";
  std::string GameplayIdleBreakAnimationTriggerName = "IdleBreak";
  std::string IdleNumberParamName = "IdleNumber";  // which idle animation comes: 1 to 3 in the hub, 1 or 2 in a run
};

// Lets a template wire effects to a pet without a PetController.
class PetAnimationBridge final : public Component, public PetAnimationNames {
 public:
  static void Describe(TypeBuilder<PetAnimationBridge>& type) {
    type.Base<PetAnimationNames>()
        .Field("AbilityActivateEffects", &PetAnimationBridge::AbilityActivateEffects)
        .Field("PetChargeFullEffects", &PetAnimationBridge::PetChargeFullEffects)
        .Field("PetChargeEmptyExitEffects", &PetAnimationBridge::PetChargeEmptyExitEffects);
  }
  Event<> AbilityActivateEffects, PetChargeFullEffects, PetChargeEmptyExitEffects;
};

}  // namespace Vantor::Pets
