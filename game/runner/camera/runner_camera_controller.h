#pragma once
#include <vector>

#include "engine/cameras/camera_stages.h"
#include "game/names.h"
#include "game/runner/camera/camera_settings.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "game/runner/events/runner_pawn_states_handler.h"

namespace Vantor {

// Films a run as its settings say: usually with the main preset, with others in certain moments, and with cameras of
// their own when code asks for one by name. Sits beside the RunnerPawnCamera.
class RunnerCameraController final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerCameraController>& type);
  static RunnerCameraController* ActiveInstance() { return ActiveInstance_.Get(); }  // null if there is no run

  // forceTransition: also replaces a preset that cannot be interrupted.
  void TransitionToDifferentCamera(std::string_view cameraNameToTransition, bool forceTransition);
  void TransitionToDifferentCamera(const IReadOnlyState& runnerPawnState);
  void RequestShakeAfterTakeDamage();  // as strong and as long as CameraSettings say
  const CameraAttributes& CurrentCameraAttributes() const { return *current_; }

  bool IsMaxLaneReached() const { return isMaxLaneReached_; }
  bool IsSwitchingLane() const { return hub_ && hub_->IsChangingLanes(); }

  void OnEnable() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  struct Look {  // the camera values that a preset sets
    Vec3 Offset, Damping;
    float FieldOfView;
    Vec2 Tilt;
  };
  static Look LookOf(const CameraAttributes& preset);
  Look CurrentLook() const;
  void Show(const Look& look);
  void Aim();

  Routine ListenToRunner();
  void HandleStateChange(const IReadOnlyState& state);
  void HandleSegmentChange(const std::string& name);
  void RequestAllFor(std::string_view trigger);
  void ShowMainAtOnce();

  bool CanSwitch() const { return current_ == main_ || current_->CanBeInterrupted; }
  void Film(const CameraAttributes& preset);
  Routine FilmWith(const CameraAttributes* preset);
  Routine HoldFor(DurationConditions condition, float seconds);
  Routine ReturnToMain(float seconds);
  Routine BlendTo(Look goal, float seconds);
  Routine FilmWithRigCamera(const RigCameraEntry* entry, Ref<VirtualCamera> camera);

  static inline constinit Ref<RunnerCameraController> ActiveInstance_;
  Ref<CameraSettings> CameraSettings_;
  Ref<RunnerPawnCamera> RunnerPawnCamera_;

  Ref<RunnerPawnStatesHandler> hub_;
  const CameraAttributes* main_ = nullptr;  // owned by the settings; every other preset leads back to it
  const CameraAttributes* current_ = nullptr;  // owned by the settings
  Vec2 tilt_{0};
  std::shared_ptr<ImpulseEvent> shake_;  // the latest shake, which may have ended
  RoutineHandle presetRoutine_, rigCameraRoutine_;
  std::vector<Ref<VirtualCamera>> rigCameras_;  // one for each in the settings
  bool isMaxLaneReached_ = false;
};

}  // namespace Vantor
