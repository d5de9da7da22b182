#pragma once
#include "engine/animation/animator.h"
#include "game/names.h"

namespace Vantor::Pets {

// Shows how a pet shoots. Its template wires the events of PetsShooting to these operations.
class PetAnimController final : public Component {
 public:
  static void Describe(TypeBuilder<PetAnimController>& type) {
    type.Field("Animator", &PetAnimController::Animator_)
        .Operation("StartShoot", &PetAnimController::StartShoot)
        .Operation("StopShoot", &PetAnimController::StopShoot)
        .Operation("StartGlide", &PetAnimController::StartGlide);
  }
  void StartShoot() {
    Animator_->SetTrigger("Shoot");
    Animator_->SetBool("IsShooting", true);
  }
  void StopShoot() { Animator_->SetBool("IsShooting", false); }
  void StartGlide() { Animator_->SetTrigger("Glide"); }

 private:
  Ref<Animator> Animator_;
};

}  // namespace Vantor::Pets
