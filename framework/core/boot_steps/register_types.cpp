/*
 * Registers the boot sequence, its steps and the classes around them under text names. The strings
 * match the class names but are not tied to them, so a renamed class keeps its old name until the
 * string is edited too. A further class needs its header included here.
 */
#include "engine/data/register.h"
#include "framework/core/boot_steps/application_lifetime.h"
#include "framework/core/boot_steps/boot_sequence.h"
#include "framework/core/boot_steps/built_in_boot_steps.h"
#include "framework/core/boot_steps/load_scene_boot_step.h"
#include "framework/core/boot_steps/spawn_menu.h"

template <>
void engine::RegisterFolder<"framework/core/boot_steps">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<ApplicationLifetime>("ApplicationLifetime");
  Register<BootableSpawnMenu>("BootableSpawnMenu");
  Register<BootSequence>("BootSequence");
  Register<CreateGlobalGameVariablesBootStep>("CreateGlobalGameVariablesBootStep");
  Register<EngineLoadSceneBootStep>("EngineLoadSceneBootStep");
  Register<InitializeEventProviderLocatorBootStep>("InitializeEventProviderLocatorBootStep");
  Register<InitializeMainCameraBootStep>("InitializeMainCameraBootStep");
  Register<InitializeServiceLocatorBootStep>("InitializeServiceLocatorBootStep");
  Register<InstantiatePrefabBootStep>("InstantiatePrefabBootStep");
}
