/*
 * Makes types of this folder known to the engine by specialising its RegisterFolder template for
 * the folder's path. Each type goes in under a string equal to its class name, so renaming a class
 * means looking at its string too.
 */
#include "engine/data/register.h"
#include "tools/pages/debug_experiment_assets.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_hud.h"
#include "tools/pages/debug_hud_overlays.h"
#include "tools/pages/debug_menu.h"
#include "tools/pages/debug_save_info.h"
#include "tools/pages/runner_snapshots.h"
#include "tools/pages/touch_points_overlay.h"

template <>
void engine::RegisterFolder<"tools/pages">() {
  using namespace Vantor::Tools;
  Register<DebugExperimentsSO>("DebugExperimentsSO");
  Register<DebugHacksOpener>("DebugHacksOpener");
  Register<DebugHud>("DebugHud");
  Register<DebugHudRecentTouchDisplay>("DebugHudRecentTouchDisplay");
  Register<DebugHudSwipeInfo>("DebugHudSwipeInfo");
  Register<DebugMenu>("DebugMenu");
  Register<DebugSaveInfo>("DebugSaveInfo");
  Register<LoadOnDemandResourceExperimentAsset>("LoadOnDemandResourceExperimentAsset");
  Register<RunnerPawnDebugSnapshotsCollector>("RunnerPawnDebugSnapshotsCollector");
  Register<ToggleRealtimeShadowExperimentAsset>("ToggleRealtimeShadowExperimentAsset");
  Register<TouchPointsOverlay>("TouchPointsOverlay");
  // Only hands over the function here; it runs later, once the first scene is there.
  AtStart(Moment::AfterFirstScene, &DebugHacksOpener::Begin);
}
