#pragma once
#include <string>

#include "game/runner/body/tints/character_material_fx_controller.h"

namespace Vantor {

// Names of colour changes that each body's collection should define.
struct CharMatFXTransitionNames {
  static constexpr std::string_view InvincibilityOn = "InvincibilityOn", InvincibilityOff = "InvincibilityOff",
                                    InvincibilityBlinkingOn = "InvincibilityBlinkingOn",
                                    InvincibilityBlinkingOff = "InvincibilityBlinkingOff", ShieldedOn = "ShieldedOn",
                                    ShieldedOff = "ShieldedOff", ShieldedBlinkingOn = "ShieldedBlinkingOn",
                                    ShieldedBlinkingOff = "ShieldedBlinkingOff", GenericOn = "GenericOn",
                                    GenericOff = "GenericOff", GenericPulse = "GenericPulse", HurtPulse = "HurtPulse",
                                    HealPulse = "HealPulse", RevivePulse = "RevivePulse";
};

// The conditions that a runner's body can show by its colours. Each call may set how many seconds the change takes.
class BodyEffects {
 public:
  using Duration = std::optional<float>;
  explicit BodyEffects(CharacterMaterialFXController& controller) : controller_(&controller) {}

  void PlayInvincibility(Duration d = {}) const { Play(Names::InvincibilityOn, d); }
  // Shows that invincibility ends soon.
  void FlashInvincibility(Duration d = {}) const { Play(Names::InvincibilityBlinkingOn, d); }
  void EndInvincibility(Duration d = {}) const {
    Play(Names::InvincibilityBlinkingOff, d), Play(Names::InvincibilityOff, d);
  }
  void PlayShielded(Duration d = {}) const { Play(Names::ShieldedOn, d); }
  void FlashShielded(Duration d = {}) const { Play(Names::ShieldedBlinkingOn, d); }
  void EndShielded(Duration d = {}) const { Play(Names::ShieldedBlinkingOff, d), Play(Names::ShieldedOff, d); }
  void PlayGeneric(Duration d = {}) const { Play(Names::GenericOn, d); }
  void EndGeneric(Duration d = {}) const { Play(Names::GenericOff, d); }
  void PulseGeneric(Duration d = {}) const { Play(Names::GenericPulse, d); }
  void PlayIce(Duration d = {}) const { Play("IceOn", d); }  // shows that the runner is frozen
  void EndIce(Duration d = {}) const { Play("IceOff", d); }
  // Shows that the runner is in a hazard. `hazard`: a name of HazardTypes.
  void PlayHazard(std::string_view hazard) const { Play("In" + std::string(hazard) + "On", {}); }
  void EndHazard(std::string_view hazard) const { Play("In" + std::string(hazard) + "Off", {}); }
  void PlayHurtOneShot(Duration d = {}) const { Play(Names::HurtPulse, d); }
  void PlayHealOneShot(Duration d = {}) const { Play(Names::HealPulse, d); }
  void PlayReviveOneShot(Duration d = {}) const { Play(Names::RevivePulse, d); }
  void StopAll() const { controller_->StopAll(); }

  CharacterMaterialFXController* Controller() const { return controller_.Get(); }

 private:
  using Names = CharMatFXTransitionNames;
  void Play(std::string_view transition, Duration duration) const { controller_->TransitionVFX(transition, duration); }
  Ref<CharacterMaterialFXController> controller_;
};

}  // namespace Vantor
