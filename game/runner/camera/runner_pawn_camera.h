#pragma once
#include "engine/cameras/impulses.h"
#include "engine/cameras/virtual_camera.h"
#include "engine/tweens/tween.h"
#include "framework/cinematics/base_camera.h"
#include "game/names.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Vantor {

// The camera of a run. It leads an object that the virtual camera beside it follows: along with the runner, up only
// with high jumps, and softly round sharp corners.
class RunnerPawnCamera final : public BaseCamera {
 public:
  static void Describe(TypeBuilder<RunnerPawnCamera>& type);

  void Configure(IRunnerPawn& runnerPawn, IRunnerMotor& motorToFollow);
  VirtualCamera& Camera() const { return *VirtualCamera_; }
  bool IsRunnerGrounded() const { return !runner_ || motor_->IsGrounded(); }
  Event<> FollowTargetMoved;  // raised each frame, before the camera is placed
  Event<> Cut;  // raised when the runner was teleported, so that the camera jumps after him

  void HandleSharpTurn() { isTurning_ = true; }  // the view comes round behind the runner, instead of leaping after him
  void CutToRunner();  // needed only where a runner is put less than 8 m away: the camera cuts by itself after more
  void StopFollowing();  // the camera stays where it is
  void ResumeFollowing() { SetFollowTarget(followTarget_.Get()); }
  Routine ResumeFollowingOverTime(float duration);

  float Pitch() const { return Pitch_; }  // degrees down
  void SetPitch(float degrees) { Pitch_ = degrees; }

  float ScreenShakeIntensity() const;  // the player's setting; 1 is the designed strength
  void SetScreenShakeIntensity(float intensity);

  void SetFollowTarget(SceneObject* target) override { VirtualCamera_->Follow = target; }
  void SetLookTarget(SceneObject* target) override { VirtualCamera_->LookAt = target; }
  void AdjustFOV(float desiredFov, float duration) override;

  std::vector<ICinematicParticipant*> AdditionalParticipants() const override { return {}; }
  void CinematicStateChanged(const CinematicContext&) override {}
  void StartCinematicBindingControl(CinematicBindingTarget&) override { StopFollowing(); }
  void StopCinematicBindingControl(CinematicBindingTarget&) override;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void Follow();
  void GoAside(Vec3 step, float seconds);
  void GoUp(float seconds);
  void Turn(float seconds);
  void PlaceFollowTarget();
  float AsideGoal() const;

  Ref<VirtualCamera> VirtualCamera_;
  Ref<ImpulseListener> ImpulseListener_;
  float Pitch_ = 10;  // degrees down
  float LaneStraddlePercent_ = 0.3f;  // share of the way from the runner to his lane, during a lane change
  float AsideDampTime_ = 0.1f;  // seconds
  float FreeFallDistance_ = 2;  // metres that the runner may fall below the camera's height before it comes along
  float HighJumpDistance_ = 6;  // metres that he may rise above it
  float MaxGroundDistance_ = 5;  // metres above a slope that leads up: the camera climbs already
  float YDampTime_ = 0.15f;  // seconds
  float YawDampTime_ = 0.3f;  // seconds, after a sharp turn
  Vec2 CullingVolumeScale_{1};  // above 1 draws more than the picture shows, at its sides and edges

  IRunnerMotor* motor_ = nullptr;  // null without a runner
  Ref<SceneObject> runner_, followTarget_, heldTarget_;
  Tween zoom_;
  float startingImpulseGain_ = 1;

  Vec3 runnerPlace_{0};  // the runner's position in the last frame
  float aside_ = 0, asideSpeed_ = 0;  // metres to the right of the runner
  float height_ = 0, heightGoal_ = 0, heightSpeed_ = 0;
  float yaw_ = 0, yawSpeed_ = 0;  // degrees
  bool isTurning_ = false;  // until the view has caught up after a sharp turn
};

}  // namespace Vantor
