/*
 * Turns runner events and requests by name into camera changes. State, turn and segment events are
 * matched against the presets in the settings, and CanSwitch tells whether current_ may be
 * replaced. Film then starts a routine that blends to the preset, holds it and usually blends back
 * to main_, with Show writing the values to one shared virtual camera. Rig cameras are virtual
 * cameras of their own with a separate routine, so a preset can stay current while one of them
 * films. OnEnable has to run before OnStart, which already shows main_.
 */
#include "game/runner/camera/runner_camera_controller.h"

#include <algorithm>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/runner/camera/clamp_camera_position.h"
#include "game/runner/camera/main_camera.h"

namespace Vantor {

void RunnerCameraController::Describe(TypeBuilder<RunnerCameraController>& type) {
  type.Field("CameraSettings", &RunnerCameraController::CameraSettings_)
      .Field("RunnerPawnCamera", &RunnerCameraController::RunnerPawnCamera_);
}

void RunnerCameraController::OnEnable() {
  ActiveInstance_ = this;
  // Both pointers are set before any event can arrive, because CanSwitch and
  // CurrentCameraAttributes read through current_ without a null check.
  main_ = current_ = &CameraSettings_->MainCamera();
  StartRoutine(ListenToRunner());
}

void RunnerCameraController::OnStart() {
  VirtualCamera& camera = RunnerPawnCamera_->Camera();
  auto& clamp = PartOf<ClampCameraPosition>(camera.Owner());
  clamp.SetEnabled(CameraSettings_->UseHorizontalClamp());
  clamp.Initialize(*this, CameraSettings_->HorizontalClampThreshold());
  for (const RigCameraEntry& entry : CameraSettings_->RigCameras()) {
    // The copies are made in the order of the settings, so that an entry and its camera share one
    // index. They start asleep and so don't take over the picture until asked for.
    rigCameras_.emplace_back(InstantiateAsleep(entry.Template->Owner()).Find<VirtualCamera>());
    rigCameras_.back()->Follow = camera.Follow;
  }
  RunnerPawnCamera_->FollowTargetMoved.Add(this, &RunnerCameraController::Aim);
  RunnerPawnCamera_->Cut.Add(this, &RunnerCameraController::ShowMainAtOnce);
  ShowMainAtOnce();
}

// The rig cameras are objects that OnStart created, so they are removed here; the check passes
// over those that are already gone.
void RunnerCameraController::OnDestroy() {
  for (const Ref<VirtualCamera>& camera : rigCameras_) {
    if (camera) Destroy(&camera->Owner());
  }
}

// ---- the picture ----

RunnerCameraController::Look RunnerCameraController::LookOf(const CameraAttributes& preset) {
  return {preset.Offset, preset.FollowSpeedDelay, preset.LensFOV, preset.Tilt};
}

// Reads the values in use now, which may lie midway through a blend. Tilt comes from tilt_ because
// the camera's rotation already has the road's angles mixed in.
RunnerCameraController::Look RunnerCameraController::CurrentLook() const {
  const VirtualCamera& camera = RunnerPawnCamera_->Camera();
  const auto* body = camera.Stage<FramingBody>();
  return {body->TrackedOffset, body->Damping, camera.FieldOfView, tilt_};
}

void RunnerCameraController::Show(const Look& look) {
  VirtualCamera& camera = RunnerPawnCamera_->Camera();
  auto* body = camera.Stage<FramingBody>();
  body->TrackedOffset = look.Offset;
  body->Damping = look.Damping;
  camera.FieldOfView = look.FieldOfView;
  tilt_ = look.Tilt;
  Aim();
}

// The view turns with the road, whichever preset is used.
void RunnerCameraController::Aim() {
  const VirtualCamera& camera = RunnerPawnCamera_->Camera();
  if (!camera.Follow) return;
  const Vec3 angles = EulerDegrees(camera.Follow->Rotation());
  // Tilt.x turns the view and Tilt.y lowers it. With the target at pitch 0 and yaw 90, a tilt of
  // {10, 5} gives pitch 5 and yaw 100. Roll is dropped, so the horizon stays level.
  camera.Owner().SetRotation(Euler({angles.x + tilt_.y, angles.y + tilt_.x, 0}));
}

void RunnerCameraController::ShowMainAtOnce() {
  // A preset routine still running would overwrite the main look on its next frame, so it is
  // stopped first.
  presetRoutine_.Stop();
  current_ = main_;
  Show(LookOf(*main_));
}

// ---- what calls for another camera ----

Routine RunnerCameraController::ListenToRunner() {
  // The handler may be registered after this component is enabled. Until it is found, hub_ is null
  // and IsSwitchingLane answers false.
  co_await Until([] { return ServiceLocator::Find<RunnerPawnStatesHandler>() != nullptr; });
  RunnerPawnStatesHandler& hub = Services().Resolve<RunnerPawnStatesHandler>();
  if (hub_ == &hub) co_return;  // this component was disabled and enabled again
  hub_ = &hub;
  hub.OnRunnerPawnStateChanged.Add(this, &RunnerCameraController::HandleStateChange);
  hub.OnSegmentChanged.Add(this, &RunnerCameraController::HandleSegmentChange);
  hub.OnExtraJumpPerformed.Add(this, [this] { RequestAllFor("ExtraJump"); });
  hub.OnRunnerTakingTurn.Add(this, [this](bool started, LaneChangeDirection direction) {
    // Only the start of a turn asks for a preset; when it ends is up to the preset's own
    // condition.
    if (started) RequestAllFor(IsToTheLeft(direction) ? "LeftTurn" : "RightTurn");
  });
  hub.OnRunnerTakingSharpTurn.Add(RunnerPawnCamera_.Get(), &RunnerPawnCamera::HandleSharpTurn);
  hub.OnMaxLaneReached.Add(this, [this](bool reached) { isMaxLaneReached_ = reached; });
}

void RunnerCameraController::HandleStateChange(const IReadOnlyState& state) {
  // Other states don't switch presets here, even if a preset names them in PawnStateToActivate.
  constexpr std::string_view switching[] = {"DeathState", "FastFallingState", "SlidingState", "JumpingState"};
  const IReadOnlyState* previous = hub_->PreviousRunnerPawnState();
  const bool revived = previous && previous->DisplayName() == "DeathState" && state.DisplayName() == "RunningState";
  // A revival leads back to the main preset without asking CanSwitch, so it also ends presets that
  // cannot be interrupted.
  if (revived && current_ != main_) {
    StartRoutine(presetRoutine_, ReturnToMain(current_->TransitionDurationEnd));
  } else if (std::ranges::count(switching, state.DisplayName()) > 0) {
    TransitionToDifferentCamera(state);
  }
}

void RunnerCameraController::RequestAllFor(std::string_view trigger) {
  for (const CameraAttributes& preset : CameraSettings_->Cameras()) {
    if (preset.PawnStateToActivate == trigger && CanSwitch()) Film(preset);
  }
}

void RunnerCameraController::HandleSegmentChange(const std::string& name) {
  const auto fits = [&](const CameraAttributes& preset) {
    return name.find(preset.StringInSegmentToCheck) != std::string::npos;
  };
  for (const CameraAttributes& preset : CameraSettings_->Cameras()) {
    if (!preset.UseSegmentNameToActivate || !fits(preset) || &preset == current_) continue;
    if (CanSwitch()) Film(preset);
    return;
  }
  // Reached when no other preset fits. A preset for "Bridge" thus stays from "BridgeStart" to
  // "BridgeEnd" and gives way at "Town", if it waits for the segment to end.
  if (current_ == main_ || !current_->WaitUntilSegmentNoLongerHasString || fits(*current_)) return;
  StartRoutine(presetRoutine_, ReturnToMain(current_->TransitionDurationEnd));
}

void RunnerCameraController::TransitionToDifferentCamera(const IReadOnlyState& runnerPawnState) {
  const auto* preset = CameraSettings_->GetAttributesByRunnerPawnState(runnerPawnState.DisplayName());
  if (preset && CanSwitch()) Film(*preset);
}

void RunnerCameraController::RequestShakeAfterTakeDamage() {
  // Ends the previous shake first, so that quick hits restart the shake and don't add up.
  if (shake_) shake_->Cancel(impulses->CurrentTime(), true);
  const ImpulseDefinition shake{
      .Strength = CameraSettings_->ShakeIntensity(), .SustainTime = CameraSettings_->ShakeDuration(), .DecayTime = 0};
  shake_ = impulses->Create(shake, Owner().Position(), Up);
}

void RunnerCameraController::TransitionToDifferentCamera(std::string_view cameraNameToTransition,
                                                         bool forceTransition) {
  if (!forceTransition && !CanSwitch()) return;
  // Presets are searched before rig cameras, so a preset wins if both have the name.
  if (const auto* preset = CameraSettings_->GetAttributesByName(cameraNameToTransition)) return Film(*preset);
  const RigCameraEntry* entry = CameraSettings_->GetRigCameraByName(cameraNameToTransition);
  if (!entry) {
    return LogError("There's no match for that camera name: " + std::string(cameraNameToTransition), this);
  }
  // A rig camera held with UntilNewCameraGetsTriggered is never switched off by its own routine,
  // so this has to do it.
  for (const Ref<VirtualCamera>& other : rigCameras_) other->Owner().SetActive(false);
  // The distance from the start of the list is the index: the third entry gives 2 and so
  // rigCameras_[2].
  StartRoutine(rigCameraRoutine_, FilmWithRigCamera(entry, rigCameras_[entry - CameraSettings_->RigCameras().data()]));
}

// ---- presets ----

void RunnerCameraController::Film(const CameraAttributes& preset) { StartRoutine(presetRoutine_, FilmWith(&preset)); }

Routine RunnerCameraController::FilmWith(const CameraAttributes* preset) {
  current_ = preset;
  co_await BlendTo(LookOf(*preset), preset->TransitionDurationStart);
  // HandleSegmentChange ends such a preset, so its stop condition and time are not used.
  if (preset->UseSegmentNameToActivate && preset->WaitUntilSegmentNoLongerHasString) co_return;
  co_await HoldFor(preset->ConditionToStop, preset->TimeToStayActive);
  // Leaves current_ on this preset, so CanBeInterrupted keeps deciding what may replace it.
  if (preset->ConditionToStop == DurationConditions::UntilNewCameraGetsTriggered) co_return;
  co_await ReturnToMain(preset->TransitionDurationEnd);
}

Routine RunnerCameraController::HoldFor(DurationConditions condition, float seconds) {
  const auto isGrounded = [this] { return RunnerPawnCamera_->IsRunnerGrounded(); };
  switch (condition) {
    case DurationConditions::Time:
      // Zero or less ends the hold at once, with no frame in between.
      if (seconds > 0) co_await Seconds(seconds);
      co_return;
    case DurationConditions::IsGrounded: co_await Until([=] { return !isGrounded(); }); co_return;
    case DurationConditions::IsNotGrounded:
      co_await NextFrame();  // a runner who jumps leaves the ground one frame later
      co_await Until(isGrounded);
      co_return;
    case DurationConditions::UntilNewCameraGetsTriggered: co_return;
  }
}

Routine RunnerCameraController::ReturnToMain(float seconds) {
  co_await BlendTo(LookOf(*main_), seconds);
  // Set only after the blend, so a preset that cannot be interrupted still blocks requests while
  // it fades out.
  current_ = main_;
}

Routine RunnerCameraController::BlendTo(Look goal, float seconds) {
  const Look start = CurrentLook();
  // Time starts at one frame's delta, so the first step already moves. For one second at 0.25 a
  // frame, a field of view from 62 to 70 shows 64, 66 and 68, then the goal. With zero seconds the
  // loop is skipped, which also avoids dividing by zero.
  for (float time = Time::Delta(); time < seconds; time += Time::Delta()) {
    const float share = time / seconds;
    Show({Lerp(start.Offset, goal.Offset, share), Lerp(start.Damping, goal.Damping, share),
          Lerp(start.FieldOfView, goal.FieldOfView, share), Lerp(start.Tilt, goal.Tilt, share)});
    co_await NextFrame();
  }
  Show(goal);
}

Routine RunnerCameraController::FilmWithRigCamera(const RigCameraEntry* entry, Ref<VirtualCamera> camera) {
  if (MainCamera::InstanceExists()) {
    // Set before the camera wakes, so that the director has this blend when the change happens. It
    // stays set and so serves the way back too.
    MainCamera::Instance()->Director().DefaultBlend = {.Style = entry->TransitionStyle,
                                                       .Seconds = entry->TransitionDuration};
  }
  camera->Owner().SetActive(true);
  if (entry->ConditionToStop == DurationConditions::Time) co_await NextFrame();  // is seen for a frame at least
  co_await HoldFor(entry->ConditionToStop, entry->TimeToStayActive);
  // The camera may have been destroyed during the wait, hence the second check.
  if (entry->ConditionToStop != DurationConditions::UntilNewCameraGetsTriggered && camera) {
    camera->Owner().SetActive(false);
  }
}

}  // namespace Vantor
