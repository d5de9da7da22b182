/*
 * Lets a gift borrow its model from shared pools and hand itself to the runner who touches it.
 * SetLook takes the model and remembers the pools; a touch only hides the body and plays the
 * effect. The model goes back in Clear, which runs before a new look and on destruction.
 */
#include "game/track/gifts/power_pickup.h"

#include "engine/log/log.h"
#include "game/powers/power.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

void PowerPickupLook::Describe(TypeBuilder<PowerPickupLook>& type) {
  type.Field("Model", &PowerPickupLook::Model).Field("PickupFX", &PowerPickupLook::PickupFX);
}

void PowerPickup::Describe(TypeBuilder<PowerPickup>& type) {
  type.Field("Body", &PowerPickup::Body_).Field("OnCollidedWithPawn", &PowerPickup::OnCollidedWithPawn_);
}

std::shared_ptr<Power> PowerPickup::GetPower() const { return Power::CreateFrom(handle_.GetEntry()); }

void PowerPickup::SetLook(const PowerPickupLook& look, std::shared_ptr<GameObjectPoolCollection> pools) {
  // Has to come first: it returns the old model to the pools it came from, which the next line
  // replaces, and it resets the effect.
  Clear();
  pools_ = std::move(pools);
  pickupVFX_ = look.PickupFX;
  if (!look.Model) return;
  look_ = &pools_->GetInstanceOf(*look.Model);
  pools_->RecordUsage(*look.Model);
  look_->SetParent(Body_.Get(), Keep::LocalPose);
  look_->SetLocalPose({}, Quat(1, 0, 0, 0));
}

void PowerPickup::Clear() {
  pickupVFX_ = nullptr;
  // Emptying look_ here makes a second Clear do nothing, so a model is released once only.
  const auto look = std::exchange(look_, nullptr);
  if (!look) return;
  look->SetParent(nullptr);  // the pool keeps the look after the gift is destroyed
  pools_->Release(*look);
}

void PowerPickup::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) {
  OnCollidedWithPawn_();
  // A failure while collecting is logged and goes no further, so the gift disappears and its
  // effect plays in that case too.
  try {
    pawn.CollectPowerPickup(*this);
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The gift is lost", this);
  }
  PlayPickupVFX();
}

void PowerPickup::PlayPickupVFX() {
  Body_->SetActive(false);
  if (pickupVFX_) {
    FX::SpawnAndPlayAt(*pickupVFX_, Body_->Position());
  } else {
    LogWarning("PowerPickup._PickupVFX is null");
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
