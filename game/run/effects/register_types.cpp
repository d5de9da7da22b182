#include "engine/data/register.h"
#include "game/run/effects/close_call_detector.h"
#include "game/run/effects/fx_character.h"
#include "game/run/effects/hazard_level_switch_trigger.h"
#include "game/run/effects/land_arrival.h"
#include "game/run/effects/power_activation_listener.h"
#include "game/run/effects/power_up_choice_temp_vfx.h"
#include "game/run/effects/spawn_throwable_object.h"
#include "game/run/effects/vfx_toggle.h"

template <>
void engine::RegisterFolder<"game/run/effects">() {
  using namespace Vantor;
  Register<CloseCallDetector>("CloseCallDetector");
  Register<FX_Character>("FX_Character");
  Register<FX_HazardResistance>("FX_HazardResistance");
  Register<FXSystem::PowerActivationListener>("PowerActivationListener");
  Register<FXSystem::SetPawnMaterial>("SetPawnMaterial");
  Register<HazardLevelSwitchTrigger>("HazardLevelSwitchTrigger");
  Register<LandArrival>("LandArrival");
  Register<PowerUpChoiceTempVFX>("PowerUpChoiceTempVFX");
  Register<SegmentThemeArrivalExtension>("SegmentThemeArrivalExtension");
  Register<SpawnThrowableObject>("SpawnThrowableObject");
  Register<VFX_AutoDestroy>("VFX_AutoDestroy");
  Register<VFX_Toggle>("VFX_Toggle");
}
