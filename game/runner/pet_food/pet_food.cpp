/*
 * Ends a berry's time on the road, either by the runner's touch or by flying off. Both paths go
 * through the manager, which owns the magnet and the pool, and both do nothing there until
 * SetManager has been called.
 */
#include "game/runner/pet_food/pet_food.h"

#include "engine/physics/collider.h"
#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/pet_food/pet_food_manager.h"
#include "game/runner/pet_food/pet_food_meter.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Coins {

void PetFood::Describe(TypeBuilder<PetFood>& type) {
  type.Field("Amount", &PetFood::Amount_)
      .Field("PetFoodRenderer", &PetFood::PetFoodRenderer_)
      .Field("PetFoodMaterial", &PetFood::PetFoodMaterial_)
      .Field("PetFoodUIMaterial", &PetFood::PetFoodUIMaterial_);
}

void PetFood::SetManager(PetFoodManager& manager) { manager_ = &manager; }
void PetFood::LeaveMagnet() {
  if (manager_) manager_->LetGo(*this);
}

void PetFood::FlyOff() {
  LeaveMagnet();
  // With its colliders off, a berry that is already leaving can't be collected by touch any more.
  for (Collider* const collider : Owner().FindAllInChildren<Collider>()) collider->SetEnabled(false);
  flight_.FlyOff(*Owner().Child(0), Owner());
}

void PetFood::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) {
  auto& runner = dynamic_cast<RunnerPawnExtension&>(pawn);
  if (PetFoodMeter* const meter = PetFoodMeter::Instance()) {
    runner.FXPack->PlaySubtlePetCharge();
    // The meter reads the berry before the manager takes it back, because the pool may then reuse
    // it.
    meter->ProcessPetFoodCollected(*this);
    if (manager_) manager_->ReturnToPool(*this);  // a picture flies to the meter instead
  }
  runner.OnPetFoodPickUp(1);
}

}  // namespace Vantor::Coins
