/*
 * Leads an invisible target along with the runner, and the virtual camera follows that target.
 * Configure hands over the runner and his motor, and until then Follow returns at once. While the
 * component is enabled, the rig's Updating event runs Follow, which works out the sideways offset,
 * the height and the yaw one by one and writes them as one pose. StopFollowing puts a second,
 * resting object in as the target while the first moves on with the runner, so following resumes
 * by swapping back.
 */
#include "game/runner/camera/runner_pawn_camera.h"

#include <algorithm>
#include <cmath>

#include "engine/cameras/camera_rig.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"

namespace Vantor {

void RunnerPawnCamera::Describe(TypeBuilder<RunnerPawnCamera>& type) {
  type.Base<BaseCamera>()
      .Field("VirtualCamera", &RunnerPawnCamera::VirtualCamera_)
      .Field("ImpulseListener", &RunnerPawnCamera::ImpulseListener_)
      .Field("Pitch", &RunnerPawnCamera::Pitch_)
      .Field("LaneStraddlePercent", &RunnerPawnCamera::LaneStraddlePercent_)
      .Field("AsideDampTime", &RunnerPawnCamera::AsideDampTime_)
      .Field("FreeFallDistance", &RunnerPawnCamera::FreeFallDistance_)
      .Field("HighJumpDistance", &RunnerPawnCamera::HighJumpDistance_)
      .Field("MaxGroundDistance", &RunnerPawnCamera::MaxGroundDistance_)
      .Field("YDampTime", &RunnerPawnCamera::YDampTime_)
      .Field("YawDampTime", &RunnerPawnCamera::YawDampTime_)
      .Field("CullingVolumeScale", &RunnerPawnCamera::CullingVolumeScale_);
}

void RunnerPawnCamera::OnCreate() {
  followTarget_ = &world->Create("CameraFollowTarget");
  ResumeFollowing();
  SetBaseFieldOfView(VirtualCamera_->FieldOfView);
  // Noted before any setting scales it: both shake methods measure against this gain, so repeated
  // settings replace each other instead of multiplying.
  startingImpulseGain_ = ImpulseListener_->Gain;
}

// The camera follows after all updates, because the runner may move later than this component's OnUpdate.
void RunnerPawnCamera::OnEnable() {
  cameraRig->Updating.Add(this, &RunnerPawnCamera::Follow);
  renderer->CullingVolumeScale = CullingVolumeScale_;
}
void RunnerPawnCamera::OnDisable() {
  cameraRig->Updating.Remove(this, &RunnerPawnCamera::Follow);
  renderer->CullingVolumeScale = Vec2(1);
}

// Both targets are objects that this component made in the world, so it removes them itself. The
// held one is null unless StopFollowing has run.
void RunnerPawnCamera::OnDestroy() {
  for (const Ref<SceneObject>& target : {followTarget_, heldTarget_}) {
    if (target) Destroy(target.Get());
  }
}

// The motor must be set before the cut, because AsideGoal reads it.
void RunnerPawnCamera::Configure(IRunnerPawn& runnerPawn, IRunnerMotor& motorToFollow) {
  runner_ = &runnerPawn.Transform();
  motor_ = &motorToFollow;
  CutToRunner();
}

// ---- following ----

void RunnerPawnCamera::Follow() {
  if (!runner_) return;
  constexpr float FarthestStep = 8;  // metres in one frame; a runner who moves farther was teleported
  const Vec3 step = runner_->Position() - runnerPlace_;
  if (Length(step) > FarthestStep) {
    CutToRunner();
  } else {
    // Each damped value is kept apart from the others, so the order of these three does not
    // matter, but all must come before the pose is written.
    GoAside(step, Time::Delta());
    GoUp(Time::Delta());
    Turn(Time::Delta());
  }
  // Must come after the step is measured and before the target is placed, which builds on this
  // position.
  runnerPlace_ = runner_->Position();
  PlaceFollowTarget();
  FollowTargetMoved();
}

// Puts every damped value straight on its goal and clears the speeds, so that no motion from the
// old place carries over. Needs Configure first.
void RunnerPawnCamera::CutToRunner() {
  runnerPlace_ = runner_->Position();
  aside_ = AsideGoal();
  height_ = heightGoal_ = runnerPlace_.y;
  yaw_ = EulerDegrees(runner_->Rotation()).y;
  asideSpeed_ = heightSpeed_ = yawSpeed_ = 0;
  isTurning_ = false;
  PlaceFollowTarget();
  for (const auto& stage : VirtualCamera_->Stages) stage->Reset();
  Cut();
}

// Signed metres along the runner's right: with the lane's centre 2 m to his right and a share of
// 0.3, the goal is 0.6. In the middle of the lane it is 0.
float RunnerPawnCamera::AsideGoal() const {
  return LaneStraddlePercent_ * Dot(motor_->GetRelativeCenterLaneOffset(), runner_->Right());
}

// The camera first stays in its own lane for a moment, and then follows the runner.
void RunnerPawnCamera::GoAside(Vec3 step, float seconds) {
  const Vec3 right = runner_->Right();
  // The offset is relative to the runner, so his own sidestep is taken off first: a step of 0.2 m
  // to the right turns 0 into -0.2, which leaves the camera where it was before the damping moves
  // it.
  aside_ = SmoothDamp(aside_ - Dot(step, right), AsideGoal(), asideSpeed_, AsideDampTime_, seconds);
}

void RunnerPawnCamera::GoUp(float seconds) {
  const GroundInfo ground = motor_->GroundInfo();
  const float feet = runner_->Position().y;
  // Facing up a slope, the forward direction points against the ground's normal, so the product is
  // negative. The small margin, a slope of about half a degree, keeps flat ground out.
  const bool overRisingGround = ground.OverGround && feet - ground.HitLocation.y < MaxGroundDistance_ &&
                                Dot(runner_->Forward(), ground.GroundSurfaceNormal) < -0.01f;
  const float road = feet + motor_->GetRelativeCenterLaneOffset().y;
  if (motor_->IsGrounded() || overRisingGround) {
    heightGoal_ = ground.OverGround ? ground.HitLocation.y : feet;
  } else {
    // The camera keeps its height until the runner is too far above or below, and from then on that distance.
    const float kept = std::clamp(height_, feet - HighJumpDistance_, std::max(feet + FreeFallDistance_, road));
    // With limits of 6 m up and 2 m down and a height of 0, feet at 7 pull the camera to 1, and
    // feet at -3 pull it to -1 unless the road is higher. Within the limits the goal stays at the
    // last one, and the damping goes on towards it. A pulled height moves with the runner, so its
    // speed starts again from 0.
    if (kept != height_) {
      height_ = heightGoal_ = kept;
      heightSpeed_ = 0;
    }
  }
  heightGoal_ = std::max(heightGoal_, road);  // over a gap it never sees the road from below
  height_ = SmoothDamp(height_, heightGoal_, heightSpeed_, YDampTime_, seconds);
}

// Copies the runner's yaw directly, except after HandleSharpTurn: then the yaw is damped until it
// is within 0.01 degrees, snaps to the goal and the flag clears.
void RunnerPawnCamera::Turn(float seconds) {
  const float yaw = EulerDegrees(runner_->Rotation()).y;
  if (isTurning_) yaw_ = SmoothDampAngle(yaw_, yaw, yawSpeed_, YawDampTime_, seconds);
  if (isTurning_ && std::abs(DeltaAngle(yaw_, yaw)) > 0.01f) return;
  yaw_ = yaw;
  yawSpeed_ = 0;
  isTurning_ = false;
}

void RunnerPawnCamera::PlaceFollowTarget() {
  // The offset is turned by the damped yaw, not the runner's own, so it swings round with the view
  // in a sharp turn. Pitch goes into the rotation only.
  Vec3 place = runnerPlace_ + Euler({0, yaw_, 0}) * Vec3(aside_, 0, 0);
  place.y = height_;
  followTarget_->SetPose(place, Euler({Pitch_, yaw_, 0}));
}

// ---- letting go ----

void RunnerPawnCamera::StopFollowing() {
  if (!heldTarget_) heldTarget_ = &world->Create("CameraHeldTarget");
  // Takes over the latest pose, so the picture does not jump when the targets are swapped.
  heldTarget_->SetPose(followTarget_->Position(), followTarget_->Rotation());
  SetFollowTarget(heldTarget_.Get());
}

Routine RunnerPawnCamera::ResumeFollowingOverTime(float duration) {
  const Ref<SceneObject> held = heldTarget_;
  for (float elapsed = 0; held && elapsed < duration; elapsed += Time::Delta()) {
    // Starts from the held object's present place each frame, so the shares add up: at half the
    // duration it covers half of what is left, not half of the whole way. A duration of 0 skips
    // the loop, and with it this division.
    held->SetPosition(Lerp(held->Position(), followTarget_->Position(), elapsed / duration));
    co_await NextFrame();
  }
  ResumeFollowing();
}

void RunnerPawnCamera::StopCinematicBindingControl(CinematicBindingTarget&) {
  VirtualCamera_->SetEnabled(true);
  ResumeFollowing();
}

// ---- the lens ----

void RunnerPawnCamera::AdjustFOV(float desiredFov, float duration) {
  // Two zooms at once would both write the field of view, so the earlier one ends first.
  zoom_.Kill();
  zoom_ = ValueTo(
      *VirtualCamera_, [](const VirtualCamera& camera) { return camera.FieldOfView; },
      [](VirtualCamera& camera, float degrees) { camera.FieldOfView = degrees; },
      std::clamp(desiredFov, 0.f, MaxFieldOfView), duration);
}

// With a starting gain of 2 and a gain of 1 this gives 0.5. A starting gain of 0 cannot be divided
// by and counts as intensity 0.
float RunnerPawnCamera::ScreenShakeIntensity() const {
  return startingImpulseGain_ == 0 ? 0 : ImpulseListener_->Gain / startingImpulseGain_;
}
void RunnerPawnCamera::SetScreenShakeIntensity(float intensity) {
  ImpulseListener_->Gain = startingImpulseGain_ * intensity;
}

}  // namespace Vantor
