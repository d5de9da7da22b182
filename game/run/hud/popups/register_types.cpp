/*
 * Registers the popup data asset and both popup components under their class names.
 */
#include "engine/data/register.h"
#include "game/run/hud/popups/vfx_controller.h"

template <>
void engine::RegisterFolder<"game/run/hud/popups">() {
  using namespace Vantor::UI;
  Register<BoardVFX>("BoardVFX");
  Register<VFXController>("VFXController");
  Register<VFXPrefab>("VFXPrefab");
}
