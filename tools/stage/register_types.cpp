/*
 * Makes Stage known to the engine by its name.
 */
#include "engine/data/register.h"
#include "tools/stage/stage.h"

template <>
void engine::RegisterFolder<"tools/stage">() {
  Register<tools::Stage>("Stage");
}
