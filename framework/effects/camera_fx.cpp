/*
 * Lets effects zoom the live camera and shake cameras with impulses. CameraFX finds the BaseCamera
 * of the live virtual camera and caches it, and CameraZoom sends its changes of view there. The
 * impulse sources go another way: they create events in the shared impulse system from their
 * definition and keep them, so that Stop can cancel what Play began.
 */
#include "framework/effects/camera_fx.h"

#include "engine/cameras/camera_director.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"

namespace Ostrel::Nembra::GameCore {

void BaseCamera::Describe(TypeBuilder<BaseCamera>& type) { type.Field("BindingTargets", &BaseCamera::BindingTargets_); }

std::vector<CinematicBindingTarget*> BaseCamera::BindingTargets() const {
  std::vector<CinematicBindingTarget*> targets;
  for (const auto& target : BindingTargets_) {
    if (target) targets.push_back(target.Get());
  }
  return targets;
}

// Goes from the main camera to the director on its object, to the live virtual camera and to the
// BaseCamera beside it. A gap anywhere gives null and caches nothing, so the next call searches
// again.
BaseCamera* CameraFX::Camera() {
  if (camera_) return camera_.Get();
  const engine::Camera* const main = engine::Camera::Main();
  const auto* const director = main ? main->Owner().Find<CameraDirector>() : nullptr;
  const VirtualCamera* const live = director ? director->Live() : nullptr;
  if (live) camera_ = live->Owner().Find<BaseCamera>();
  return camera_.Get();
}

void CameraZoom::Describe(TypeBuilder<CameraZoom>& type) {
  type.Field("FieldOfView", &CameraZoom::FieldOfView_)
      .Field("TransitionDuration", &CameraZoom::TransitionDuration_)
      .Field("ResetDuration", &CameraZoom::ResetDuration_);
}
void CameraZoom::Play() {
  if (Camera()) Camera()->AdjustFOV(FieldOfView_, TransitionDuration_);
}
void CameraZoom::Stop() {
  if (Camera()) Camera()->AdjustFOV(Camera()->BaseFieldOfView(), ResetDuration_);
}

// ---- impulses ----

void ImpulseSource::Describe(TypeBuilder<ImpulseSource>& type) {
  type.Field("ImpulseDefinition", &ImpulseSource::ImpulseDefinition_);
}
std::shared_ptr<ImpulseEvent> ImpulseSource::CreateImpulse() const {
  return impulses->Create(ImpulseDefinition_, Owner().Position(), {0, -1, 0});
}
void ImpulseSource::Cancel(ImpulseEvent& impulse) { impulse.Cancel(impulses->CurrentTime(), true); }

void InstantImpulseSource::Play() {
  if (impulseEvent_) {
    Cancel(*impulseEvent_);
    impulses->Clear();
  }
  impulseEvent_ = CreateImpulse();
}
void InstantImpulseSource::Stop() {
  if (impulseEvent_) Cancel(*impulseEvent_);
}

void LoopingImpulseSource::Play() { StartRoutine(generating_, GenerateImpulses()); }
void LoopingImpulseSource::Stop() {
  // The routine ends first, so that no new jolt follows the cancelled ones.
  generating_.Stop();
  for (const auto& impulse : impulses_) Cancel(*impulse);
  impulses_.clear();
}
Routine LoopingImpulseSource::GenerateImpulses() {
  while (true) {
    impulses_.push_back(CreateImpulse());
    // Attack 0.1 and sustain 0.4 start a new jolt every 0.5 seconds, just as the former one leaves
    // its sustain.
    co_await Seconds(ImpulseDefinition().AttackTime + ImpulseDefinition().SustainTime);
  }
}

}  // namespace Ostrel::Nembra::GameCore
