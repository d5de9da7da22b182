#include "engine/data/assets.h"
#include "engine/data/loading.h"
#include "engine/data/register.h"
#include "engine/objects/world.h"
#include "engine/routines/waiter.h"
#include "engine/scenes/scenes.h"

template <>
void engine::RegisterFolder<"engine/loop">() {
  Register<SceneObject>("SceneObject");
  // Reset deletes them from the last line to the first, so each stands below those that it uses.
  KeepWhileRunning<scheduler>();
  KeepWhileRunning<world>();
  KeepWhileRunning<assets>();
  KeepWhileRunning<loads>();
  KeepWhileRunning<scenes>();
}
