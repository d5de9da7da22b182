#include "engine/data/register.h"
#include "game/runner/body/tints/character_material_fx_controller.h"

template <>
void engine::RegisterFolder<"game/runner/body/tints">() {
  using namespace Vantor;
  Register<CharacterMaterialFXCollection>("CharacterMaterialFXCollection");
  Register<CharacterMaterialFXController>("CharacterMaterialFXController");
}
