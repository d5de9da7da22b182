/*
 * Registers types of the boot folder with the engine, each under its class name as a string, in
 * the specialization of RegisterFolder for that folder's path.
 */
#include "engine/data/register.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/boot_sequence.h"
#include "framework/boot/built_in_boot_steps.h"
#include "framework/boot/gameplay_scene_loader.h"
#include "framework/boot/load_scene_boot_step.h"
#include "framework/boot/scene_loader.h"
#include "framework/boot/spawn_menu.h"

// C++ requires this specialization to be declared before any use that would otherwise instantiate
// the general template for the same path.
template <>
void engine::RegisterFolder<"framework/boot">() {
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
  // An interface whose methods are all pure virtual, so it cannot be created itself;
  // GameplaySceneLoader implements it.
  Register<ISceneLoader>("ISceneLoader");
  Register<GameplaySceneLoader>("GameplaySceneLoader");
}
