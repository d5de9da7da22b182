#pragma once
#include <memory>

#include "game/pets/pet.h"
#include "game/runner/pet_food/pet_food_manager.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

class PetController;
class PetsInRunSettings;

// The pet of a run. Berries fill its meter. When the meter is full the player can activate the pet, which then helps
// until the meter is empty or the runner is hurt. Sits on the run's object.
class ActivePetSystem final : public Component {
 public:
  using PetPtr = std::shared_ptr<const Pet>;

  void Initialize(const PetsSystemSettings& settings, const PetsInRunSettings& inRun);
  void InstantiateCurrentPet(PetPtr pet);  // replaces the previous pet; null: no pet
  void InitializeActivePet();  // call at the start of the run; from then on the player can activate the pet

  const Pet* CurrentPet() const { return pet_.get(); }  // null if there is none
  PetController* ActivePet() const { return controller_.Get(); }
  bool ActivePetInitialized() const { return hasBegun_; }  // true once it runs along, with its traits on the runner

  // ---- meter, in berries ----
  float CurrentFillValue() const { return fill_; }
  float MaxFillValue() const;  // 100 until a pet runs along
  float CurrentFillPercent() const;  // 0 to 1
  void AddPetFood(int amount);  // ignored while the pet does not take berries
  void AddAmount(float amount);  // fractions of a berry are kept for the next call
  void SetAmount(float amount);  // ignored before the run; does not count as collected
  int CollectedPetFoodThisRun() const { return totalPetFoodThisRun_; }
  int AmountOfTimesBarIsFilled = 0, AmountOfTimesPetIsActivated = 0;  // in this run

  // ---- activation ----
  bool CanActivatePet(bool printReason = false) const;  // true: logs why the pet cannot be activated
  bool ActivatePet();  // returns false and logs the reason if CanActivatePet is false
  bool IsActivated() const;
  float SecondsLeft() const;  // of its help
  // true: the pet cannot be activated, also while the game goes on.
  void HandlePauseButtonPressed(bool isPaused) { isPaused_ = isPaused; }
  void BanishPet(bool logFailureError);  // sends off a pet that is active or beside a fallen runner; empties its meter

  bool WasNeverCalled = false;  // in any run; the meter then says what calls the pet

  Event<float> OnFillPercentChanged;
  Event<> Initialized;

  void OnUpdate() override;

 private:
  const char* WhyNotActivated() const;  // null if the pet can be activated

  Ref<const PetsSystemSettings> settings_;
  Ref<const PetsInRunSettings> inRun_;
  Ref<Coins::PetFoodManager> petFood_;
  PetPtr pet_;
  Ref<PetController> controller_;
  bool hasBegun_ = false;  // whether the run has begun with a pet
  bool isPaused_ = false;

  float fill_ = 0, fraction_ = 0;  // berries in the meter, and the fraction kept by AddAmount
  float drain_ = 0;  // berries per second at the normal duration
  int totalPetFoodThisRun_ = 0;
};

}  // namespace Vantor::Pets
