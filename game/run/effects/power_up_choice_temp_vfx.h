#pragma once
#include "engine/math/curve.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnCamera;

// A trigger that draws the run's camera to another view for a moment. Afterwards it is as before.
class PowerUpChoiceTempVFX final : public Component {
 public:
  static void Describe(TypeBuilder<PowerUpChoiceTempVFX>& type);
  void OnTriggerEnter(Collider& other) override;
  void OnDisable() override { End(); }

 private:
  struct Shot {
    float FieldOfView, CameraDistance, Pitch;  // degrees, metres, degrees down
  };
  Routine Transition();
  void Show(const Shot& shot) const;
  void End();

  Curve TransitionInCurve_;  // share of the way over seconds; the last key ends it
  float EndFieldOfView_ = 40, EndCameraDistance_ = 6, EndPitch_ = 10;

  Ref<RunnerPawnCamera> RunnerPawnCam_;  // while it is away from its usual view
  Shot start_{};
};

}  // namespace Vantor
