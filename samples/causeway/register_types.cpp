#include "engine/data/register.h"
#include "samples/causeway/causeway_run.h"

template <>
void engine::RegisterFolder<"samples/causeway">() {
  Register<Vantor::CausewayRun>("CausewayRun");
}
