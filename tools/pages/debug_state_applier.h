#pragma once
#include "game/account/records/debug_menu_state_data.h"

namespace Vantor::Tools {

// The switches of the debug menu, which the save file keeps, and their effect on the game. Readouts read them directly.
struct DebugStateApplier {
  static DebugMenuStateData& State();  // valid once the save file is loaded
  static void Apply();  // called after each change and once at the start
  static void Save();
};

}  // namespace Vantor::Tools
