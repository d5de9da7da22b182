#pragma once
#include "framework/cinematics/cinematic_binding.h"

namespace Ostrel::Nembra::GameCore {

// Keeps a participant's object at the place of a placeholder while the cinematic plays.
class TransformSyncBinding final : public CinematicBindingOf<Ref<SceneObject>, CinematicBindingTargetTransform> {
 public:
  static void Describe(TypeBuilder<TransformSyncBinding>& type);

  using CinematicBindingOf::Rebind;
  void Rebind(CinematicBindingTargetTransform* toBind) override { SetBinding(Target(), toBind); }
  void SetBinding(const Ref<SceneObject>& target, CinematicBindingTargetTransform* toBind) override;
  void Release() override;

 private:
  void HandleDestroying(const SceneObject& tree);

  bool KeepCurrentLocationOnCinematicEnd_ = false;  // true: its parent moves to where the cinematic has left it

  Ref<SceneObject> syncedTransform_, previousParent_;
  Vec3 previousLocalPosition_{0}, previousLocalScale_{1};
  Quat previousLocalRotation_ = NoRotation;
};

}  // namespace Ostrel::Nembra::GameCore
