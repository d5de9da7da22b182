#include "engine/data/register.h"
#include "game/startup/intro_scene_controller.h"

template <>
void engine::RegisterFolder<"game/startup">() {
  using namespace Vantor;
  Register<IntroSceneController>("IntroSceneController");
}
