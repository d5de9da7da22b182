#include "engine/data/assets.h"
#include "engine/data/loading.h"
#include "engine/data/register.h"
#include "engine/objects/world.h"
#include "engine/routines/waiter.h"
#include "engine/scenes/scenes.h"

template <>
void engine::RegisterFolder<"engine/loop">() {
  Register<SceneObject>("SceneObject");
  // Reset runs from the last line to the first: whoever is used by another stands above it.
  KeepWhileRunning<scheduler>();
  KeepWhileRunning<world>();
  KeepWhileRunning<assets>();
  KeepWhileRunning<loads>();
  KeepWhileRunning<scenes>();
}
