#pragma once
#include <vector>

#include "framework/cinematics/cinematic_binding.h"
#include "framework/cinematics/cinematic_participant.h"

namespace Ostrel::Nembra::GameCore {

// Base of the game's cameras, such as those of the run and of the map.
class BaseCamera : public Component, public ICinematicParticipant {
 public:
  static void Describe(TypeBuilder<BaseCamera>& type);
  static constexpr float MaxFieldOfView = 179;  // degrees

  float BaseFieldOfView() const { return baseFieldOfView_; }  // degrees, at rest

  std::vector<CinematicBindingTarget*> BindingTargets() const override;
  virtual void SetFollowTarget(SceneObject* target) = 0;
  virtual void SetLookTarget(SceneObject* target) = 0;
  virtual void AdjustFOV(float desiredFov, float duration) = 0;  // degrees, seconds

 protected:
  void SetBaseFieldOfView(float degrees) { baseFieldOfView_ = degrees; }

 private:
  float baseFieldOfView_ = 60;
  std::vector<Ref<CinematicBindingTarget>> BindingTargets_;  // what cinematics may control
};

}  // namespace Ostrel::Nembra::GameCore
