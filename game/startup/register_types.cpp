#include "engine/data/register.h"
#include "game/startup/intro_scene_controller.h"

template <>
void engine::RegisterFolder<"game/startup">() {
  Register<Vantor::IntroSceneController>("IntroSceneController");
}
