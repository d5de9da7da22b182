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

// The pet of a run. Berries fill its meter; full it helps when it is called, until the meter is empty or its runner is
// hurt. It sits on the run's object.
class ActivePetSystem final : public Component {
 public:
  using PetPtr = std::shared_ptr<const Pet>;

  void Initialize(const PetsSystemSettings& settings, const PetsInRunSettings& inRun);
  void InstantiateCurrentPet(PetPtr pet);  // in place of the former one; null: nobody comes along
  void InitializeActivePet();  // the run begins: it can be called from now on

  const Pet* CurrentPet() const { return pet_.get(); }  // null for none
  PetController* ActivePet() const { return controller_.Get(); }

  // ---- its meter, in berries ----
  float MaxFillValue() const;
  float CurrentFillPercent() const;  // 0 to 1
  void AddPetFood(int amount);  // unless it takes none now
  void AddAmount(float amount);  // what a bonus adds below a whole berry is kept for the next time
  int CollectedPetFoodThisRun() const { return totalPetFoodThisRun_; }

  // ---- its help ----
  bool CanActivatePet() const;
  bool ActivatePet();  // false when it can't
  bool IsActivated() const;
  void BanishPet(bool logFailureError);  // it goes home, and its meter is empty

  bool IsNewToRunner = false;  // berries come early, so that it is seen to help; to be set before the first pet

  Event<float> OnFillPercentChanged;
  Event<> Initialized;

  void OnUpdate() override;

 private:
  void SetAmount(float amount);

  Ref<const PetsSystemSettings> settings_;
  Ref<const PetsInRunSettings> inRun_;
  Ref<Coins::PetFoodManager> petFood_;
  PetPtr pet_;
  Ref<PetController> controller_;
  bool hasBegun_ = false;  // the run

  float fill_ = 0, fraction_ = 0;  // berries, and what is left of one
  float drain_ = 0;  // berries a second, at the usual duration
  int totalPetFoodThisRun_ = 0;
};

}  // namespace Vantor::Pets
