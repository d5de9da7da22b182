/*
 * Fills the page that sets the seed and the land for the next road before a run starts. Both
 * values live outside the page, in the debug arguments and in the menu's state, and the rows read
 * and write them there. A road that is already built does not follow such a change, so a button
 * loads the hub again where there is one.
 */
#include <algorithm>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/track/themes/segment_theme_collection.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

static void SetSeed(const std::string& typed) {
  const auto seed = ParseNumber<int>(typed);
  // Any negative seed means that none is set, and the row shows it as empty. Typing 42 stores 42,
  // while -5 or abc stores -1.
  BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed && *seed >= 0 ? *seed : -1;
}

// The road behind the hub is built already; a new hub builds it with the new settings.
static void BuildAnew() {
  DebugHacksOpener::HideDebugHacks();
  Services().SceneLoader().LoadAndActivateScene("ExplorationScoutMode", true);
}

static void ShowPreRun(DebugRows& rows) {
  const int& seed = BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed;
  rows.Entry(
      "Seed of the road", [&] { return seed < 0 ? "" : std::to_string(seed); }, &SetSeed);

  std::string& land = DebugStateApplier::State().OverridingSegmentThemeRef;
  const auto* const lands = assets->Find<SegmentThemeCollection>("track/themes/choice");
  // A stored land that the collection no longer knows is dropped, before the list below looks for
  // its name.
  if (!land.empty() && lands->GetSegmentThemeNameByReference(land).empty()) {
    land.clear();
    Log("Theme Override changed to ''");
  }
  std::vector<std::string> names = lands->GetSegmentThemeNames();
  // Takes index 0 for no override, so the lands themselves start at 1.
  names.insert(names.begin(), "As the road says");
  const auto chosen = [lands, names, &land] {
    const auto found = std::ranges::find(names, lands->GetSegmentThemeNameByReference(land));
    // A name that is not in the list counts as no override.
    return found == names.end() ? 0 : static_cast<int>(found - names.begin());
  };
  rows.Choice("Land", names, chosen, [lands, names, &land](int index) {
    // Index 0 clears the override; any other index is looked up by the name shown, so the shift by
    // one does not matter.
    land = index ? lands->GetSegmentThemeByName(names[index]) : "";
    Log("Theme Override changed to '" + names[index] + "'");
  });
  if (ExplorationController::Instance()) rows.Button("Build the waiting road anew", &BuildAnew);
}

const DebugPage DebugPreRunPage{"Pre-Runner", &ShowPreRun, [] { return !IsInRun(); }};

}  // namespace Vantor::Tools
