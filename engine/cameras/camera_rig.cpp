/*
 * Chooses the live virtual camera once a frame and has the active directors place their cameras by
 * it, after listeners of Updating have moved what the cameras follow.
 */
#include "engine/cameras/camera_rig.h"

#include "engine/cameras/impulses.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"

namespace engine {

VirtualCamera* CameraRig::Wanted() const {
  VirtualCamera* best = nullptr;
  for (const Ref<VirtualCamera>& camera : cameras_) {
    // With >= a camera enabled later wins a tie: of two with priority 10, the second.
    if (camera && camera->ActiveAndEnabled() && (!best || camera->Priority >= best->Priority)) best = camera.Get();
  }
  return best;
}

void CameraRig::Update() {
  Updating();
  impulses->RemoveFinished();
  for (std::size_t i = 0; i < directors_.size(); ++i) {
    // The index and the copied Ref stay usable when a callback changes directors_.
    const Ref<CameraDirector> director = directors_[i];
    if (!director || !director->ActiveAndEnabled()) continue;
    try {
      director->Place(Wanted(), director->Unscaled ? Time::UnscaledDelta() : Time::Delta());
      if (director) Updated(*director);
    } catch (...) {
      LogException(std::current_exception(), "The camera rig", director.Get());
    }
  }
}

}  // namespace engine
