/*
 * Registers the types of this folder with the engine, each under a string name. The list is kept
 * by hand: a new type needs its header above and a line below.
 */
#include "engine/data/register.h"
#include "game/run/effects/close_call_detector.h"
#include "game/run/effects/fx_character.h"
#include "game/run/effects/hazard_level_switch_trigger.h"
#include "game/run/effects/in_game_gear_view_controller.h"
#include "game/run/effects/land_arrival.h"
#include "game/run/effects/material_effects.h"
#include "game/run/effects/power_activation_listener.h"
#include "game/run/effects/power_up_choice_temp_vfx.h"
#include "game/run/effects/spawn_throwable_object.h"
#include "game/run/effects/vfx_toggle.h"

// A specialisation chosen by the folder's path, so the string must match the one with which
// RegisterFolder is called.
template <>
void engine::RegisterFolder<"game/run/effects">() {
  using namespace Vantor;
  // The names are plain strings, so renaming a class does not change the name under which it is
  // registered.
  Register<AltBodyMaterialHolder>("AltBodyMaterialHolder");
  Register<AnimationCurveData>("AnimationCurveData");
  Register<AutoMovementShaderManager>("AutoMovementShaderManager");
  Register<CloseCallDetector>("CloseCallDetector");
  Register<ColorData>("ColorData");
  Register<FX_Character>("FX_Character");
  Register<FX_HazardResistance>("FX_HazardResistance");
  Register<FX_SetShaderPlayerPosition>("FX_SetShaderPlayerPosition");
  Register<FX_SteamController>("FX_SteamController");
  Register<HazardLevelSwitchTrigger>("HazardLevelSwitchTrigger");
  Register<InGameGearViewController>("InGameGearViewController");
  Register<LandArrival>("LandArrival");
  // The string leaves out the namespace FXSystem, as it does for SetPawnMaterial below.
  Register<FXSystem::PowerActivationListener>("PowerActivationListener");
  Register<PowerUpChoiceTempVFX>("PowerUpChoiceTempVFX");
  // An extension of a theme and not a component, but it is registered in the same way.
  Register<SegmentThemeArrivalExtension>("SegmentThemeArrivalExtension");
  Register<FXSystem::SetPawnMaterial>("SetPawnMaterial");
  Register<SpawnThrowableObject>("SpawnThrowableObject");
  Register<VFX_AutoDestroy>("VFX_AutoDestroy");
  Register<VFX_Toggle>("VFX_Toggle");
}
