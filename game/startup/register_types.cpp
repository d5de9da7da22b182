/*
 * Makes the components, boot steps, views and data assets of the start known to the engine under
 * text names, and hooks one function into the moment before the first scene. Everything happens in
 * a single specialisation for this folder's path. The names are plain class names without their
 * namespaces, so a renamed class keeps its old name in data for as long as the text here stays the
 * same.
 */
#include "engine/data/register.h"
#include "game/startup/core_boot_steps.h"
#include "game/startup/expo_scene_swap.h"
#include "game/startup/expo_splash_controller.h"
#include "game/startup/expo_title_lifetime.h"
#include "game/startup/intro_scene_controller.h"
#include "game/startup/loading_display.h"
#include "game/startup/loading_scene_controller.h"
#include "game/startup/new_account_button.h"
#include "game/startup/prewarm_materials_boot_step.h"
#include "game/startup/shader_swap_boot_step.h"
#include "game/startup/splash_screen_load_boot_step.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/startup/title_menu.h"
#include "game/startup/title_screen_lifetime.h"
#include "game/startup/tolvane_scene_loader.h"

template <>
void engine::RegisterFolder<"game/startup">() {
  using namespace Vantor;
  using namespace Vantor::SceneManagement;
  // This is a plain function and not a type. It has to be hooked in here because it runs before
  // any scene could hold a component that calls it.
  AtStart(Moment::BeforeFirstScene, &Expo::ExpoSceneSwap::Initialize);
  Register<Expo::ExpoSplashController>("ExpoSplashController");
  Register<Expo::ExpoTitleLifetime>("ExpoTitleLifetime");
  Register<InitializeShadersBootStep>("InitializeShadersBootStep");
  Register<InitializeUIManagerBootStep>("InitializeUIManagerBootStep");
  Register<IntroSceneController>("IntroSceneController");
  // UI and Expo are not opened above, so their types are written with the namespace, while those
  // of SceneManagement, such as LoadingSceneController, need none.
  Register<UI::LoadingDisplay>("LoadingDisplay");
  Register<LoadingSceneController>("LoadingSceneController");
  Register<MemoryAuditorBootStep>("MemoryAuditorBootStep");
  Register<Expo::NewAccountButton>("NewAccountButton");
  Register<PrewarmMaterialsBootStep>("PrewarmMaterialsBootStep");
  Register<SceneHandler>("SceneHandler");
  Register<ShaderSwapBootStep>("ShaderSwapBootStep");
  Register<SplashScreenLoadBootStep>("SplashScreenLoadBootStep");
  Register<SplashScreenPopupPrompt>("SplashScreenPopupPrompt");
  Register<Expo::TitleMenu>("TitleMenu");
  Register<TestInTestSceneExplorationSetupBootStep>("TestInTestSceneExplorationSetupBootStep");
  Register<TitleScreenLifetime>("TitleScreenLifetime");
  Register<TolvaneLoadFirstSceneBootStep>("TolvaneLoadFirstSceneBootStep");
  Register<TolvaneSceneLoader>("TolvaneSceneLoader");
}
