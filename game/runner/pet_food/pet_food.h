#pragma once
#include "game/coins/pickup_flight.h"
#include "game/names.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::Coins {

class PetFoodManager;

// A berry on the road. Touched, it flies to the meter of the runner's pet and counts when it arrives.
class PetFood final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<PetFood>& type) { type.Field("Amount", &PetFood::Amount_); }

  void LieFor(PetFoodManager& manager);  // who takes it back
  void LeaveMagnet();  // somebody else takes it
  int Amount() const { return Amount_; }
  void Hop() { flight_.Hop(*Owner().Child(0)); }  // something passes beneath
  void FlyOff();  // lost for the runner

  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void OnDisable() override { flight_.Stop(); }

 private:
  int Amount_ = 1;  // berries, for the meter
  Ref<PetFoodManager> manager_;
  PickupFlight flight_;
};

}  // namespace Vantor::Coins
