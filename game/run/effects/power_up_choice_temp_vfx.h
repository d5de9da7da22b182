#pragma once
#include <optional>

#include "engine/math/curve.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnCamera;

// A trigger that moves the run's camera to another view for a moment and then back.
class PowerUpChoiceTempVFX final : public Component {
 public:
  static void Describe(TypeBuilder<PowerUpChoiceTempVFX>& type);
  void OnTriggerEnter(Collider& other) override;
  void OnDisable() override { End(); }

 private:
  struct Shot {
    float FieldOfView, CameraDistance, Pitch;  // degrees, metres, degrees downwards
  };
  Routine Transition();
  void Show(const Shot& shot) const;
  void End();

  Curve TransitionInCurve_;  // share of the transition over seconds; ends with the last key
  Curve TransitionOutCurve_;  // not used
  std::optional<float> StartFieldOfView_, StartCameraDistance_, StartPitch_;  // empty: as usual
  float EndFieldOfView_ = 40, EndCameraDistance_ = 6, EndPitch_ = 10;

  Ref<RunnerPawnCamera> RunnerPawnCam_;  // null while the camera has its normal view
  Shot normal_{};
};

}  // namespace Vantor
