#include "engine/data/register.h"
#include "samples/causeway/causeway_camera.h"
#include "samples/causeway/causeway_run.h"

template <>
void engine::RegisterFolder<"samples/causeway">() {
  Register<Vantor::CausewayCamera>("CausewayCamera");
  Register<Vantor::CausewayRun>("CausewayRun");
}
