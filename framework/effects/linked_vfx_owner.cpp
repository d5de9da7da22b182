/*
 * Spawns an effect when its object is enabled, moves it along and stops it when the object is
 * disabled.
 */
#include "framework/effects/linked_vfx_owner.h"

#include "engine/objects/scene_object.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::GameCore {

void LinkedVFXOwner::OnEnable() {
  if (!FXToSpawn_ || !ServiceLocator::Find<IFXPoolCollection>()) return;  // only runs have pools
  LinkedVFX_ = &FX::Spawn(*FXToSpawn_);
  LinkedVFX_->Finished().Add(this, &LinkedVFXOwner::Unlink);
  // Places the effect before Play, so that it does not start at an old pose.
  OnLateUpdate();
  LinkedVFX_->Play();
}

void LinkedVFXOwner::OnLateUpdate() {
  if (LinkedVFX_) LinkedVFX_->Owner().SetPose(Owner().Position(), Owner().Rotation());
}

void LinkedVFXOwner::OnDisable() {
  // Cleared first, so a second OnDisable finds nothing to stop.
  const Ref<FX> linked = std::exchange(LinkedVFX_, nullptr);
  if (!linked) return;
  linked->Finished().Remove(this, &LinkedVFXOwner::Unlink);
  linked->Stop();
}

}  // namespace Ostrel::Nembra::GameCore
