/*
 * Connects the camera to its data, replaces its look target and refuses to zoom.
 */
#include "game/map/screens/board_camera.h"

#include "engine/errors/errors.h"

namespace Vantor::ExplorationScoutMode {

void BoardCamera::Describe(TypeBuilder<BoardCamera>& type) {
  type.Base<BaseCamera>().Field("VirtualCamera", &BoardCamera::VirtualCamera_);
}

void BoardCamera::SetLookTarget(SceneObject* target) {
  // SetLookTargetsForBoard creates a new object for each board, so the former one would otherwise
  // pile up.
  if (VirtualCamera_->LookAt) Destroy(VirtualCamera_->LookAt.Get());
  VirtualCamera_->LookAt = target;
}

void BoardCamera::AdjustFOV(float, float) { throw NotImplemented("The map's camera cannot zoom"); }

}  // namespace Vantor::ExplorationScoutMode
