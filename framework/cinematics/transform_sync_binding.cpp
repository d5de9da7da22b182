/*
 * Borrows a participant's object for a cinematic. Binding saves its parent and local pose, then
 * moves it under the placeholder's parent with the placeholder's local pose and scale. Release
 * puts back what was saved, and also runs early when a tree above the object is being destroyed.
 */
#include "framework/cinematics/transform_sync_binding.h"

#include "engine/objects/world.h"

namespace Ostrel::Nembra::GameCore {

void TransformSyncBinding::Describe(TypeBuilder<TransformSyncBinding>& type) {
  type.Base<CinematicBindingOf>();
  type.Field("KeepCurrentLocationOnCinematicEnd", &TransformSyncBinding::KeepCurrentLocationOnCinematicEnd_);
}

void TransformSyncBinding::SetBinding(const Ref<SceneObject>& target, CinematicBindingTargetTransform* toBind) {
  SceneObject* synced = toBind ? toBind->GetTypedValue() : nullptr;
  if (!synced) return;
  syncedTransform_ = synced;
  // Saved before the calls below, which overwrite these very values.
  previousParent_ = synced->Parent();
  previousLocalPosition_ = synced->LocalPosition();
  previousLocalScale_ = synced->LocalScale();
  previousLocalRotation_ = synced->LocalRotation();
  if (!world->Destroying.Has(this, &TransformSyncBinding::HandleDestroying))
    world->Destroying.Add(this, &TransformSyncBinding::HandleDestroying);
  synced->SetParent(target->Parent());
  synced->SetLocalPose(target->LocalPosition(), target->LocalRotation());
  synced->SetLocalScale(target->LocalScale());
}

// Takes the participant's object out of a tree of the cinematic before that tree is destroyed.
void TransformSyncBinding::HandleDestroying(const SceneObject& tree) {
  // The walk starts at the parent, so destroying the object itself does not lead to a release
  // here.
  for (const SceneObject* host = syncedTransform_ ? syncedTransform_->Parent() : nullptr; host; host = host->Parent()) {
    if (host == &tree) return Release();
  }
}

void TransformSyncBinding::Release() {
  world->Destroying.Remove(this, &TransformSyncBinding::HandleDestroying);
  if (syncedTransform_) {
    SceneObject& synced = *syncedTransform_;
    // Reads the pose the cinematic left, so it must run before the object is moved back. The
    // restored local offset then applies from the parent's new place.
    if (previousParent_ && KeepCurrentLocationOnCinematicEnd_)
      previousParent_->SetPose(synced.Position(), synced.Rotation());
    synced.SetParent(previousParent_.Get());  // to the top of the scene if it had no parent
    synced.SetLocalPose(previousLocalPosition_, previousLocalRotation_);
    synced.SetLocalScale(previousLocalScale_);
  }
  // Once both are null, another Release leaves the object alone.
  syncedTransform_ = previousParent_ = nullptr;
}

}  // namespace Ostrel::Nembra::GameCore
