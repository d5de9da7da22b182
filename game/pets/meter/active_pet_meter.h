#pragma once
#include <string>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/image.h"
#include "game/damage/damage.h"
#include "game/pets/meter/pet_tap_to_activate_text.h"
#include "game/runner/coin_meter/flying_pictures.h"
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"
#include "game/runner/pet_food/pet_food_meter.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

namespace Vantor::Pets {
class ActivePetSystem;
}

namespace Vantor::UI {

// Shows how far the pet of this run is charged. Collected berries fly to the meter and count on arrival. Hidden without
// a pet.
class ActivePetMeter final : public Coins::PetFoodMeter {
 public:
  static void Describe(TypeBuilder<ActivePetMeter>& type);

  void SetupActivePet();  // shows the icon of the equipped pet
  void ProcessPetFoodCollected(const Coins::PetFood& food) override;
  void ShowPetSystemText(std::string message, std::function<bool()> disableCondition);
  // Names the tap, the key or the button for an act of the active pet: "Throw" or "Fire".
  void ShowTimedPetSystemText(std::string_view act, float secondsToShowText);
  RunnerHUDMeterAutoHider Hider;

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  static Pets::ActivePetSystem* ActivePetManager();  // null if there is no run
  static bool IsPetActive();
  static bool HasEaten();
  void CallPet();
  void OnActivePetFillValueChange(float fill);
  void ShowActivatePetText();
  void ShowBonus();  // tells which points the active pet raises: "Score multiplier +2"
  static std::string HowTo(std::string_view act);
  void ShowFill(float fill);
  void HandlePawnDamageTaken(const Damage& damage);
  // Sets "Reset", "MeterFull", "Activate" or "Damage", and clears the other three.
  void SetAnimationTrigger(std::string_view trigger);
  void TriggerActivateVfx() { SetAnimationTrigger("Activate"); }

  Ref<SceneObject> ActivePetWidget_;
  Ref<Image> ActivePetMeter_, ActivePetIcon_;
  Ref<Animator> Animator_;  // also gets the fill as "MeterValue", from 0 to 1
  std::vector<Ref<ParticleSystem>> CollectVfx_;  // start anew with each berry that arrives in view
  Ref<PetTapToActivateText> AlertText_;  // beside the meter
  Ref<PetTapToActivateText> ActivateText_;  // below the runner, where players look
  FlyingPictures PetFoodInFlight_;
  bool HideActivateTextAfterXSeconds_ = false;
  float ActivateTextDuration_ = 5;  // seconds, if HideActivateTextAfterXSeconds_ is set

  float PrevFillPercent_ = 0;
  InputDevice device_ = InputDevice::Touchscreen;  // the device that ShowActivatePetText names
};

}  // namespace Vantor::UI
