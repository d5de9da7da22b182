/*
 * Copies the debug switches from the loaded save data to the places where they take effect: the
 * arguments of the next run, the colour filter, the debug drawer and the choice of surface parts.
 * Apply overwrites each target with the current value, so it can be repeated after every change.
 */
#include "tools/pages/debug_state_applier.h"

#include <utility>

#include "framework/debug/debug_drawer.h"
#include "framework/effects/colorblind_post_process.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/account/save_data_storage.h"
#include "game/hub/black_board.h"
#include "game/track/parts/surface_part_template.h"

namespace Vantor::Tools {

using Saves = ISaveDataStorage<SaveSystem::SaveData>;

DebugMenuStateData& DebugStateApplier::State() { return Services().Resolve<Saves>().Data()->DebugMenuStateData; }

void DebugStateApplier::Save() { Services().Resolve<Saves>().Save({}); }

// Simulates a kind of colour blindness; without one the player's own correction holds again.
static void ApplyGraphics(int mode) {
  // Keeps the mode of the last call, so that the filter is touched only on a change. It starts at
  // 0: a first call with mode 0 returns at once and leaves the player's correction alone.
  static constinit int lookedWith = 0;
  if (std::exchange(lookedWith, mode) == mode) return;
  if (mode) return ColorblindPostProcess::SetColorblindMode(static_cast<ColorblindMode>(mode));
  const int chosen = Services().Resolve<Saves>().Data()->OptionsSaveData.ColorblindMode;
  ColorblindPostProcess::CorrectFor(static_cast<ColorblindMode>(chosen));
}

void DebugStateApplier::Apply() {
  const DebugMenuStateData& state = State();
  auto& nextRun = BlackBoard::ExplorationRunnerDebugArguments;
  // An object that is already there is kept, so its other fields survive.
  if (!nextRun) nextRun = std::make_unique<ExplorationRunnerDebugArguments>();
  nextRun->OverrideSegmentThemeRef = state.OverridingSegmentThemeRef;
  ApplyGraphics(state.ColorblindMode);
  DebugDrawer::Toggle(state.DrawerIsOn);
  SurfacePartTemplate::DebugNoLargeVariants = state.NoLargeVariantsIsOn;
}

}  // namespace Vantor::Tools
