/*
 * Fills the page that switches the readouts over a run. The rows are bound to the fields of the
 * one state object in DebugStateApplier, so a touch changes it directly, and DebugMenu then
 * applies it and saves it when it is destroyed.
 */
#include "game/hub/black_board.h"
#include "tools/pages/debug_hud.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

static void ShowReadouts(DebugRows& rows) {
  DebugMenuStateData& state = DebugStateApplier::State();
  rows.Section("Seen over each run");
  rows.Switch("Frames a second", state.FPSReadoutIsOn);
  rows.Switch("Distance", state.DistanceRanReadoutIsOn);
  // The mode is read when the page is built, so the row is absent in other modes.
  if (BlackBoard::GameMode == GameMode::ExplorationScout) rows.Switch("Landmarks", DebugHud::LandmarksCounters);
  rows.Switch("Elevation", state.ElevationReadoutIsOn);
  rows.Switch("Track: stretches, stress, seed", state.TrackReadoutIsOn);
  rows.Switch("Runner's state", state.PawnStateIsOn);
  rows.Switch("Speed bracket", state.DebugBracketIsOn);
  rows.Switch("Guards", state.ChaserReadoutIsOn);
  rows.Switch("Score", state.ScoreHudIsOn);
  rows.Switch("Active powers", state.PowersHudIsOn);
  // One switch for two flags: it shows the first and sets both, which brings them together if they
  // differed.
  rows.Switch(
      "Touches and what they do", [&] { return state.TouchPointsOverlayIsOn; },
      [&](bool on) { state.TouchPointsOverlayIsOn = state.SwipeInfoOverlayIsOn = on; });
  rows.Switch("After a run: where it ended", state.TombstoneHudIsOn);
  rows.Value("Darkness behind the texts", {0, 1, 0.1f}, state.ReadoutOpacity);
}

const DebugPage DebugHudPage{"HUD", &ShowReadouts};

}  // namespace Vantor::Tools
