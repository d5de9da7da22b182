#pragma once
#include <string>

#include "engine/ui/image.h"
#include "game/damage/damage.h"
#include "game/pets/meter/pet_tap_to_activate_text.h"
#include "game/runner/coin_meter/flying_pictures.h"
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/runner/pet_food/pet_food_meter.h"

namespace Vantor::Pets {
class ActivePetSystem;
}

namespace Vantor::UI {

// How far the pet of this run is charged. Berries fly there and count when they arrive. Not seen without a pet.
class ActivePetMeter final : public Coins::PetFoodMeter {
 public:
  static void Describe(TypeBuilder<ActivePetMeter>& type);

  void SetupActivePet();  // shows the pet that comes along
  void ProcessPetFoodCollected(const Coins::PetFood& food) override;
  void ShowPetSystemText(std::string message, std::function<bool()> disableCondition);
  void ShowTimedPetSystemText(std::string message, float secondsToShowText);
  RunnerHUDMeterAutoHider Hider;

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  static Pets::ActivePetSystem* ActivePetManager();  // null when there is none
  void CallPet();
  void OnActivePetFillValueChange(float fill);
  void ShowActivatePetText();
  void ShowFill(float fill) { ActivePetMeter_->SetFillAmount(fill); }
  void HandlePawnDamageTaken(const Damage& damage);

  Ref<SceneObject> ActivePetWidget_;
  Ref<Image> ActivePetMeter_, ActivePetIcon_;
  Ref<PetTapToActivateText> AlertText_;
  FlyingPictures PetFoodInFlight_;
  bool HideActivateTextAfterXSeconds_ = false;
  float ActivateTextDuration_ = 5;  // seconds, then

  float PrevFillPercent_ = 0;
  Ref<RunnerInputActions> keys_;  // null: taps only
};

}  // namespace Vantor::UI
