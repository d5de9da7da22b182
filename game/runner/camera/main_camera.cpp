/*
 * Chooses which set of custom blends the camera director uses, from two sets described as fields.
 */
#include "game/runner/camera/main_camera.h"

namespace Vantor {

void MainCamera::Describe(TypeBuilder<MainCamera>& type) {
  type.Field("DefaultBlends", &MainCamera::DefaultBlends_).Field("NoBlends", &MainCamera::NoBlends_);
}

void MainCamera::ToggleBlends(bool on) { Director().CustomBlends = on ? DefaultBlends_ : NoBlends_; }

}  // namespace Vantor
