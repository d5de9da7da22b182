#pragma once
#include <string>

#include "game/runner/body/tints/character_material_fx_controller.h"

namespace Vantor {

// The conditions that a runner's body can show by its colours. Each call may set how many seconds the change takes.
class BodyEffects {
 public:
  using Duration = std::optional<float>;
  explicit BodyEffects(Ref<CharacterMaterialFXController> controller) : controller_(controller) {}  // null: no effects

  void PlayInvincibility(Duration d = {}) const { Play("InvincibilityOn", d); }
  // Shows that invincibility ends soon.
  void FlashInvincibility(Duration d = {}) const { Play("InvincibilityBlinkingOn", d); }
  void EndInvincibility(Duration d = {}) const { Play("InvincibilityBlinkingOff", d), Play("InvincibilityOff", d); }
  void PlayShielded(Duration d = {}) const { Play("ShieldedOn", d); }
  void FlashShielded(Duration d = {}) const { Play("ShieldedBlinkingOn", d); }
  void EndShielded(Duration d = {}) const { Play("ShieldedBlinkingOff", d), Play("ShieldedOff", d); }
  void PlayGeneric(Duration d = {}) const { Play("GenericOn", d); }
  void EndGeneric(Duration d = {}) const { Play("GenericOff", d); }
  void PulseGeneric(Duration d = {}) const { Play("GenericPulse", d); }
  void PlayIce(Duration d = {}) const { Play("IceOn", d); }  // shows that the runner is frozen
  void EndIce(Duration d = {}) const { Play("IceOff", d); }
  // Shows that the runner is in a hazard. `hazard`: a name of HazardTypes.
  void PlayHazard(std::string_view hazard) const { Play("In" + std::string(hazard) + "On", {}); }
  void EndHazard(std::string_view hazard) const { Play("In" + std::string(hazard) + "Off", {}); }
  void PlayHurtOneShot(Duration d = {}) const { Play("HurtPulse", d); }
  void PlayHealOneShot(Duration d = {}) const { Play("HealPulse", d); }
  void PlayReviveOneShot(Duration d = {}) const { Play("RevivePulse", d); }
  void StopAll() const {
    if (controller_) controller_->StopAll();
  }

  CharacterMaterialFXController* Controller() const { return controller_.Get(); }

 private:
  void Play(std::string_view transition, Duration duration) const {
    if (controller_) controller_->TransitionVFX(transition, duration);
  }
  Ref<CharacterMaterialFXController> controller_;
};

}  // namespace Vantor
