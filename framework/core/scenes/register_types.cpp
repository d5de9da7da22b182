/*
 * Registers the scene loader interface and its gameplay implementation, each under its own name.
 */
#include "engine/data/register.h"
#include "framework/core/scenes/gameplay_scene_loader.h"

template <>
void engine::RegisterFolder<"framework/core/scenes">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<ISceneLoader>("ISceneLoader");
  Register<GameplaySceneLoader>("GameplaySceneLoader");
}
