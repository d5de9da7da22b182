#include "game/runner/pet_food/pet_food.h"

#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/pet_food/pet_food_manager.h"
#include "game/runner/pet_food/pet_food_meter.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Coins {

void PetFood::LieFor(PetFoodManager& manager) { manager_ = &manager; }
void PetFood::LeaveMagnet() {
  if (manager_) manager_->LetGo(*this);
}

void PetFood::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) {
  auto* const runner = dynamic_cast<RunnerPawnExtension*>(&pawn);
  if (PetFoodMeter* const meter = PetFoodMeter::Instance()) {
    if (runner && runner->FXPack) runner->FXPack->PlaySubtlePetCharge();
    meter->ProcessPetFoodCollected(*this);
    if (manager_) manager_->ReturnToPool(*this);  // only its picture flies
  }
  if (runner) runner->OnPetFoodPickUp(1);
}

}  // namespace Vantor::Coins
