#pragma once
#include "engine/rendering/mesh_renderer.h"
#include "game/coins/pickup_flight.h"
#include "game/names.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::Coins {

class PetFoodManager;

// A berry on the road. When the runner touches it, its picture flies to the pet's meter, where it counts.
class PetFood final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<PetFood>& type);

  void SetManager(PetFoodManager& manager);  // `manager` gets the berry back after use
  void LeaveMagnet();  // the runner's magnet stops pulling it
  int Amount() const { return Amount_; }
  Ref<MeshRenderer> PetFoodRenderer() const { return PetFoodRenderer_; }
  Ref<Material> PetFoodMaterial() const { return PetFoodMaterial_; }
  Ref<Material> PetFoodUIMaterial() const { return PetFoodUIMaterial_; }
  void RotateBy(Quat turn) { Owner().SetLocalRotation(turn * Owner().LocalRotation()); }
  void Hop() { flight_.Hop(*Owner().Child(0)); }  // the berry hops over an object that passes below it
  void FlyOff();  // the berry leaves the road without being collected

  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void OnDisable() override { flight_.Stop(); }

 private:
  int Amount_ = 1;  // number of berries that this one counts as
  Ref<MeshRenderer> PetFoodRenderer_;
  Ref<Material> PetFoodMaterial_, PetFoodUIMaterial_;  // materials on the road and while flying to the pet's meter
  Ref<PetFoodManager> manager_;
  PickupFlight flight_;
};

}  // namespace Vantor::Coins
