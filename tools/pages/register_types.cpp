#include "engine/data/register.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_hud.h"
#include "tools/pages/debug_menu.h"
#include "tools/pages/runner_snapshots.h"

template <>
void engine::RegisterFolder<"tools/pages">() {
  using namespace Vantor::Tools;
  Register<DebugHacksOpener>("DebugHacksOpener");
  Register<DebugHud>("DebugHud");
  Register<DebugMenu>("DebugMenu");
  Register<RunnerPawnDebugSnapshotsCollector>("RunnerPawnDebugSnapshotsCollector");
  AtStart(Moment::AfterFirstScene, &DebugHacksOpener::Begin);
}
