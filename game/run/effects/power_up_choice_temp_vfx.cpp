/*
 * Shows another camera view for a moment when the runner enters the trigger. The entry stores the
 * run's camera and starts Transition, which saves the normal view, moves along the curve and calls
 * End. Disabling the component calls End too, so the camera is not left in the changed view.
 */
#include "game/run/effects/power_up_choice_temp_vfx.h"

#include <algorithm>

#include "engine/cameras/camera_stages.h"
#include "engine/loop/time.h"
#include "engine/physics/collider.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void PowerUpChoiceTempVFX::Describe(TypeBuilder<PowerUpChoiceTempVFX>& type) {
  type.Field("TransitionInCurve", &PowerUpChoiceTempVFX::TransitionInCurve_)
      .Field("TransitionOutCurve", &PowerUpChoiceTempVFX::TransitionOutCurve_)
      .Field("StartFieldOfView", &PowerUpChoiceTempVFX::StartFieldOfView_)
      .Field("EndFieldOfView", &PowerUpChoiceTempVFX::EndFieldOfView_)
      .Field("StartCameraDistance", &PowerUpChoiceTempVFX::StartCameraDistance_)
      .Field("EndCameraDistance", &PowerUpChoiceTempVFX::EndCameraDistance_)
      .Field("StartPitch", &PowerUpChoiceTempVFX::StartPitch_)
      .Field("EndPitch", &PowerUpChoiceTempVFX::EndPitch_);
}

void PowerUpChoiceTempVFX::OnTriggerEnter(Collider& other) {
  auto* const run = IRunnerGameLifetime::ActiveInstance();
  // A second entry during a transition is ignored, as it would save a changed view as the normal
  // one.
  if (!run || RunnerPawnCam_ || !other.Owner().Find<RunnerPawnExtension>()) return;
  RunnerPawnCam_ = run->RunnerVirtualCamera();
  if (RunnerPawnCam_) StartRoutine(Transition());
}

Routine PowerUpChoiceTempVFX::Transition() {
  const auto* const body = RunnerPawnCam_->Camera().Stage<FramingBody>();
  // Read before the first Show, which overwrites the distance and the pitch.
  normal_ = {RunnerPawnCam_->BaseFieldOfView(), body ? body->Distance : 0, RunnerPawnCam_->Pitch()};
  const Shot start{StartFieldOfView_.value_or(normal_.FieldOfView),
                   StartCameraDistance_.value_or(normal_.CameraDistance), StartPitch_.value_or(normal_.Pitch)};
  // The reference is tested again after each frame because End may have cleared it meanwhile.
  for (float t = 0; t < TransitionInCurve_.End() && RunnerPawnCam_; t += Time::Delta()) {
    const float a = std::clamp(TransitionInCurve_.At(t), 0.f, 1.f);
    // From a field of view of 60 to the default 40, a share of 0.25 gives 55 degrees.
    Show({std::lerp(start.FieldOfView, EndFieldOfView_, a), std::lerp(start.CameraDistance, EndCameraDistance_, a),
          std::lerp(start.Pitch, EndPitch_, a)});
    co_await NextFrame();
  }
  End();
}

void PowerUpChoiceTempVFX::Show(const Shot& shot) const {
  RunnerPawnCam_->Camera().FieldOfView = shot.FieldOfView;
  if (auto* const body = RunnerPawnCam_->Camera().Stage<FramingBody>()) body->Distance = shot.CameraDistance;
  RunnerPawnCam_->SetPitch(shot.Pitch);
}

void PowerUpChoiceTempVFX::End() {
  // The normal view returns in one step. A second call finds null and does nothing.
  if (RunnerPawnCam_) Show(normal_);
  RunnerPawnCam_ = nullptr;
}

}  // namespace Vantor
