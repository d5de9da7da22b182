/*
 * Decides whether a piece fills ground cells and copies pieces, with their chosen look, into
 * another stretch.
 */
#include "game/track/parts/part_instance.h"

#include <cmath>

namespace Ostrel::Nembra::RunnerMode {

bool PartInstance::OccupiesVoxelGrid() const {
  // The x part of the turned forward axis is the sine of the turn: 20 degrees gives 0.34 and
  // counts, 45 gives 0.71 and doesn't, while 180 gives 0 and counts.
  return Template().OccupiesVoxelGrid() && std::abs((LocalRotation() * Forward).x) < 0.5f;
}

std::shared_ptr<PartInstance> PartInstance::MakeCopyWithNewLocation(Vec3 position, Quat rotation, SceneObject& root,
                                                                    bool shouldBeIgnored) const {
  auto copy = std::make_shared<PartInstance>(InitData.CopyWithNewLocation(position, rotation, shouldBeIgnored), root);
  // LookInstance stays null in the copy; only the choice of look is carried over.
  copy->isCopy_ = true;
  copy->selectedObject_ = selectedObject_;
  copy->partLODRepresentation_ = partLODRepresentation_;
  return copy;
}

}  // namespace Ostrel::Nembra::RunnerMode
