/*
 * Makes the component and asset types of the tints folder known to the engine under the given
 * names, so that code and data can refer to them by text.
 */
#include "engine/data/register.h"
#include "game/runner/body/tints/change_runner_material_fx.h"
#include "game/runner/body/tints/character_material_fx_controller.h"

template <>
void engine::RegisterFolder<"game/runner/body/tints">() {
  using namespace Vantor;
  Register<ChangeRunnerMaterialFX>("ChangeRunnerMaterialFX");
  Register<CharacterMaterialFXCollection>("CharacterMaterialFXCollection");
  Register<CharacterMaterialFXController>("CharacterMaterialFXController");
  Register<LegacySwapRunnerPawnMaterial>("LegacySwapRunnerPawnMaterial");
}
